using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Climbrace.Backend.Startup;

/// <summary>Another backend holds the lock of the data folder.</summary>
public sealed class FolderInUseException(string path, Exception cause) : IOException(
    $"another backend is using the data folder {path}: quit the game, or choose a folder with --data", cause);

/// <summary>The folder with the database, the log and the operator's files. It is locked until disposed.</summary>
public sealed class DataFolder : IDisposable
{
    private static readonly JsonSerializerOptions FileFormat = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower,
        Converters =
            { new JsonStringEnumConverter<CouponKind>(JsonNamingPolicy.SnakeCaseLower, allowIntegerValues: false) },
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        WriteIndented = true,
    };

    private readonly string _path;
    private readonly FileStream _lock;

    /// <summary>Creates the folder if necessary. The system releases the lock even if the process is killed.</summary>
    /// <exception cref="FolderInUseException" />
    public DataFolder(string path)
    {
        _path = PrivateFiles.CreateFolder(path).FullName;
        try
        {
            _lock = new(PathOf("lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        }
        catch (IOException ex) when (File.Exists(PathOf("lock")))
        {
            throw new FolderInUseException(_path, ex);
        }
    }

    public static string DefaultPath => Path.Combine(
        Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "climbrace");

    public string LogFile => PathOf("backend.log");

    public string PatchFolder => PathOf("patch");

    public static string DatabaseIn(string folder) => Path.Combine(folder, "backend.db");

    /// <summary>
    /// A new folder also gets the default coupons, as an example that the operator can edit or delete.
    /// </summary>
    public Store OpenStore()
    {
        var coupons = new FileInfo(PathOf("coupons.json"));
        bool hasCoupons = coupons is { Exists: true, Length: > 0 }; // a full disk made earlier versions leave it empty
        if (!File.Exists(DatabaseIn(_path)) && !hasCoupons)
            PrivateFiles.Write(coupons.FullName, JsonSerializer.SerializeToUtf8Bytes(Coupon.Defaults, FileFormat));
        return Store.Open(DatabaseIn(_path));
    }

    /// <exception cref="InvalidDataException">The file is malformed.</exception>
    public Coupon[] ReadCoupons()
    {
        var coupons = Read<Coupon[]>("coupons.json") ?? [];
        for (int i = 0; i < coupons.Length; i++)
        {
            if ((coupons[i] is { } coupon ? coupon.FindError() : "is null") is { } error)
                throw new InvalidDataException($"{PathOf("coupons.json")}: coupon {i + 1} {error}");
        }
        return coupons;
    }

    /// <exception cref="InvalidDataException">The file is malformed.</exception>
    public Notices ReadNotices() => Read<Notices>("notices.json") ?? new();

    /// <summary>Tells the user's own clients where to attach. They never see half a file.</summary>
    public void PublishAddress(Uri address) =>
        PrivateFiles.Write(PathOf("address"), Encoding.UTF8.GetBytes(address.AbsoluteUri));

    public void Dispose()
    {
        if (File.Exists(PathOf("address")))
            File.Delete(PathOf("address"));
        _lock.Dispose();
    }

    private string PathOf(string name) => Path.Combine(_path, name);

    private T? Read<T>(string name) where T : class
    {
        string file = PathOf(name);
        try
        {
            return File.Exists(file)
                ? JsonSerializer.Deserialize<T>(LockedFile.Retry(file, () => File.ReadAllText(file)), FileFormat)
                : null;
        }
        catch (JsonException ex)
        {
            throw new InvalidDataException($"{file}: {ex.Message}", ex);
        }
    }
}
