/*
 * Checks that the lobby character's idle motions are drawn in rounds, so that none repeats before
 * the others have played, by reading the trigger calls the host records from the Animator.
 */
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Tests.Lobby;

public class LobbyPlayerAnimEventTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    public void EveryMotionIsPlayedOnceBeforeOneIsPlayedAgain(int motions)
    {
        using var host = TestHost.Start();
        Parameter[] triggers = [.. Enumerable.Range(0, motions).Select(i => new Parameter($"Action{i}", isTrigger: true))];
        var model = new SceneObject("Model");
        model.Add(new Animator(new(triggers) { { "Idle", new("Idle") } }));
        var hat = new SceneObject("Hat");
        var picker = model.Add(new LobbyPlayerAnimEvent { idleMotionCount = motions, hideMesh = [hat] });
        Scenes.Place(model);

        for (int round = 1; round <= 3; round++)
        {
            for (int i = 0; i < motions; i++)
            {
                picker.AnimPlay();
                // The hat is hidden only while the motion at index 2 plays, so the next motion has
                // to show it again.
                Assert.Equal(host.AnimatorCalls[^1].Parameter != "Action2", hat.Active);
            }
            // Skipping the earlier rounds leaves this round's calls; sorting them allows any order
            // within the round.
            Assert.Equal(triggers.Select(trigger => trigger.Name), host.AnimatorCalls.Skip((round - 1) * motions).Select(call => call.Parameter).Order());
        }
        picker.AnimPlay();
        Assert.Equal(motions == 0 ? 0 : motions * 3 + 1, host.AnimatorCalls.Count);
        Assert.Empty(host.Lines);
    }
}
