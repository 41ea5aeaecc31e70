namespace Climbrace.Host;

/// <summary>Shows one row per entry. Rows are reused, so the child order always matches the entries.</summary>
public sealed class RowList<TRow> : Component where TRow : Component
{
    private readonly List<TRow> _rows = [];

    public TRow Template = null!;

    public void Show<TEntry>(IReadOnlyList<TEntry> entries, Action<TRow, TEntry> fill)
    {
        while (_rows.Count < entries.Count)
        {
            var row = Scenes.Instantiate(Template, Transform);
            row.Object.Layer = Object.Layer; // the list's camera must draw its rows too
            _rows.Add(row);
        }
        for (int i = 0; i < _rows.Count; i++)
        {
            _rows[i].Object.Active = i < entries.Count;
            if (i < entries.Count)
                fill(_rows[i], entries[i]);
        }
    }
}
