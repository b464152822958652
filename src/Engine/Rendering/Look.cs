namespace LastCamp.Engine;

/// <summary>How the air and light of the running scene look.</summary>
public static class Look
{
    /// <summary>Distance fades into the fog, evenly.</summary>
    public static bool Fog { get => Own.Fog; set => Own.Fog = value; }

    /// <summary>How strongly things mirror their surroundings.</summary>
    public static float Reflection { get => Own.Reflection; set => Own.Reflection = value; }

    static LookValues Own => Peer.Current.Get<LookValues>();
}

sealed class LookValues
{
    internal bool Fog;
    internal float Reflection = 1;
}
