namespace LastCamp.Game.Render;

/// <summary>How much of the world is drawn.</summary>
public static class GameQualitySettings
{
    /// <summary>From the sky one sees farther.</summary>
    public static bool Flying { set { } }
    public static bool CameraTargetUseOriginal => false;
    public static void SetLodBiasFactor(float factor) { }
}
