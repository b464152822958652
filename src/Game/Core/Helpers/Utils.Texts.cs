/*
 * Turns text into bytes, Base64, colours and parts of paths, and some of these back again. The
 * methods work on their arguments alone and share no state. Numbers are read and written in the
 * invariant culture, so the language of the device doesn't change a result.
 */
using System.Globalization;
using System.Text;

namespace LastCamp.Game.Core;

public static partial class Utils
{
    public static byte[] Utf8ToByte(string text) => Encoding.UTF8.GetBytes(text);
    public static string ByteToUtf8(byte[] bytes) => Encoding.UTF8.GetString(bytes);

    public static void ArrayCopy(byte[] source, long from, byte[] destination, long to, long length) =>
        Array.Copy(source, from, destination, to, length);

    public static string EncodeBase64(byte[] bytes) => Convert.ToBase64String(bytes);
    public static byte[] DecodeBase64(string text) => Convert.FromBase64String(text);

    /// <summary>Reads a colour such as "#FC0" or "#ffcc0080"; anything else is clear black.</summary>
    public static Color GetColor(string text)
    {
        string digits = text.TrimStart('#');
        // A short colour has each digit doubled: "FC0" becomes "FFCC00", and a fourth digit
        // becomes the alpha pair.
        if (digits.Length is 3 or 4)
            digits = string.Concat(digits.Select(static c => $"{c}{c}"));
        // Without alpha digits a colour is opaque.
        if (digits.Length == 6)
            digits += "ff";
        if (digits.Length != 8 || !uint.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint rgba))
            return Color.Clear;
        // The bytes stand as red, green, blue, alpha from the highest down: ffcc0080 gives 1, 0.8,
        // 0 and 128 / 255, about 0.5.
        return new Color((rgba >> 24) / 255f, (rgba >> 16 & 255) / 255f, (rgba >> 8 & 255) / 255f, (rgba & 255) / 255f);
    }

    /// <summary>What stands between the first point and the next.</summary>
    public static string GetSuffix(string path)
    {
        string[] parts = path.Split('.');
        return parts.Length > 1 ? parts[1] : "";
    }

    /// <summary>The name before the first point, without folders.</summary>
    public static string GetFileNameByPath(string path) => path.Split('.')[0].Split('/')[^1];

    /// <summary>
    /// "UI/Main" becomes "ui_main": the invariant lower case keeps the result the same in every
    /// language setting.
    /// </summary>
    public static string Name2ABName(string name) => name.ToLowerInvariant().Replace('/', '_');

    /// <summary>A size to show, such as 1.5MB.</summary>
    public static string SizeToMes(int size) => size switch
    {
        < 1024 => "1KB",
        > 1024 * 1024 => (size / 1024f / 1024f).ToString("0.0", CultureInfo.InvariantCulture) + "MB",
        _ => (size / 1024f).ToString("0.0", CultureInfo.InvariantCulture) + "KB",
    };
}
