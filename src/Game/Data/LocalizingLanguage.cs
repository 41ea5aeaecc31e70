namespace Climbrace.Game.Data;

/// <summary>The languages of the game's texts. The names are saved with the player's settings.</summary>
public enum LocalizingLanguage
{
    ChineseSimplified,
    ChineseTraditional,
    English,
    French,
    German,
    Hindi,
    Indonesian,
    Italian,
    Japanese,
    Korean,
    Portuguese,
    Russian,
    Spanish,
    Thai,
    Turkish,
    Vietnamese,
}

/// <summary>The side at which a language's lines of text start.</summary>
public enum LanguageAlignment { Left, Right }
