// Exports the images that the backend serves as PNG files, because it cannot draw. Run it after changing their art.
using Climbrace.Host;
using SkiaSharp;

Export("Images0/Profile/portrait_bot_", folder: "portrait", width: 128);
Export("Images0/MoreGames/game_", folder: "promo", width: 900);
Export("Images0/MoreGames/icon_", folder: "promo", width: 168);
foreach (var user in Json.Parse(ContentFiles.Current.ReadText("Web/facebook/users")!)!.AsArray().Objects())
    Export($"Images0/Profile/{user.GetText("portrait")}", folder: "portrait", width: 128);

static void Export(string prefix, string folder, int width)
{
    foreach (string path in ContentFiles.Current.Paths.Where(path => path.StartsWith(prefix)).Order())
    {
        var sprite = Resources.Load<Sprite>(path)!;
        string content = Path.Combine(Path.GetDirectoryName(ContentFiles.Current.GetFilePath(path))!, "..", "..");
        string file = Path.GetFullPath(Path.Combine(content, "Web", folder, sprite.Name + ".png"));
        using var pixels = sprite.ToBitmap(width / sprite.Size.X);
        using var output = File.Create(file);
        pixels.Encode(output, SKEncodedImageFormat.Png, quality: 100);
        Console.WriteLine(file);
    }
}
