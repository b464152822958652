using System.Globalization;
using System.Text;

namespace LastCamp.Service.Gathering;

/// <summary>Checks what players write: no control signs, and nothing invisible that would make one name look like another.</summary>
static class Words
{
    public static bool IsName(string name, int longest) => IsLine(name, longest) && name == name.Trim() && !name.Contains("  ", StringComparison.Ordinal)
        && name.All(static sign => sign == ' ' || !(char.IsWhiteSpace(sign) || IsUnseen(sign)));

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

    // Accents that lie over other letters, and signs that are drawn as nothing.
    static bool IsUnseen(char sign) => sign is (>= '\u0300' and <= '\u036F') or (>= '\uFE00' and <= '\uFE0F') or '\u115F' or '\u1160' or '\u2800' or '\u3164' or '\uFFA0';
}
