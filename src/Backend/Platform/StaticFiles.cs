using System.Net;
using System.Text;

namespace Climbrace.Backend.Platform;

/// <summary>
/// Serves the patch files, pages and images. It touches no state of the core, so any thread may call it. Names are
/// checked against fixed lists, so a request cannot name any other file.
/// </summary>
public sealed class StaticFiles(string? patchFolder)
{
    private static readonly string Version = typeof(StaticFiles).Assembly.GetName().Version!.ToString(3);

    // Without the operator's files: a maintenance window in the past, this version, and one empty notice per language.
    private static readonly Dictionary<string, string> PatchFiles = new()
    {
        ["maintenancever.txt"] = $"2000-01-01 00:00:00,2000-01-01 02:00:00,{Version},{Version}",
        ["maintenance_notice.txt"] = string.Concat(Enumerable.Repeat("\"\"\r\n", 16)),
    };

    private readonly ContentFiles _content = ContentFiles.Current;

    /// <summary>Null if the path belongs to another route.</summary>
    public HttpReply? TryHandle(HttpCall call) => call.Path.Split('/') switch
    {
        ["", "patch", .., var name] => ReadPatchFile(name),
        ["", "pages", var name] => ReadPage(name),
        ["", "portrait", var name] => ReadImage($"portrait/{name}"),
        ["", "promo", var name] when name.EndsWith(".png") => ReadImage($"promo/{name}"),
        _ => null,
    };

    // Read for each request, so that the operator can announce maintenance without a restart.
    private HttpReply ReadPatchFile(string name)
    {
        if (!PatchFiles.TryGetValue(name, out string? text))
            return HttpReply.NotFound;
        if (patchFolder is not null && Path.Combine(patchFolder, name) is var file && File.Exists(file))
            text = File.ReadAllText(file);
        return HttpReply.Plain(StatusCodes.Status200OK, text);
    }

    /// <summary>The first line of a page's text is its title, and each further line is a paragraph.</summary>
    private HttpReply ReadPage(string name)
    {
        if (_content.ReadText($"Web/pages/{name}") is not { } text)
            return HttpReply.NotFound;

        string[] lines = WebUtility.HtmlEncode(text).Split('\n', StringSplitOptions.RemoveEmptyEntries);
        string html = $"""
            <!doctype html>
            <html lang="en"><meta charset="utf-8"><title>{lines[0]} - Climbrace</title>
            <body style="max-width:36em;margin:3em auto;font:18px/1.5 sans-serif;color:#43283f;background:#fff6e0">
            <h1>{lines[0]}</h1>
            {string.Concat(lines.Skip(1).Select(line => $"<p>{line}</p>"))}
            </body></html>
            """;
        return new(StatusCodes.Status200OK, "text/html; charset=utf-8", Encoding.UTF8.GetBytes(html));
    }

    internal HttpReply ReadImage(string path) => path.EndsWith(".png") && _content.Read($"Web/{path[..^4]}") is { } bytes
        ? new(StatusCodes.Status200OK, "image/png", bytes)
        : HttpReply.NotFound;
}
