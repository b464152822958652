namespace LastCamp.Engine;

/// <summary>Tells shaders of sun, sky, air and wind.</summary>
static class Daylight
{
    /// <summary>How much of the light is lost in a metre of air at the height of the sea.</summary>
    const float Haze = 0.0021f;

    /// <summary>Air thins by e every 55 metres of height.</summary>
    const float Thinning = 1 / 55f;

    /// <summary>The share of haze that even clear air keeps, or the far hills would stand like cut paper.</summary>
    const float ClearAir = 0.4f;

    /// <summary>Light from above and below where the sun does not reach.</summary>
    static readonly V4 SkyLight = new(0.36f, 0.50f, 0.74f, 1), GroundLight = new(0.34f, 0.27f, 0.19f, 1);

    internal static V3 ToSun => Peer.Current.Get<LightList>().Sun is { } sun && sun ? -sun.Node.Forward : SimMath.Normalize(new V3(-0.60f, 0.26f, 0.75f));

    internal static void Describe(ref FrameBlock frame)
    {
        LookValues look = Peer.Current.Get<LookValues>();
        Light? sun = Peer.Current.Get<LightList>().Sun;
        frame.Sun = new V4(ToSun, 0);
        frame.SunColor = sun ? sun.Color.Vector * sun.Strength : Light.Evening.Vector * Light.EveningStrength;
        frame.SkyLight = SkyLight with { W = look.Reflection };
        frame.GroundLight = GroundLight;
        frame.Fog = new V4(Haze, Thinning, 0, look.Fog ? 1 : ClearAir);
        frame.Wind = new V4(look.Wind, look.WindSpeed);
        frame.Clouds = new V4(look.Clouds, 0, 0);
    }
}
