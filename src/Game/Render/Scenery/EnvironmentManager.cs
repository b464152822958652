namespace LastCamp.Game.Render;

/// <summary>The wind of a map, for trees, cloth and grass. With the first values it is that of a usual evening, in which leaves tremble.</summary>
public sealed class EnvironmentManager : Component
{
    const float UsualPower = 3, UsualBursts = 0.5f, UsualBurstsSpeed = 5, UsualBurstsScale = 10, UsualDistance = 30;

    /// <summary>Without any gusts the engine takes it for still air.</summary>
    const float FaintestGust = 0.001f;

    /// <summary>How far leaves go at a power of 1, in metres.</summary>
    const float TrembleReach = 0.3f;

    public float baseWindPower = UsualPower, baseWindSpeed = 1;

    /// <summary>Gusts: how strong they are, how fast they come, and how wide.</summary>
    public float burstsPower = UsualBursts, burstsSpeed = UsualBurstsSpeed, burstsScale = UsualBurstsScale;

    /// <summary>How far leaves and blades tremble, how often, and how differently from one metre to the next.</summary>
    public float microPower = 0.1f, microSpeed = 1, microFrequency = 3;

    /// <summary>Grass ends sooner below 30; above that, the quality tier decides.</summary>
    public float renderDistance = UsualDistance;

    /// <summary>Colours show how strongly each place is moved.</summary>
    public bool showWind;

    V3 usual;

    protected override void OnActivate() => usual = Look.Wind;

    protected override void Tick()
    {
        Look.Wind = new V3(usual.X * baseWindPower / UsualPower, usual.Y * baseWindPower / UsualPower, MathF.Max(burstsPower / UsualBursts, FaintestGust));
        Look.WindSpeed = baseWindSpeed;
        Look.Breeze = new Breeze
        {
            GustSpeed = burstsSpeed / UsualBurstsSpeed, GustWidth = burstsScale / UsualBurstsScale,
            Tremble = microPower * TrembleReach, TremblePace = microSpeed, TrembleDensity = microFrequency,
            GrassReach = Math.Clamp(renderDistance / UsualDistance, 0, 1), IsShown = showWind,
        };
    }

    protected override void OnDeactivate() => (Look.Wind, Look.WindSpeed, Look.Breeze) = (usual, 1, null);
}
