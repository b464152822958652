/*
 * Reads a number or a glide from recipe text and gives its value at a time.
 */
using System.Globalization;

namespace LastCamp.ContentBuilder;

/// <summary>A value that may glide: "200>60/30" runs from 200 to 60 with a time constant of 30 ms.</summary>
readonly record struct Glide(double From, double To, double Constant)
{
    internal bool Still => From == To;

    internal static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    internal static Glide Read(string text)
    {
        string[] parts = text.Split('>', '/');
        double from = Number(parts[0]);
        return parts.Length == 1 ? new Glide(from, from, 1) : new Glide(from, Number(parts[1]), parts.Length > 2 ? Number(parts[2]) : 50);
    }

    /// <summary>
    /// Moves by ratio, so both ends need the same sign and neither may be 0: "200&gt;60/30" is at
    /// about 93 after 30 ms. A still value skips the division.
    /// </summary>
    internal double At(double ms) => Still ? From : To * Math.Pow(From / To, Math.Exp(-Math.Max(0, ms) / Constant));

    internal Glide Times(double factor) => new(From * factor, To * factor, Constant);
}
