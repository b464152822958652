namespace LastCamp.Game.DevTools;

/// <summary>F12 blurs the picture round the place under the pointer, for those who look for good values.</summary>
public sealed class TestRadialBlur : Component
{
    const int SampleDistance = 6;

    public float inDuration = 0.1f;
    public float keepDuration = 0.3f;
    public float outDuration = 0.4f;
    public float blurFactor = 1;
    public float lerpFactor = 1;

    protected override void Tick()
    {
        if (!Input.Pressed(Key.F12) || Camera.Main is not { } camera)
            return;
        Ray ray = camera.RayAt(Input.MousePosition);
        if (Physics.Ray(ray.Origin, ray.Direction, out Hit hit))
            CameraEffectManager.PlayRaidalBlur3Dpoint(camera, hit.Point, keepDuration, blurFactor, lerpFactor, SampleDistance, downSampleFactor: 1, inDuration, outDuration);
    }
}
