namespace Climbrace.Toolkit;

/// <summary>Loads textures by resource path once and hands out indices for them.</summary>
public sealed class TexturePool : Component
{
    /// <summary>A handle to a texture. Any pool accepts it, and takes it over if it came from another.</summary>
    public sealed class TextureInfo(string pResourcePath)
    {
        internal readonly string mResourcePath = pResourcePath;
        internal TexturePool? mPool;
        internal int mTextureId;
    }

    public readonly List<string> vTextureResourcePathList = [];
    public readonly List<Sprite> vTextureList = [];

    /// <summary>Returns null and logs an error if there is no such texture.</summary>
    public TextureInfo? GetTextureInfo(string pResourcePath)
    {
        var info = new TextureInfo(pResourcePath);
        return LoadTexture(info) is null ? null : info;
    }

    public Sprite? LoadTexture(TextureInfo pInfo)
    {
        if (pInfo.mPool != this)
        {
            int id = _FindOrAdd(pInfo.mResourcePath);
            if (id < 0)
                return null;
            pInfo.mPool = this;
            pInfo.mTextureId = id;
        }
        return vTextureList[pInfo.mTextureId];
    }

    private int _FindOrAdd(string pResourcePath)
    {
        if (vTextureResourcePathList.IndexOf(pResourcePath) is >= 0 and var id)
            return id;
        if (Resources.Load<Sprite>(pResourcePath) is not { } texture)
        {
            Logger.LogError($"can't load texture '{pResourcePath}'");
            return -1;
        }
        vTextureResourcePathList.Add(pResourcePath);
        vTextureList.Add(texture);
        return vTextureList.Count - 1;
    }
}

/// <summary>A process-wide cache of textures by asset path. A failed load is cached too, so it is logged once.</summary>
public sealed class TextureResourceManager
{
    private static readonly Global<TextureResourceManager> sInstance = new(() => new());

    public static TextureResourceManager get => sInstance.Value;

    private readonly Dictionary<string, Sprite?> mTextureDictionary = [];

    public Sprite? LoadTexture(AssetKey pKey)
    {
        if (!mTextureDictionary.TryGetValue(pKey.aAssetPath, out var texture))
            mTextureDictionary.Add(pKey.aAssetPath, texture = AssetManager.get.Load<Sprite>(pKey));
        return texture;
    }

    public void Clear() => mTextureDictionary.Clear();
}
