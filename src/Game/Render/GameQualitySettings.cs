namespace LastCamp.Game.Render;

/// <summary>How much of the world is drawn.</summary>
public static class GameQualitySettings
{
    /// <summary>From the sky one sees farther.</summary>
    public static bool Flying { set { } }
    public static bool CameraTargetUseOriginal => false;

    /// <summary>The tier, from 1.</summary>
    public static int Level => 1;

    /// <summary>The tier shows baked light.</summary>
    public static bool EnableLightmap => true;

    /// <summary>Shows the tier anew after a battle.</summary>
    public static void OnSwitchBattle() { }

    public static void ApplyGrassInstancing() { }
    public static void SetLodBiasFactor(float factor) { }
}
