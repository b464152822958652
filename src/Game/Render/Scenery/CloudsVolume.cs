namespace LastCamp.Game.Render;

/// <summary>Hangs a map's clouds at a height of its own.</summary>
public sealed class CloudsVolume : Component
{
    /// <summary>The height of their middle, and how deep they are.</summary>
    public float cloudsPosition = 1000, cloudsThickness = 500;

    V2 usual;

    protected override void OnActivate()
    {
        usual = Look.Clouds;
        Look.Clouds = new V2(cloudsPosition - cloudsThickness / 2, cloudsPosition + cloudsThickness / 2);
    }

    protected override void OnDeactivate() => Look.Clouds = usual;
}
