using System.Runtime.InteropServices;

namespace Climbrace.Host;

/// <summary>The graphics device and the display, as the window reports them.</summary>
/// <param name="ShaderLevel">The shading language version times ten; 0 without a GPU.</param>
/// <param name="RefreshRate">In hertz; 0 if unknown.</param>
public sealed record GraphicsInfo(
    string DeviceName, int ShaderLevel, int DisplayWidth, int DisplayHeight, int RefreshRate);

/// <summary>Describes the computer, for diagnostic displays.</summary>
public static class Hardware
{
    private const long BytesPerMegabyte = 1024 * 1024;

    private static readonly Global<GraphicsInfo?> Reported = new();

    /// <summary>Set by the window. Without one, it describes the software renderer and its screen.</summary>
    public static GraphicsInfo Graphics
    {
        get => Reported.Value ?? new("Software", ShaderLevel: 0, Screen.Width, Screen.Height, RefreshRate: 0);
        set => Reported.Value = value;
    }

    /// <summary>The product name, or the operating system's name where that is not published.</summary>
    public static string Model =>
        ReadSystemFile("/sys/class/dmi/id/product_name") ?? RuntimeInformation.OSDescription;

    public static int SystemMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / BytesPerMegabyte);

    /// <summary>Dedicated video memory; 0 if the driver does not publish it. OpenGL has no portable query.</summary>
    public static int GraphicsMegabytes =>
        long.TryParse(ReadSystemFile("/sys/class/drm/card0/device/mem_info_vram_total"), out long bytes)
            ? (int)(bytes / BytesPerMegabyte)
            : 0;

    private static string? ReadSystemFile(string path)
    {
        try
        {
            return File.Exists(path) ? File.ReadAllText(path).Trim() : null;
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
