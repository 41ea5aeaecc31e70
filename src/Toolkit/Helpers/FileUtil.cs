namespace Climbrace.Toolkit;

/// <summary>Reads and writes UTF-8 text files for tools. Failures are printed to the standard output.</summary>
public static class FileUtil
{
    /// <summary>Returns an empty string if the file cannot be read.</summary>
    public static string ReadTextFile(string pFilePath)
    {
        try
        {
            return File.ReadAllText(pFilePath);
        }
        catch (Exception ex) when (_IsFileError(ex))
        {
            Console.WriteLine("The file could not be read:");
            Console.WriteLine(ex.Message);
            return "";
        }
    }

    /// <summary>Replaces the file with the text and a line feed.</summary>
    public static void WriteTextFile(string pFilePath, string pTextContents)
    {
        try
        {
            File.WriteAllText(pFilePath, pTextContents + "\n");
        }
        catch (Exception ex) when (_IsFileError(ex))
        {
            Console.WriteLine("The file could not be write:");
            Console.WriteLine(ex.Message);
        }
    }

    private static bool _IsFileError(Exception pException) =>
        pException is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException;
}
