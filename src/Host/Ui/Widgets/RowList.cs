namespace Climbrace.Host;

/// <summary>Shows one row for each entry. Rows are kept and refilled, so child order is always the order of the entries.</summary>
public sealed class RowList<TRow> : Component where TRow : Component
{
    private readonly List<TRow> _rows = [];

    public TRow Template = null!;

    public void Show<TEntry>(IReadOnlyList<TEntry> entries, Action<TRow, TEntry> fill)
    {
        while (_rows.Count < entries.Count)
        {
            var row = Scenes.Instantiate(Template, Transform);
            row.Object.Layer = Object.Layer; // whoever shows the list shows its rows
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
