Climbrace.Game.GameTemplates.Register();
