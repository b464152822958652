using System.Globalization;

namespace LastCamp.Game.GameData;

/// <summary>A program's data tables, as far as they are built, and the text that they are built from.</summary>
sealed partial class ExcelStore
{
    const string RowCount = "Rows";

    readonly Dictionary<string, List<int>> linesOf = [];

    internal string Text { get; private set; } = "";

    /// <summary>Takes the text of the table file and notes where the lines of each table begin.</summary>
    internal void Read(string text)
    {
        Text = text;
        linesOf.Clear();
        var names = linesOf.GetAlternateLookup<ReadOnlySpan<char>>();
        int rows = 0;
        for (int at = 0; at < text.Length; at = EndOfLine(at) + 1)
        {
            ReadOnlySpan<char> line = text.AsSpan(at, EndOfLine(at) - at);
            int caret = line.IndexOf('^');
            int star = caret < 0 ? -1 : line[..caret].LastIndexOf('*');
            if (star < 0)
                continue;

            // Only what stands before the first caret names a table: a text column must not plant rows in another one.
            ReadOnlySpan<char> name = line[(star + 1)..caret];
            if (!names.TryGetValue(name, out List<int>? starts))
                names[name] = starts = [];
            starts.Add(at);
            rows++;
        }
        CheckCount(rows);
    }

    internal ReadOnlySpan<int> LinesOf(string table) =>
        linesOf.TryGetValue(table, out List<int>? starts) ? System.Runtime.InteropServices.CollectionsMarshal.AsSpan(starts) : [];

    internal int EndOfLine(int from)
    {
        int end = Text.IndexOf('\n', from);
        return end < 0 ? Text.Length : end;
    }

    // The builder writes first how many rows follow, so that a file that was cut off does not pass for a shorter one.
    void CheckCount(int rows)
    {
        if (LinesOf(RowCount) is not [int at])
            return;
        string[] fields = Text[at..EndOfLine(at)].Split('^');
        if (!int.TryParse(fields[1], NumberStyles.Integer, CultureInfo.InvariantCulture, out int promised) || promised != rows - 1)
            DebugLog.LogError("A table can't be read:", $"the table file holds {rows - 1} rows, not {fields[1]}: it is damaged");
    }
}
