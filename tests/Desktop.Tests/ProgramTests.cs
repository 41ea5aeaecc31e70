using System.Diagnostics;
using SkiaSharp;

namespace Climbrace.Desktop.Tests;

/// <summary>The whole program, as a player starts it.</summary>
public sealed class ProgramTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    [Fact]
    public void ItDrawsInAWindowAndEndsInOrderWhenTheSystemAsks()
    {
        using var game = Start("offscreen", "--size", "500x500", "--screenshots", _folder);
        string picture = Path.Combine(_folder, "0000.png");
        Assert.True(SpinWait.SpinUntil(() => File.Exists(picture) || game.HasExited, TimeSpan.FromSeconds(60)));
        using (Process.Start("sh", ["-c", $"kill -TERM {game.Id}"]))
            Assert.True(game.WaitForExit(TimeSpan.FromSeconds(30)), "it does not end");
        Assert.Equal(0, game.ExitCode);

        using var pixels = SKBitmap.Decode(picture);
        Assert.Equal((281, 500), (pixels.Width, pixels.Height)); // bars at the sides keep its shape
    }

    [Theory]
    [InlineData("none", "", "there is no display")]
    [InlineData("offscreen", "--jump", "unknown option --jump")]
    [InlineData("offscreen", "--taps nowhere", "nowhere")]
    [InlineData("offscreen", "--scene Nowhere", "there is no scene Nowhere; there are ")]
    public void WhatKeepsItFromPlayingIsToldInOneLine(string display, string options, string reason)
    {
        using var game = Start(display, options.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        string told = game.StandardError.ReadToEnd();
        game.WaitForExit();
        Assert.Equal(1, game.ExitCode);
        Assert.StartsWith("climbrace: ", told);
        Assert.Contains(reason, told);
        Assert.Equal(told.Length - 1, told.IndexOf('\n'));
    }

    private Process Start(string display, params string[] arguments) =>
        Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Climbrace.Desktop.dll"), .. arguments])
        {
            RedirectStandardError = true,
            RedirectStandardOutput = true,
            Environment = { ["SDL_VIDEO_DRIVER"] = display, ["XDG_CONFIG_HOME"] = _folder, ["XDG_DATA_HOME"] = _folder },
        })!;

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
