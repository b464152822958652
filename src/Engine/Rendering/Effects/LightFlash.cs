namespace LastCamp.Engine;

/// <summary>Lets the light of its node die away each time it is switched on: a shot, a blast.</summary>
public sealed class LightFlash : Component
{
    public float Strength = 6;
    public float Seconds = 0.08f;

    Light? light;
    float left;

    protected override void OnActivate() => left = 1;

    protected internal override void LateTick()
    {
        light ??= Get<Light>();
        if (light is not null)
            light.Strength = Strength * left * left;
        left = MathF.Max(0, left - Time.Delta / Seconds);
    }
}
