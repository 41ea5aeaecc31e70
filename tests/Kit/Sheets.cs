using System.Text.RegularExpressions;
using Climbrace.Game.Tutorial;

namespace Climbrace.Kit;

/// <summary>Replaces data sheets for a test, either completely or cell by cell.</summary>
public static class Sheets
{
    public static void Use(string name, string text) =>
        ContentFiles.Current.With("Tables0/" + name, text.ReplaceLineEndings("\r\n"));

    /// <summary>Gives every account this version of the tutorial. Call it before the client loads its sheets.</summary>
    public static void ForceTutorial(TutorialVersion version)
    {
        SetConfig("ForceSelectTutorialType", "1");
        SetConfig("UseBETutorialVersion2", $"{(int)version}");
    }

    /// <summary>Changes the first value of a settings row.</summary>
    public static void SetConfig(string row, string value) => Use(GameConfig.cCSVTablePath,
        Regex.Replace(Resources.Load<string>("Tables0/" + GameConfig.cCSVTablePath)!, $"(?<=\\n{row},)[^,]*", value));

    /// <summary>Changes one cell of a sheet. Data rows count from 0, as in load errors.</summary>
    public static void Set(string name, int row, string column, string cell)
    {
        string[] lines = Resources.Load<string>("Tables0/" + name)!.Split("\r\n");
        string[] cells = CSVReader.SplitCsvLine(lines[row + 1]);
        cells[Array.IndexOf(CSVReader.SplitCsvLine(lines[0]), column)] = cell;
        lines[row + 1] = string.Join(',', cells.Select(text => text.Contains(',') ? $"\"{text}\"" : text));
        Use(name, string.Join('\n', lines));
    }
}
