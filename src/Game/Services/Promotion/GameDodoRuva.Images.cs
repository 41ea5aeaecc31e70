namespace Climbrace.Game.Services;

// The images of the promoted games. Their cache is keyed by file name and never expires.
public sealed partial class GameDodoRuva
{
    public enum DodoRuvaResourceType { Image, Icon }

    /// <summary>Null for a client without a data folder, which caches nothing.</summary>
    public string? vCacheFolder = Preferences.Folder is { } folder ? Path.Combine(folder, "cache", "promo") : null;

    /// <summary>The last segment of a URL as a safe file name, or null if it cannot serve as one.</summary>
    public static string? GetCacheName(string pUrl)
    {
        string segment = pUrl.Split('?', '#')[0].Split('/')[^1];
        string name = string.Concat(segment.Select(c => char.IsAsciiLetterOrDigit(c) || c is '.' or '-' ? c : '_'));
        return name is "" or "." or ".." ? null : name;
    }

    private IEnumerator _LoadTextureFire(DodoRuvaInfo pDodoRuvaInfo, string pResourceUrl, DodoRuvaResourceType pResourceType)
    {
        if (pResourceUrl == "")
            yield break;

        string? file = vCacheFolder is not null && GetCacheName(pResourceUrl) is { } name
            ? Path.Combine(vCacheFolder, name)
            : null;
        Texture? texture = null;
        if (file is not null)
            yield return Worker.Run(() => texture = _ReadCache(file));

        if (texture is null)
        {
            byte[] download = [];
            yield return _Get(pResourceUrl, reply => download = reply.Bytes);
            yield return Worker.Run(() => texture = _DecodeAndCache(download, file));
        }

        if (pResourceType == DodoRuvaResourceType.Image)
            pDodoRuvaInfo.vImageTexture = texture;
        else
            pDodoRuvaInfo.vIconTexture = texture;
    }

    /// <summary>Null if the file is missing or corrupt; the download then replaces it.</summary>
    private static Texture? _ReadCache(string pFile)
    {
        try
        {
            return Texture.Decode(File.ReadAllBytes(pFile));
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static Texture? _DecodeAndCache(byte[] pDownload, string? pFile)
    {
        var texture = Texture.Decode(pDownload);
        if (texture is null || pFile is null)
            return texture;

        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(pFile)!);
            PrivateFiles.Write(pFile, texture.Encode()); // half a file would show half the image forever
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            Logger.LogWarning($"a promotion image was not cached: {ex.Message}");
        }
        return texture;
    }
}
