namespace LastCamp.Game.Render;

/// <summary>The wind of a map, for trees, cloth and grass.</summary>
public sealed class EnvironmentManager : Component
{
    /// <summary>What a usual evening has.</summary>
    const float UsualPower = 3, UsualBursts = 0.5f;

    public float baseWindPower = UsualPower, baseWindSpeed = 1, burstsPower = UsualBursts;

    V3 usual;

    protected override void OnActivate() => usual = Look.Wind;

    protected override void Tick()
    {
        Look.Wind = new V3(usual.X * baseWindPower / UsualPower, usual.Y * baseWindPower / UsualPower, burstsPower / UsualBursts);
        Look.WindSpeed = baseWindSpeed;
    }

    protected override void OnDeactivate() => (Look.Wind, Look.WindSpeed) = (usual, 1);
}
