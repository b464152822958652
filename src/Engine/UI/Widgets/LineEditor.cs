using System.Globalization;

namespace LastCamp.Engine;

/// <summary>A line of text with a caret and a selection. It moves by what people take for one letter, whatever that is made of.</summary>
sealed class LineEditor
{
    internal string Text { get; private set; } = "";
    internal int Caret { get; private set; }

    /// <summary>The other end of the selection.</summary>
    int anchor;

    internal int From => Math.Min(Caret, anchor);
    internal int To => Math.Max(Caret, anchor);
    internal string Selection => Text[From..To];

    internal void MoveTo(int place, bool selecting)
    {
        Caret = place;
        if (!selecting)
            anchor = place;
    }

    internal void SelectAll() => (anchor, Caret) = (0, Text.Length);

    internal void SelectWord() => (anchor, Caret) = (Text.AsSpan(0, Caret).LastIndexOf(' ') + 1, WordEnd(Caret));

    /// <summary>Puts as much of a text as fits in the selection's place. Line ends become spaces.</summary>
    internal void Replace(ReadOnlySpan<char> text, int longest)
    {
        string clean = string.Concat(text.ToString().ReplaceLineEndings(" ").Replace('\t', ' ').Where(static c => !char.IsControl(c)));
        int room = longest - (Text.Length - (To - From)), fits = 0;
        while (fits < clean.Length && After(clean, fits) <= room)
            fits = After(clean, fits);
        Text = string.Concat(Text.AsSpan(0, From), clean.AsSpan(0, fits), Text.AsSpan(To));
        MoveTo(From + fits, selecting: false);
    }

    /// <summary>Moves, selects or deletes.</summary>
    internal void Edit(Stroke stroke)
    {
        bool leavesSelection = From != To && !stroke.Shift && !stroke.Command;
        switch (stroke.Key)
        {
            case Key.Left: MoveTo(leavesSelection ? From : Back(stroke.Command), stroke.Shift); break;
            case Key.Right: MoveTo(leavesSelection ? To : Ahead(stroke.Command), stroke.Shift); break;
            case Key.Home: MoveTo(0, stroke.Shift); break;
            case Key.End: MoveTo(Text.Length, stroke.Shift); break;
            case Key.Backspace: DeleteUpTo(Back(stroke.Command)); break;
            case Key.Delete: DeleteUpTo(Ahead(stroke.Command)); break;
            case Key.A when stroke.Command: SelectAll(); break;
        }
    }

    /// <summary>The end of the letter that begins at a place.</summary>
    internal static int After(string text, int place) => place + StringInfo.GetNextTextElementLength(text, place);

    internal static int Before(string text, int place)
    {
        int start = 0;
        while (start < place && After(text, start) < place)
            start = After(text, start);
        return start;
    }

    void DeleteUpTo(int place)
    {
        if (From == To)
            Caret = place;
        Replace("", int.MaxValue);
    }

    int Back(bool word) => word ? Text.AsSpan(0, Caret).TrimEnd(' ').LastIndexOf(' ') + 1 : Before(Text, Caret);

    int Ahead(bool word) => word ? WordEnd(Text.Length - Text.AsSpan(Caret).TrimStart(' ').Length) : After(Text, Caret);

    int WordEnd(int from) => Text.IndexOf(' ', from) is >= 0 and var space ? space : Text.Length;
}
