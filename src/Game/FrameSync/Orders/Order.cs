using System.Reflection;

namespace LastCamp.Game.FrameSync;

/// <summary>
/// What an order carries is a record with the name of its kind. Its values travel as they stand there, so each is a whole number, an enum,
/// <see cref="Flag"/>, <see cref="Milli"/> or <see cref="MilliV3"/>. One that isn't readonly is completed by the server when it carries it out.
/// </summary>
static class Order<T> where T : unmanaged
{
    internal static readonly SynCmdType Kind = Enum.Parse<SynCmdType>(typeof(T).Name);

    static Order()
    {
        foreach (FieldInfo value in typeof(T).GetFields(BindingFlags.Instance | BindingFlags.NonPublic))
        {
            if (value.FieldType == typeof(bool) || value.FieldType == typeof(float) || value.FieldType == typeof(V3))
                throw new InvalidOperationException($"{value} of {typeof(T)} doesn't travel: take {nameof(Flag)}, {nameof(Milli)} or {nameof(MilliV3)}");
        }
    }
}

/// <summary>Yes or no in an order.</summary>
readonly record struct Flag(int Value)
{
    public static implicit operator Flag(bool v) => new(v ? 1 : 0);
    public static implicit operator bool(Flag v) => v.Value == 1;
}

/// <summary>A real quantity in an order: the nearest thousandth.</summary>
readonly record struct Milli(int Value)
{
    public static implicit operator Milli(float v) => new(MathHelper.FloatToInt(v));
    public static implicit operator float(Milli v) => MathHelper.IntToFloat(v.Value);

    /// <summary>Cut toward zero, as things are put onto the map.</summary>
    internal static Milli Cut(float v) => new((int)(v * 1000));
}

/// <summary>A place in an order.</summary>
readonly record struct MilliV3(Milli X, Milli Y, Milli Z)
{
    public static implicit operator MilliV3(V3 v) => new(v.X, v.Y, v.Z);
    public static implicit operator V3(MilliV3 v) => new(v.X, v.Y, v.Z);

    internal static MilliV3 Cut(V3 v) => new(Milli.Cut(v.X), Milli.Cut(v.Y), Milli.Cut(v.Z));
}
