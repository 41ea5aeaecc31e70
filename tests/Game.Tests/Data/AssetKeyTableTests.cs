/*
 * Loads a small key sheet into AssetKeyTable with preloading off and on, and expects the same
 * lookups and log lines from both modes.
 */
namespace Climbrace.Game.Tests.Data;

public class AssetKeyTableTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheFirstRowWinsForADuplicateName(bool preloadAll)
    {
        using var host = TestHost.Start();
        ContentFiles.Current.With("Images0/Keys",
            "AssetKey,AssetBundle,AssetPath\r\n"
            + "Hero,Images0,Figures/Runner_1\r\nHero,Images0,Figures/Hopper_1\r\nLost,Nowhere,X\r\n");
        var table = new AssetKeyTable();
        table.Load("Images0", "Keys", pIsPreLoadAll: preloadAll);

        Assert.Equal("Figures/Runner_1", table.FindAssetKey("Hero")!.aAssetPath);
        Assert.Same(table.FindAssetKey("Hero"), table.FindAssetKey("Hero"));
        // Lost has a row but its bundle, Nowhere, is given no content here, so it yields null just
        // like the unlisted Villain.
        Assert.Null(table.FindAssetKey("Lost"));
        Assert.Null(table.FindAssetKey("Villain"));
        Assert.Single(host.Lines, line => line.Text == "AssetKeyTable[Hero] duplicate Name");
        Assert.Single(host.Lines, line => line.Text == "can't find asset key name(Villain) - AssetKeyTable");
    }
}
