// Exports the bots' portraits as PNG files for the backend, which cannot draw. Run it after changing their art.
using Climbrace.Host;
using SkiaSharp;

const int Side = 128;
const string Source = "Images0/Profile/";

foreach (string path in ContentFiles.Current.Paths.Where(path => path.StartsWith(Source + "portrait_bot_")).Order())
{
    var sprite = Resources.Load<Sprite>(path)!;
    string content = Path.Combine(Path.GetDirectoryName(ContentFiles.Current.GetFilePath(path))!, "..", "..");
    string file = Path.GetFullPath(Path.Combine(content, "Web", "portrait", sprite.Name + ".png"));
    using var pixels = sprite.ToBitmap(Side / sprite.Size.X);
    using var output = File.Create(file);
    pixels.Encode(output, SKEncodedImageFormat.Png, quality: 100);
    Console.WriteLine(file);
}
