using System.Text.Json;
using Climbrace.Game.App;

namespace Climbrace.Game.Presentation;

/// <summary>A banner with a message from the server. It stays until it expires, also across scene changes.</summary>
public sealed class InlineNotice : Component
{
    /// <summary>Texts is a JSON object whose keys are language numbers.</summary>
    private sealed record Notice(JsonElement Texts, DateTime ExpireDate);

    // The scroll speed of a text that is wider than the banner, in canvas units per second.
    private const float cScrollSpeed = 90;

    public Text vText = null!;

    private static readonly Global<InlineNotice?> sInst = new();
    private static readonly Global<Notice?> sNotice = new();

    /// <summary>Whether the current screen shows a banner.</summary>
    public static bool aIsShown => sInst.Value is { IsActiveAndEnabled: true };

    protected override void OnCreate() => this.CheckLinks([vText]);

    protected override void OnUpdate()
    {
        if (HostTime.LocalNow > (sNotice.Value?.ExpireDate ?? DateTime.MinValue))
        {
            sNotice.Value = null;
            Object.Active = false;
            return;
        }

        float available = vText.Transform.Parent!.Rect!.Width;
        float width = vText.PreferredWidth;
        if (width <= available)
            return;
        float left = vText.Rect.AnchoredPosition.X - cScrollSpeed * HostTime.UnscaledDelta;
        vText.Rect.AnchoredPosition = new(left < -width ? available : left, vText.Rect.AnchoredPosition.Y);
    }

    /// <summary>
    /// Shows the notice in the player's language, or else in English. 0 minutes keeps the previous expiry.
    /// </summary>
    public static void AddInlineNotice(JsonElement pNotice, int pMinutes)
    {
        var expireDate = pMinutes != 0
            ? HostTime.LocalNow.AddMinutes(pMinutes)
            : sNotice.Value?.ExpireDate ?? HostTime.LocalNow;
        sNotice.Value = new(pNotice.Clone(), expireDate);
        bool isLoading = Scenes.FindOfType<AsyncLoadingTip>() is not null;
        _Show(pNotice, isLoading ? GameManager.main.aNextSceneName : Scenes.ActiveName);
    }

    private static void _Show(JsonElement pNotice, string pSceneName)
    {
        if (_TextOf(pNotice, LocalizingTable.get.aLanguage) is not { } text || _GetBanner(pSceneName) is not { } banner)
            return;
        banner.vText.Write(text);
        banner.vText.Rect.AnchoredPosition = default;
        banner.Object.Active = true;
    }

    /// <summary>Called by the game manager for each loaded scene, which may be beneath a tip and not yet active.</summary>
    public static void SceneLoaded(string pSceneName)
    {
        if (sNotice.Value is not { } notice)
            return;
        var game = GameManager.main;
        if (pSceneName == game.vLoadingSceneName)
            sNotice.Value = null;
        else if (pSceneName == game.vBattleLobbySceneName
            || pSceneName == game.vBattleMatchingSceneName
            || pSceneName == game.vBattleStageSceneName)
            _Show(notice.Texts, pSceneName);
    }

    private static string? _TextOf(JsonElement pNotice, LocalizingLanguage pLanguage)
    {
        if (pNotice.ValueKind == JsonValueKind.Object
            && pNotice.TryGetProperty($"{(int)pLanguage}", out var entry)
            && entry.ValueKind == JsonValueKind.String
            && entry.GetString() is { Length: > 0 } text)
            return text;
        return pLanguage == LocalizingLanguage.English ? null : _TextOf(pNotice, LocalizingLanguage.English);
    }

    /// <summary>
    /// Returns this scene's banner, creating it on first use. Null while a tip is shown and the scene is not loaded yet.
    /// </summary>
    private static InlineNotice? _GetBanner(string pSceneName)
    {
        if (sInst.Value is { } present)
            return present;
        bool isMatching = pSceneName == GameManager.main.vBattleMatchingSceneName;
        var key = AssetManager.get.CreateAssetKey("Prefabs0", "Popup/InlineNotice");
        if (Scenes.Find(isMatching ? Theme.MainCanvas : Theme.PopupLayer) is not { } parent
            || AssetManager.get.InstantiateComponentObject<InlineNotice>(key) is not { } banner)
            return null;

        sInst.Value = banner;
        banner.Transform.SetParent(parent.Transform, keepWorld: false);
        if (pSceneName == GameManager.main.vBattleLobbySceneName
            && parent.Transform.Find("BottomSection") is { } section)
            banner.Transform.SiblingIndex = section.SiblingIndex + 1;

        var rect = banner.Transform.Rect!;
        if (pSceneName == GameManager.main.vBattleStageSceneName)
            banner.Anchor(.5f, 0).Pivot(.5f, 0).StretchWidth(); // the player's height and standings are at the top
        banner.Transform.LocalScale = Vector3.One;
        rect.AnchoredPosition = default;
        rect.SetCorners(rect.LowerLeftOffset with { X = 0 }, rect.UpperRightOffset with { X = 0 });
        return banner;
    }
}
