namespace LastCamp.Engine;

/// <summary>Random numbers that peers need not agree on. Tests and measurements may seed them.</summary>
public static class Chance
{
    /// <summary>A whole number from <paramref name="min"/> up to, but not, <paramref name="below"/>.</summary>
    public static int Int(int min, int below) =>
        below <= min ? min : min + (int)(Source.Next() % (uint)(below - min));

    /// <summary>A number from 0 up to, but not, 1.</summary>
    public static float Unit() => (Source.Next() >> 8) / 16777216f;

    public static float Range(float min, float max) => min + (max - min) * Unit();

    /// <summary>
    /// The same for what is only seen or heard. It has numbers of its own, since a program without a window asks for fewer of them.
    /// </summary>
    public static int ShownInt(int min, int below) =>
        below <= min ? min : min + (int)(Peer.Current.Get<ShownChance>().Source.Next() % (uint)(below - min));

    public static void Seed(int seed)
    {
        Source.Seed((uint)seed);
        Peer.Current.Get<ShownChance>().Source.Seed(~(uint)seed);
    }

    static ChanceSource Source => Peer.Current.Get<ChanceSource>();
}

sealed class ShownChance
{
    internal ChanceSource Source { get; } = new();
}

sealed class ChanceSource
{
    ulong state;

    public ChanceSource()
    {
#pragma warning disable RS0030 // The one place where chance comes from outside.
        Seed((uint)Environment.TickCount64 ^ (uint)Environment.ProcessId << 16);
#pragma warning restore RS0030
    }

    public void Seed(uint seed)
    {
        state = seed + 0x9E3779B97F4A7C15;
        Next();
        Next();
    }

    public uint Next()
    {
        ulong old = state;
        state = old * 6364136223846793005 + 1442695040888963407;
        uint mixed = (uint)((old >> 18 ^ old) >> 27);
        int turn = (int)(old >> 59);
        return mixed >> turn | mixed << (-turn & 31);
    }
}
