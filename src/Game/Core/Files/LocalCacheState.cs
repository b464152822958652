namespace LastCamp.Game.Core;

/// <summary>Whose settings <see cref="LocalCache"/> reads.</summary>
sealed class LocalCacheState
{
    public string? KeyHead = "";

    public readonly HashSet<string> DeviceKeys =
    [
        "PREFS_GRASS_ENABLED", "PREFS_MAIN_CAMERA_SHADOW", "PREFS_MSAA_ENABLED", "PREFS_BLOOM_ENABLED", "PREFS_POSTPROCESS_ENABLED",
        "Language", "setting_2301", "setting_2201", "OpenID", "LastLoginServerHost",
    ];
}
