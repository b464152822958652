namespace LastCamp.Engine;

/// <summary>How the air and light of the running scene look. The usual values are those of a golden evening.</summary>
public static class Look
{
    /// <summary>Distance fades into the air's colour.</summary>
    public static bool Fog { get => Own.Fog; set => Own.Fog = value; }

    /// <summary>How strongly things mirror their surroundings.</summary>
    public static float Reflection { get => Own.Reflection; set => Own.Reflection = value; }

    /// <summary>The way that plants lean, with the strength of gusts in z.</summary>
    public static V3 Wind { get => Own.Wind; set => Own.Wind = value; }

    /// <summary>How fast gusts follow each other; 1 is usual.</summary>
    public static float WindSpeed { get => Own.WindSpeed; set => Own.WindSpeed = value; }

    /// <summary>The heights between which the clouds hang, in metres.</summary>
    public static V2 Clouds { get => Own.Clouds; set => Own.Clouds = value; }

    /// <summary>What else is special about this map's wind; usually nothing.</summary>
    public static Breeze? Breeze { get => Own.Breeze; set => Own.Breeze = value; }

    static LookValues Own => Peer.Current.Get<LookValues>();
}

sealed class LookValues
{
    internal bool Fog = true;
    internal float Reflection = 1;
    internal V3 Wind = new(0.10f, 0.03f, 1);
    internal float WindSpeed = 1;
    internal V2 Clouds = new(700, 1220);
    internal Breeze? Breeze;
}
