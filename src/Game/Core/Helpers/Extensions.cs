using System.Globalization;

namespace LastCamp.Game.Core;

/// <summary>Reads vectors out of texts, and other small helpers.</summary>
public static partial class Extensions
{
    /// <summary>Takes the curly braces off both ends.</summary>
    public static string TrimBracket(this string text) => text.TrimStart('{').TrimEnd('}');

    /// <summary>Reads "1,2" or "{1,2}"; throws a <see cref="FormatException"/> that shows a text which is neither.</summary>
    public static V2 ToVector2(this string text)
    {
        Span<float> n = stackalloc float[2];
        ReadNumbers(text, n);
        return new V2(n[0], n[1]);
    }

    public static V3 ToVector3(this string text)
    {
        Span<float> n = stackalloc float[3];
        ReadNumbers(text, n);
        return new V3(n[0], n[1], n[2]);
    }

    public static V4 ToVector4(this string text)
    {
        Span<float> n = stackalloc float[4];
        ReadNumbers(text, n);
        return new V4(n[0], n[1], n[2], n[3]);
    }

    /// <summary>Reads pitch, yaw and roll in degrees.</summary>
    public static Q ToQuaternion(this string text) => SimMath.Euler(text.ToVector3());

    public static int GetLast(this int[] array) => array.Length == 0 ? 0 : array[^1];
    public static T? GetLast<T>(this T[] array) => array.Length == 0 ? default : array[^1];
    public static T? GetLast<T>(this IReadOnlyList<T> list) => list.Count == 0 ? default : list[^1];

    /// <summary>The horizontal field of view that belongs to a vertical one.</summary>
    public static float GetHorizontalFOV(float aspect, float vFov) =>
        2 * SimMath.Atan2(SimMath.Tan(vFov * SimMath.Radians * 0.5f) * aspect, 1) * SimMath.Degrees;

    /// <summary>Brings each angle into -180 to 180, by one turn at most.</summary>
    public static V3 NormalizeAngle(this V3 euler) => new(Normalize(euler.X), Normalize(euler.Y), Normalize(euler.Z));

    public static void StopRoutineSafely(this Component component, Routine? routine)
    {
        if (routine is not null)
            component.StopRoutine(routine);
    }

    static float Normalize(float angle) => angle > 180 ? angle - 360 : angle < -180 ? angle + 360 : angle;

    static void ReadNumbers(string text, Span<float> into)
    {
        ReadOnlySpan<char> rest = text.TrimBracket();
        for (int i = 0; i < into.Length; i++)
        {
            int comma = rest.IndexOf(',');
            ReadOnlySpan<char> part = comma < 0 ? rest : rest[..comma];
            if (!float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out into[i]))
                throw new FormatException($"'{text}' does not hold {into.Length} numbers");
            rest = comma < 0 ? [] : rest[(comma + 1)..];
        }
    }
}
