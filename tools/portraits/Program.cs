// Exports art for programs that cannot draw it: PNG files that the backend serves, and the icon of the Windows program.
// Run it after changing that art.
using Climbrace.Host;
using SkiaSharp;

Export("Images0/Profile/portrait_bot_", folder: "portrait", width: 128);
Export("Images0/MoreGames/game_", folder: "promo", width: 900);
Export("Images0/MoreGames/icon_", folder: "promo", width: 168);
foreach (var user in Json.Parse(ContentFiles.Current.ReadText("Web/facebook/users")!)!.AsArray().Objects())
    Export($"Images0/Profile/{user.GetText("portrait")}", folder: "portrait", width: 128);

ExportIcon(16, 24, 32, 48, 64, 256);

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

static void ExportIcon(params int[] widths)
{
    var sprite = Resources.Load<Sprite>("Images0/Logo/icon")!;
    byte[][] images = [.. widths.Select(width =>
    {
        using var pixels = sprite.ToBitmap(width / sprite.Size.X);
        return pixels.Encode(SKEncodedImageFormat.Png, quality: 100).ToArray();
    })];

    string content = Path.GetDirectoryName(ContentFiles.Current.GetFilePath("ConfigCSV"))!;
    string file = Path.GetFullPath(Path.Combine(content, "..", "src", "Desktop", "icon.ico"));
    using var output = new BinaryWriter(File.Create(file));
    const short iconType = 1;
    output.Write((short)0);
    output.Write(iconType);
    output.Write((short)images.Length);
    int offset = 6 + 16 * images.Length; // the sizes of the header and of one entry
    for (int i = 0; i < images.Length; i++)
    {
        output.Write((byte)widths[i]); // 256 is written as 0
        output.Write((byte)widths[i]);
        output.Write((short)0); // no palette
        output.Write((short)1); // one colour plane
        output.Write((short)32); // bits per pixel
        output.Write(images[i].Length);
        output.Write(offset);
        offset += images[i].Length;
    }
    foreach (byte[] image in images)
        output.Write(image);
    Console.WriteLine(file);
}
