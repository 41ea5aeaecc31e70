using System.Text.Json;
using Climbrace.Game.App;

namespace Climbrace.Game.Presentation;

/// <summary>A banner with words of the server. It stays for its time, also in the scenes that follow.</summary>
public sealed class InlineNotice : Component
{
    /// <summary>The texts by the number of their language.</summary>
    private sealed record Notice(JsonElement Texts, DateTime ExpireDate);

    // Units a second, for a text that is wider than the banner.
    private const float cRunSpeed = 90;

    public Text vText = null!;

    private static readonly Global<InlineNotice?> sInst = new();
    private static readonly Global<Notice?> sNotice = new();

    protected override void OnCreate() => this.CheckLinks([vText]);

    protected override void OnUpdate()
    {
        if (HostTime.LocalNow > (sNotice.Value?.ExpireDate ?? DateTime.MinValue))
        {
            sNotice.Value = null;
            Object.Active = false;
            return;
        }

        float room = vText.Transform.Parent!.Rect!.Width, width = vText.PreferredWidth;
        if (width <= room)
            return;
        float left = vText.Rect.AnchoredPosition.X - cRunSpeed * HostTime.UnscaledDelta;
        vText.Rect.AnchoredPosition = new(left < -width ? room : left, vText.Rect.AnchoredPosition.Y);
    }

    /// <summary>Shows the text in the player's language, or else in English. Without minutes the earlier end stays.</summary>
    public static void AddInlineNotice(JsonElement pNotice, int pMinutes)
    {
        var expireDate = pMinutes != 0 ? HostTime.LocalNow.AddMinutes(pMinutes) : sNotice.Value?.ExpireDate ?? HostTime.LocalNow;
        sNotice.Value = new(pNotice.Clone(), expireDate);
        if (_TextOf(pNotice, LocalizingTable.get.aLanguage) is not { } text || _GetBanner() is not { } banner)
            return;
        banner.vText.Write(text);
        banner.vText.Rect.AnchoredPosition = default;
        banner.Object.Active = true;
    }

    /// <summary>The root calls it in every new scene.</summary>
    public static void SceneLoaded()
    {
        if (sNotice.Value is not { } notice)
            return;
        var game = GameManager.main;
        string scene = Scenes.ActiveName;
        if (scene == game.vLoadingSceneName)
            sNotice.Value = null;
        else if (scene == game.vBattleLobbySceneName || scene == game.vBattleMatchingSceneName || scene == game.vBattleStageSceneName)
            AddInlineNotice(notice.Texts, 0);
    }

    private static string? _TextOf(JsonElement pNotice, LocalizingLanguage pLanguage) =>
        pNotice.ValueKind == JsonValueKind.Object && pNotice.TryGetProperty($"{(int)pLanguage}", out var text)
            && text.ValueKind == JsonValueKind.String && text.GetString() is { Length: > 0 } words ? words
        : pLanguage != LocalizingLanguage.English ? _TextOf(pNotice, LocalizingLanguage.English)
        : null;

    /// <summary>That of this scene; the last one went with its own.</summary>
    private static InlineNotice? _GetBanner()
    {
        if (sInst.Value is { } present)
            return present;
        if (AssetManager.get.InstantiateComponentObject<InlineNotice>(AssetManager.get.CreateAssetKey("Prefabs0", "Popup/InlineNotice")) is not { } banner)
            return null;

        sInst.Value = banner;
        bool isMatching = Scenes.ActiveName == GameManager.main.vBattleMatchingSceneName;
        if (Scenes.Find(isMatching ? "MainCanvas_Depth0" : "CanvasTransRoot") is { } parent)
        {
            banner.Transform.SetParent(parent.Transform, keepWorld: false);
            if (Scenes.ActiveName == GameManager.main.vBattleLobbySceneName && parent.Transform.Find("BottomSection") is { } section)
                banner.Transform.SiblingIndex = section.SiblingIndex + 1;
        }

        var rect = banner.Transform.Rect!;
        banner.Transform.LocalScale = Vector3.One;
        rect.AnchoredPosition = default;
        rect.SetCorners(rect.LowerLeftOffset with { X = 0 }, rect.UpperRightOffset with { X = 0 });
        return banner;
    }
}
