using System.Globalization;
using System.Text;

namespace LastCamp.Service.Gathering;

/// <summary>Checks what players write: no control signs, and nothing invisible that would make one name look like another.</summary>
static class Words
{
    /// <summary>More than a few accents on one letter run over the lines above and below.</summary>
    const int MostAccents = 3;

    /// <summary>Latin, Greek and Cyrillic letters come with their accents: another one above them would only make a name look like a different one.</summary>
    const int EndOfOurLetters = 0x530;

    public static bool IsName(string name, int longest)
    {
        if (!IsLine(name, longest) || name != name.Trim() || name.Contains("  ", StringComparison.Ordinal))
            return false;
        bool isOurs = false;
        foreach (Rune sign in name.EnumerateRunes())
        {
            if (sign.Value != ' ' && Rune.IsWhiteSpace(sign) || IsUnseen(sign.Value) || IsStyled(sign.Value) || isOurs && IsAccent(sign))
                return false;
            isOurs = sign.Value < EndOfOurLetters;
        }
        return true;
    }

    public static bool IsLine(string text, int longest)
    {
        int length = 0, accents = 0;
        bool seen = false;
        foreach (Rune rune in text.EnumerateRunes())
        {
            UnicodeCategory kind = Rune.GetUnicodeCategory(rune);
            accents = IsAccent(rune) ? accents + 1 : 0;
            if (++length > longest || accents > MostAccents || rune == Rune.ReplacementChar || kind is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate
                or UnicodeCategory.PrivateUse or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator or UnicodeCategory.OtherNotAssigned)
                return false;
            seen |= !Rune.IsWhiteSpace(rune);
        }
        return seen;
    }

    static bool IsAccent(Rune sign) => Rune.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;

    // Signs that are drawn as nothing, or as part of the one before.
    static bool IsUnseen(int sign) => sign is (>= 0x0300 and <= 0x036F) or 0x115F or 0x1160 or 0x17B4 or 0x17B5 or (>= 0x180B and <= 0x180F) or 0x2800 or 0x3164
        or (>= 0xFE00 and <= 0xFE0F) or 0xFFA0 or (>= 0xE0100 and <= 0xE01EF);

    // Our letters and digits once more: raised, for formulas, or in circles.
    static bool IsStyled(int sign) => sign is (>= 0x1D2C and <= 0x1D6A) or (>= 0x1D9B and <= 0x1DBF) or (>= 0x2070 and <= 0x209F) or (>= 0x2100 and <= 0x218F)
        or (>= 0x2460 and <= 0x24FF) or (>= 0x1D400 and <= 0x1D7FF) or (>= 0x1F100 and <= 0x1F1E5) or (>= 0x1FBF0 and <= 0x1FBF9);
}
