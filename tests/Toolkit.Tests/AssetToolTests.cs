/*
 * Tests the texture pools, the texture cache, the prefab loader and the sprite converters on top
 * of the AssetDemo scene. The fixture supplies Tap, Find, Host and TakeErrors. TakeErrors also
 * empties the list of errors, so each call sees only what was logged since the last one.
 */
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;

namespace Climbrace.Toolkit.Tests;

public sealed class AssetToolTests() : DemoFixture(AssetDemo.cScene)
{
    [Fact]
    public void AHandleWorksInEitherPoolAndLoadsItsTextureOnceInEach()
    {
        Tap("From the pool");
        // The tap has already put one texture into this pool, which is why it ends with two and
        // the second pool with one. The second pool is asked twice, to show that it does not load
        // the texture again.
        var first = Find<TexturePool>("PreviewPanel");
        var second = Scenes.Place(new SceneObject("Second").With(new TexturePool()));
        var info = first.GetTextureInfo("Images0/Common/icon-star")!;

        Assert.All([second, first, second], pool => Assert.Equal("icon-star", pool.LoadTexture(info)!.Name));
        Assert.Equal((2, 1), (first.vTextureList.Count, second.vTextureList.Count));
        Assert.Null(first.GetTextureInfo("Images0/Nothing"));
        Assert.Contains("can't load texture 'Images0/Nothing'", Assert.Single(TakeErrors()));
    }

    [Fact]
    public void AFailedLoadStaysCachedUntilTheCacheIsCleared()
    {
        var cache = TextureResourceManager.get;
        var missing = AssetManager.get.CreateAssetKey("Images0", "Nothing")!;
        // Two failed loads log a single error, because the failure itself is cached. Clearing the
        // cache makes the next attempt fail and report anew.
        cache.LoadTexture(missing);
        cache.LoadTexture(missing);
        Assert.Single(TakeErrors());

        cache.Clear();
        cache.LoadTexture(missing);
        Assert.Single(TakeErrors());
        Tap("From the cache");
        Assert.Equal("diamond-big", Find<Image>("Preview").Sprite!.Name);
    }

    [Fact]
    public void APrefabLoaderInstantiatesAtTheRootOrNamesTheMissingPath()
    {
        // Both loaders sit on one object and run in the step below. The missing prefab must not
        // keep the other from loading, and the loaded one must not become a child of Loader.
        Scenes.Place(new SceneObject("Loader")
            .With(new PrefabLoader { vPrefabPath = "Prefabs0/System/Sound" })
            .With(new PrefabLoader { vPrefabPath = "Prefabs0/Nothing" }));
        Host.Step();

        Assert.Null(Scenes.FindOfType<Sound>()!.Transform.Parent);
        Assert.Contains("can't load resource \"Prefabs0/Nothing\"", Assert.Single(TakeErrors()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ConvertersRepointSpritesByNameAndKeepTheRest(bool usesAllContent)
    {
        using var texture = new Texture(1, 1);
        // The known sprite shares only its name with the real icon-crown, so a match can come from
        // nothing else.
        var (known, unknown) = (texture.ToSprite("icon-crown"), texture.ToSprite("no-such-sprite"));
        // The image is inactive and a child of the converter's object, so the converters have to
        // find it there. Its components hold sprites directly and inside the nested vItemBg.
        var image = Ui.Icon("Image").Inactive();
        image.Sprite = known;
        var button = image.With(new ButtonMain { vPressImg = known, vNormalImg = unknown, vHoverImg = unknown });
        var tile = image.With(new ShopItem { vItemBg = new() { vBG_01 = known, vBG_02 = unknown, vBG_03 = known } });
        var tab = image.With(new PvpButtonUnder { activeSrc = unknown, deactiveSrc = known });
        var root = Ui.Group("Root", image);

        if (usesAllContent)
        {
            var converter = root.With(new AtlasConverter());
            converter.GetSpritePath();
            converter.DoChaingeSprite();
        }
        else
        {
            var converter = root.With(new AtlasSpriteConverter { srcAtlas = [Atlas("Stage"), Atlas("Common")] });
            converter.DoChaingeSprite();
            // The unknown sprite is used in four fields but listed once.
            Assert.Equal([unknown], converter.missingSprites);
        }

        var crown = Ui.SpriteAt("Common/icon-crown");
        // An unmatched sprite keeps its old reference, and a field that was null stays null.
        Assert.Equal([crown, crown, unknown, null],
            [image.Sprite, button.vPressImg, button.vNormalImg, button.vDisableImg]);
        Assert.Equal([crown, unknown, crown], [tile.vItemBg.vBG_01, tile.vItemBg.vBG_02, tile.vItemBg.vBG_03]);
        Assert.Equal([unknown, crown], [tab.activeSrc, tab.deactiveSrc]);
    }

    private static SpriteAtlas Atlas(string name) => Resources.Load<SpriteAtlas>("Atlas_" + name)!;
}
