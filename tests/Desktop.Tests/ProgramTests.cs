/*
 * Starts the built program as a separate process and judges it from outside, by its screenshot,
 * exit code and error output. Start points the settings and data folders into a temporary folder,
 * so that a run neither reads nor changes the user's own. Start-up failures share
 * AssertStopsWithOneLine.
 */
using System.Diagnostics;
using SkiaSharp;

namespace Climbrace.Desktop.Tests;

/// <summary>The whole program, as a player starts it.</summary>
public sealed class ProgramTests : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private (string? Version, string? ShadingLanguage) _openGl; // null for all that the driver has

    [Theory]
    [InlineData(null, null)]
    [InlineData("2.1", "120")]
    public void TheGameDrawsInAWindowAndExitsCleanlyOnSigterm(string? openGl, string? shadingLanguage)
    {
        // Start copies this field into the environment of the process, so it must be set first.
        _openGl = (openGl, shadingLanguage);
        using var game = Start(
            "offscreen", "--server", "127.0.0.1:1", "--size", "500x500", "--screenshots", _folder);
        string screenshot = Path.Combine(_folder, "0000.png");
        // Also ends when the game exits, so that a crash fails at once and not after two minutes.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(screenshot) || game.HasExited, Patience));
        // Process.Kill would end the game without giving it a chance to clean up, so the signal is
        // sent through the shell.
        using (Process.Start("sh", ["-c", $"kill -TERM {game.Id}"]))
            Assert.True(game.WaitForExit(Patience), "the game did not exit");
        Assert.Equal(0, game.ExitCode);

        using var pixels = SKBitmap.Decode(screenshot);
        // A height of 500 at 9:16 gives a width of 281.25, which becomes 281.
        Assert.Equal((281, 500), (pixels.Width, pixels.Height)); // letterboxed to 9:16
    }

    [Theory]
    [InlineData("none", "", "there is no display")]
    [InlineData("offscreen", "--jump", "'--jump'")]
    [InlineData("offscreen", "--taps nowhere", "nowhere")]
    [InlineData("offscreen", "--scene Nowhere", "there is no scene Nowhere; there are ")]
    public void AStartUpErrorIsReportedInOneLine(string display, string options, string reason)
    {
        // Without --server the game would start a backend, which could still write to the folder while it is deleted.
        string[] arguments = ["--server", "127.0.0.1:1", .. options.Split(' ', StringSplitOptions.RemoveEmptyEntries)];
        using var game = Start(display, arguments);
        AssertStopsWithOneLine(game, reason);
    }

    [Fact]
    public void AGameWhoseBackendCannotStartStopsWithTheReason()
    {
        // Start makes the temporary folder the data home, and the program keeps its data in
        // climbrace below it.
        string data = Directory.CreateDirectory(Path.Combine(_folder, "climbrace")).FullName;
        File.WriteAllText(Path.Combine(data, "backend.db"), "not a database");
        // Without --server the game starts its own backend, which then fails on the damaged
        // database.
        using var game = Start("none", "--headless", "--seconds", "60");
        AssertStopsWithOneLine(game, "backend.db");
    }

    private static void AssertStopsWithOneLine(Process game, string reason)
    {
        // Read to the end before waiting: a process that fills the pipe would block and never
        // exit.
        string error = game.StandardError.ReadToEnd();
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
        Assert.StartsWith("climbrace: ", error);
        Assert.Contains(reason, error);
        // The first line break must be the last character. For "climbrace: x" and a line break,
        // the length is 13 and the index 12.
        Assert.Equal(error.Length - 1, error.IndexOf('\n'));
    }

    private Process Start(string display, params string[] arguments) =>
        Process.Start(new ProcessStartInfo(
            "dotnet", [Path.Combine(AppContext.BaseDirectory, "Climbrace.Desktop.dll"), .. arguments])
        {
            RedirectStandardError = true,
            RedirectStandardOutput = true,
            Environment =
            {
                ["SDL_VIDEO_DRIVER"] = display,
                ["MESA_GL_VERSION_OVERRIDE"] = _openGl.Version,
                ["MESA_GLSL_VERSION_OVERRIDE"] = _openGl.ShadingLanguage,
                ["XDG_CONFIG_HOME"] = _folder,
                ["XDG_DATA_HOME"] = _folder,
            },
        })!;

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
