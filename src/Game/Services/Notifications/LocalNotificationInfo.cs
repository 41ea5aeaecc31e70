using System.Text;
using Climbrace.Game.App;

namespace Climbrace.Game.Services;

/// <summary>One reminder, and its payload for the SDK.</summary>
public sealed class LocalNotificationInfo
{
    public int id;
    public string? title;
    public string? body;
    public string? title_color;
    public string? content_color;
    public string? noti_bg_color;
    public string? noti_bg_image_url;

    /// <summary>When the reminder is shown, in the server's zone, which is the player's.</summary>
    public DateTime aTargetTime { get; set; }

    /// <summary>The milliseconds from now until <see cref="aTargetTime"/>.</summary>
    public long GetDateTimeToMilsec() => (long)(aTargetTime - GameManager.main.vUserData.aServerZoneTime).TotalMilliseconds;

    /// <summary>Written by hand, because the SDK expects escapes that the library's encoders do not produce.</summary>
    public string LocalNotiInfoToJson()
    {
        string image = string.IsNullOrEmpty(noti_bg_image_url) ? "" : $"\"noti_bg_image_url\":{_Quote(noti_bg_image_url)},";
        return $"{{\"type\":\"game\",\"title\":{_Quote(title)},\"content\":{_Quote(body)},"
            + $"\"title_color\":{_Quote(title_color)},\"content_color\":{_Quote(content_color)},"
            + $"\"noti_bg_color\":{_Quote(noti_bg_color)},{image}\"priority\":\"1\"}}";
    }

    private static string _Quote(string? pText)
    {
        if (pText is null)
            return "null";

        var json = new StringBuilder("\"");
        foreach (char character in pText)
        {
            json.Append(character switch
            {
                '"' or '\\' => $"\\{character}",
                '\b' => @"\b",
                '\t' => @"\t",
                '\n' => @"\n",
                '\f' => @"\f",
                '\r' => @"\r",
                < ' ' or > '~' => $"\\u{(int)character:x4}",
                _ => $"{character}",
            });
        }
        return json.Append('"').ToString();
    }
}
