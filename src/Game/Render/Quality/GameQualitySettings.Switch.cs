namespace LastCamp.Game.Render;

public sealed partial class GameQualitySettings
{
    /// <summary>One choice of the player. What the tier does not offer is off, whatever was stored.</summary>
    [AutoRegistLua]
    public sealed class Switch(Func<string> prefKey, Func<bool> support, Func<bool> usual, Action? onValueChanged = null)
    {
        public Switch(string prefKey, Func<bool> support, bool usual, Action? onValueChanged = null) : this(() => prefKey, support, () => usual, onValueChanged) { }

        public bool Support => support();

        /// <summary>What is stored.</summary>
        public bool Value
        {
            get => LocalCache.GetBool(prefKey(), usual());
            set
            {
                if (Value == value)
                    return;
                LocalCache.SetBool(prefKey(), value);
                onValueChanged?.Invoke();
            }
        }

        /// <summary>What holds.</summary>
        public bool RealValue => Support && Value;
    }

    Switch grassEnabled = null!, realtimeShadow = null!, msaaEnabled = null!, bloomEnabled = null!, postProcessEnabled = null!, cameraTargetUseOriginal = null!,
        radialBlur = null!, clothPhysics = null!;

    public static Switch GrassEnabled => Instance.grassEnabled;
    public static Switch RealtimeShadow => Instance.realtimeShadow;
    public static Switch MSAAEnabled => Instance.msaaEnabled;
    public static Switch BloomEnabled => Instance.bloomEnabled;
    public static Switch PostProcessEnabled => Instance.postProcessEnabled;
    public static Switch CameraTargetUseOriginal => Instance.cameraTargetUseOriginal;
    public static Switch RadialBlur => Instance.radialBlur;
    public static Switch ClothPhysics => Instance.clothPhysics;

    void MakeSwitches()
    {
        grassEnabled = new Switch(PrefKeys.PREFS_GRASS_ENABLED, () => Now.instancedGrass, true, ApplyGrassInstancing);
        realtimeShadow = new Switch(static () => $"{PrefKeys.PREFS_MAIN_CAMERA_SHADOW}_{Level}", static () => true, () => Now.realtimeShadow, ApplyCameraProperties);
        msaaEnabled = new Switch(PrefKeys.PREFS_MSAA_ENABLED, static () => Quality.OffersMsaa, false, ApplyCameraProperties);
        bloomEnabled = new Switch(PrefKeys.PREFS_BLOOM_ENABLED, () => Now is { postProcessing: true, bloom: true }, true, ApplyCameraProperties);
        postProcessEnabled = new Switch(PrefKeys.PREFS_POSTPROCESS_ENABLED, () => Now.postProcessing, true, ApplyCameraProperties);
        cameraTargetUseOriginal = new Switch(PrefKeys.PREFS_CAMERA_TARGET_ORIGINAL_ENABLED, () => Now.cameraTargetUseOriginalModel, true, ApplyPlayerProperties);
        radialBlur = new Switch(PrefKeys.PREFS_RADIAL_BLUR_ENABLED, () => Now is { postProcessing: true, radialBlur: true }, true, ApplyCameraProperties);
        clothPhysics = new Switch(PrefKeys.PREFS_CLOTH_PHYSICS_ENABLED, () => Now.clothPhysicsEnable, true, ApplyCloth);
    }
}
