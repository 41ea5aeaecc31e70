namespace Climbrace.Game.Presentation;

public static class PresentationTemplates
{
    public static void Register()
    {
        UiColors.Default = new(TextOutline: Color.Parse("#43283f"), Selection: Color.Parse("#8fc4ff"), Caret: Color.Parse("#f0803c"));
        Templates.Add("Prefabs0/System/AssetManager", AssetManager);
        Templates.Add("Prefabs0/Popup/Popup_Common", CommonPopup);
        Templates.Add("Prefabs0/Popup/InlineNotice", InlineNotice);
    }

    public static AssetManager AssetManager()
    {
        var manager = new AssetManager();
        return Ui.Group("AssetManager")
            .With(manager.vAssetBundleLoader = new()
            {
                vAssetBundleInfos = [.. AssetBundleTable.aNames.Select(name => new AssetBundleLoader.AssetBundleInfo(name))],
            })
            .With(manager);
    }

    /// <summary>The first instance survives scene changes; later ones destroy themselves.</summary>
    public static SoundManager SoundManager()
    {
        var music = new AudioSource { Loop = true, Clip = Resources.Load<AudioClip>("Sounds0/BGM_LOADING") };
        var manager = new SoundManager { vBgmAudio = music };
        return Ui.Group("SoundManager",
                Ui.Group("Bgm").With(music).With(new BgmSound()),
                manager.vFxAudio = Ui.Group("Fx").With(new AudioSource()),
                manager.vUiAudio = Ui.Group("Ui").With(new AudioSource()))
            .With(manager);
    }

    public static CommonPopup CommonPopup()
    {
        var box = new CommonPopup
        {
            vButtonsSpriteList = [Ui.SpriteAt("Common/button")!],
            vCenterImageList = [Ui.SpriteAt("Common/warning")!],
            vArrButtonsLabel = [.. from key in new[] { "TempPanel_Ok", "Ui_Cancel", "Ui_Close" } select Ui.ButtonLabel(key).ShrinkToFit(14)],
        };
        var ok = Ui.ColorButton("Ok", ButtonColor.Green, 282, 94, box.OnClickedOk, box.vArrButtonsLabel[0]);
        var cancel = Ui.ColorButton("Cancel", ButtonColor.Grey, 282, 94, box.OnClickedCancel, box.vArrButtonsLabel[1]);
        var third = Ui.ColorButton("Third", ButtonColor.Blue, 282, 94, box.OnClickedThird, box.vArrButtonsLabel[2]);
        box.vArrButtons = [.. from button in new[] { ok, cancel, third } select button.Object.Get<Image>()!];

        var content = new VerticalLayout { Alignment = Alignment.MiddleCenter, Spacing = 16, ControlsHeight = true };
        return Ui.Popup("Popup_Common", new PopUpManagerObject(), box.vTitle = Ui.Title(), 545,
                Ui.Panel("Panel", 530, 330,
                    Ui.Group("Content",
                        box.vCenterImage = Ui.Image("Center", "Common/warning"),
                        box.vMessageLabel = Ui.Text("Message", size: 30).Sized(480, 0).ShrinkToFit()).Stretch().With(content)).At(0, 30),
                Ui.Row("Buttons", 14, cancel, ok, third).At(0, -202))
            .With(box);
    }

    /// <summary>Every screen that shows notices needs one.</summary>
    public static SystemNotice SystemNotice()
    {
        var notice = new SystemNotice();
        var toast = Ui.Toast("Notice", 560, Ui.Text("Text"));
        toast.With(new PopUpObject { vMinScale = new(1, .05f, 1), vPopUpDelay = .15f });
        notice.vNotice = toast.Object;
        return Ui.Group("SystemNotice", toast).With(notice);
    }

    /// <summary>Anchored to the top of the screen, where the top bar covers all of it except the banner.</summary>
    public static InlineNotice InlineNotice()
    {
        const float topBar = 98, height = 44;
        var notice = new InlineNotice();
        notice.vText = Ui.Text("Text", size: 22, align: Alignment.MiddleLeft).Tinted("#ffcf3f").Anchor(0, .5f);
        var window = Ui.Group("Window", notice.vText).Stretch(left: 62, right: 16);
        window.With(new Mask());
        return Ui.Group("InlineNotice",
                Ui.Image("Banner", "Common/shade", 0, height, Ui.Image("Bell", "Common/icon-bell").Scaled(.38f).Anchor(0, .5f).At(34, 0), window)
                    .Anchor(.5f, 0).Pivot(.5f, 0).StretchWidth())
            .Sized(0, topBar + height).Anchor(.5f, 1).Pivot(.5f, 1).StretchWidth().With(notice);
    }
}
