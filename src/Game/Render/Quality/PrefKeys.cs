namespace LastCamp.Game.Render;

/// <summary>Under which names the player's graphics choices are stored.</summary>
[AutoRegistLua]
public static class PrefKeys
{
    public const string PREFS_MAIN_CAMERA_SHADOW = nameof(PREFS_MAIN_CAMERA_SHADOW); // one for each tier
    public const string PREFS_GRASS_ENABLED = nameof(PREFS_GRASS_ENABLED);
    public const string PREFS_BLOOM_ENABLED = nameof(PREFS_BLOOM_ENABLED);
    public const string PREFS_RADIAL_BLUR_ENABLED = nameof(PREFS_RADIAL_BLUR_ENABLED);
    public const string PREFS_MSAA_ENABLED = nameof(PREFS_MSAA_ENABLED);
    public const string PREFS_POSTPROCESS_ENABLED = nameof(PREFS_POSTPROCESS_ENABLED);
    public const string PREFS_CAMERA_TARGET_ORIGINAL_ENABLED = nameof(PREFS_CAMERA_TARGET_ORIGINAL_ENABLED);
    public const string PREFS_CLOTH_PHYSICS_ENABLED = nameof(PREFS_CLOTH_PHYSICS_ENABLED);
    public const string PREFS_GPU_OCCLUSION_CULLING = nameof(PREFS_GPU_OCCLUSION_CULLING);
}
