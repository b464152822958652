using System.Globalization;
using System.Text;

namespace LastCamp.Service.Gathering;

/// <summary>Checks what players write: no control signs, and nothing invisible that would make one name look like another.</summary>
static class Words
{
    public static bool IsName(string name, int longest) => IsLine(name, longest) && name == name.Trim() && !name.Contains("  ", StringComparison.Ordinal);

    public static bool IsLine(string text, int longest)
    {
        int length = 0;
        bool seen = false;
        foreach (Rune rune in text.EnumerateRunes())
        {
            UnicodeCategory kind = Rune.GetUnicodeCategory(rune);
            if (++length > longest || rune == Rune.ReplacementChar || kind is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate
                or UnicodeCategory.PrivateUse or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator or UnicodeCategory.OtherNotAssigned)
                return false;
            seen |= !Rune.IsWhiteSpace(rune);
        }
        return seen;
    }
}
