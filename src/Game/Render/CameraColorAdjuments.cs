namespace LastCamp.Game.Render;

/// <summary>The colours of a view: normal, poisoned outside the safe zone, grey in death.</summary>
public sealed class CameraColorAdjuments
{
    public GameEnum.CameraColorAdjustmentsType type;
    public float duration = 1;

    public void ApplyToCamera(Camera camera, bool gradual) => ApplyCameraColorAdjustmentsType(camera, type, gradual, duration);

    public static void ApplyCameraColorAdjustmentsType(Camera camera, GameEnum.CameraColorAdjustmentsType type, bool gradual, float duration) { }
}
