using System.Text;
using System.Text.Json.Nodes;

namespace Climbrace.Game.Sdk;

/// <summary>The SDK binding's log. It writes straight to the host's console, past the game's log filter.</summary>
public static class LXUtils
{
    private const int cIndentWidth = 3;

    // A JSON member whose name contains one of these holds a credential.
    private static readonly string[] cSecretNameParts = ["passw", "secret", "token", "app_key", "session", "auth"];

    public static void Log(string pMessage) => Common.Log.Info(pMessage);

    public static void Log(string pMessage, string? pJson) => Log($"{pMessage}\n{ArrangeJSON(pJson)}");

    public static void LogWarning(string pMessage) => Common.Log.Warning(pMessage);

    public static void LogError(string pMessage) => Common.Log.Error(pMessage);

    public static void LogError(Exception pException) => Common.Log.Error($"{pException}");

    /// <summary>Indents JSON for the log. Brackets and commas inside strings are treated like structure.</summary>
    public static string ArrangeJSON(string? pJson)
    {
        var text = new StringBuilder();
        int depth = 0;
        foreach (char character in pJson ?? "")
        {
            if (character is '}' or ']')
                BreakLine(--depth);
            text.Append(character);
            if (character is '{' or '[')
                BreakLine(++depth);
            else if (character == ',')
                BreakLine(depth);
        }
        return text.ToString();

        void BreakLine(int level) => text.Append('\n').Append(' ', Math.Max(0, level) * cIndentWidth);
    }

    /// <summary>
    /// A copy of the JSON that is safe to log. A text that is not JSON cannot be filtered and is withheld.
    /// </summary>
    public static string WithoutSecrets(string? pJson)
    {
        if (string.IsNullOrEmpty(pJson))
            return "";
        if (Json.Parse(pJson) is not { } root)
            return "(not JSON)";
        _BlankSecrets(root);
        return root.ToJsonString();
    }

    private static void _BlankSecrets(JsonNode? pNode)
    {
        foreach (var element in pNode as JsonArray ?? [])
            _BlankSecrets(element);
        if (pNode is not JsonObject members)
            return;

        foreach (var (name, value) in members.ToArray())
        {
            if (cSecretNameParts.Any(part => name.Contains(part, StringComparison.OrdinalIgnoreCase)))
                members[name] = "";
            else
                _BlankSecrets(value);
        }
    }
}
