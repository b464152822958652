using System.Text;

namespace LastCamp.ContentBuilder;

/// <summary>A line of a table as a spreadsheet saves it. One whose quotes never end has swallowed all after it.</summary>
readonly record struct CsvLine(int Number, List<string> Cells, bool IsOpen);

/// <summary>Splits comma-separated text. A cell in quotes may hold commas, doubled quotes and line ends.</summary>
static class Csv
{
    internal static List<CsvLine> Read(string text)
    {
        var lines = new List<CsvLine>();
        var cells = new List<string>();
        var cell = new StringBuilder();
        int number = 1, start = 1;
        bool quoted = false;
        for (int i = 0; i < text.Length; i++)
        {
            char c = text[i];
            if (c == '\n')
                number++;
            if (quoted)
            {
                if (c != '"')
                    cell.Append(c);
                else if (i + 1 < text.Length && text[i + 1] == '"')
                    cell.Append(text[++i]);
                else
                    quoted = false;
            }
            else if (c == '"' && cell.Length == 0)
            {
                quoted = true;
            }
            else if (c == ',')
            {
                EndCell();
            }
            else if (c == '\n')
            {
                EndLine();
                start = number;
            }
            else if (c != '\r')
            {
                cell.Append(c);
            }
        }
        EndLine();
        return lines;

        void EndCell()
        {
            cells.Add(cell.ToString());
            cell.Clear();
        }

        void EndLine()
        {
            EndCell();
            if (cells.Exists(c => c.Length > 0))
                lines.Add(new CsvLine(start, cells, quoted));
            cells = [];
        }
    }
}
