/*
 * Adds a Replace to string that turns either of two characters into a third in one pass, so the
 * length stays the same.
 */
namespace LastCamp.Game.Core;

public static class StringExtention
{
    /// <summary>Puts one character in the place of two others.</summary>
    public static string Replace(this string text, char newChar, char oldChar1, char oldChar2) =>
        string.Create(text.Length, (text, newChar, oldChar1, oldChar2), static (to, from) =>
        {
            // The static lambda can capture nothing, so text and characters reach it through the
            // tuple.
            for (int i = 0; i < to.Length; i++)
                to[i] = from.text[i] == from.oldChar1 || from.text[i] == from.oldChar2 ? from.newChar : from.text[i];
        });
}
