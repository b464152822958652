namespace LastCamp.Game.Render;

/// <summary>The tiers of quality, counted from 1, with the player's own switches. Applying one sets up camera, grass and effects.</summary>
[AutoRegistLua]
public sealed partial class GameQualitySettings : Record
{
    const string ResourcePath = "Quality/GameQualitySettings";
    const int Layers = 32;

    public QualityProperty[] m_QualityProperties = [];
    public bool m_UseCustomLayerCullingDistance;
    public bool[] m_CustomLayerCullingDistanceOverride = new bool[Layers];
    public float[] m_CustomLayerCullingdistance = new float[Layers];

    bool flying;
    float originalLODBias = -1, lodBiasFactor = 1;

    public static GameQualitySettings Instance
    {
        get
        {
            if (Peer.Current.Find<GameQualitySettings>() is { } known)
                return known;
            GameQualitySettings loaded = Resources.Load<GameQualitySettings>(ResourcePath) ?? new GameQualitySettings();
            loaded.MakeSwitches();
            Peer.Current.Set(loaded);
            return loaded;
        }
    }

    /// <summary>The tier that holds now.</summary>
    public static int Level => EngineQualityLevel;

    public static int EngineQualityLevel
    {
        get => Quality.Level + 1;
        set => Quality.Level = value - 1;
    }

    /// <summary>The tier shows baked light.</summary>
    public static bool EnableLightmap => Instance.Now.enableLightmap;

    /// <summary>The watched player is on the air ship and sees farther.</summary>
    public static bool Flying
    {
        get => Instance.flying;
        set
        {
            if (Instance.flying == value)
                return;
            Instance.flying = value;
            ApplyCameraLayerCullingDistance();
        }
    }

    public static bool UseCustomLayerCullingDistance
    {
        get => Instance.m_UseCustomLayerCullingDistance;
        set
        {
            if (Instance.m_UseCustomLayerCullingDistance == value)
                return;
            Instance.m_UseCustomLayerCullingDistance = value;
            ApplyCameraLayerCullingDistance();
        }
    }

    QualityProperty Now => GetQualityProperty(Level) ?? (fallback ??= new QualityProperty());

    QualityProperty? fallback;

    public QualityProperty? GetQualityProperty(int level) => (uint)(level - 1) < (uint)m_QualityProperties.Length ? m_QualityProperties[level - 1] : null;

    public static int TotalQualityLevelCount() => Instance.m_QualityProperties.Length;

    public static void SetQualityLevel(int level)
    {
        if (GameSettings.Instance.isServer)
            return;
        GameQualitySettings own = Instance;
        if (own.originalLODBias > 0)
            Quality.LodBias = own.originalLODBias;
        own.originalLODBias = -1;
        EngineQualityLevel = level;
        ApplyQualityProperty();
        ApplyLODBiasFactor();
        EventCenter.sendForNativeLua(SystemEvent.ON_QUALITY_LEVEL_CHANGED);
    }

    /// <summary>Shows the tier anew after a battle. Whoever left in the air hasn't landed, and the next map must not be seen from up there.</summary>
    public static void OnSwitchBattle()
    {
        Look.Fog = true;
        Flying = false;
        Instance.lodBiasFactor = 1;
        SetQualityLevel(Level);
    }

    public static void ApplyQualityProperty()
    {
        ApplyShaderLOD();
        ApplyGrassInstancing();
        ApplyTextureStreaming();
        ApplyCameraProperties();
        ApplyCameraLayerCullingDistance();
        ApplyPlayerProperties();
    }

    public static void ApplyShaderLOD() => Quality.ShaderLevel = Instance.Now.globalShaderLOD - 1;

    public static void ApplyTextureStreaming() => Quality.TextureBias = Instance.Now.streamingMipmapBias;

    public static void ApplyGrassInstancing()
    {
        QualityProperty now = Instance.Now;
        (Quality.Grass, Quality.GrassHiding, Quality.GrassBends) = (GrassEnabled.RealValue, now.grassOcclusionCulling, now.enableBender);
        foreach (InstancedPropSet props in Peer.Current.Get<InstancedPropSet.PropSets>().Running)
            (props.MaxDistance, props.DensityLevel) = (now.grassDistance, GrassEnabled.RealValue ? now.grassDensityLevel : 0);
    }

    public static void ApplyCameraProperties()
    {
        Quality.Hiding = Instance.Now.useOcclusionCulling;
        if (Camera.Main is { } camera)
        {
            camera.Shadows = RealtimeShadow.RealValue;
            camera.Msaa = MSAAEnabled.RealValue;
            camera.PostProcessing = PostProcessEnabled.RealValue;
            camera.Occlusion = Instance.Now.useOcclusionCulling;
            if (CameraEffectManager.GetVolumeComponent<ScreenMood>(camera.VolumeMask) is { } mood)
                mood.Bloom = BloomEnabled.RealValue ? null : 0;
        }
        RadialBlurFeature.globalActive = RadialBlur.RealValue;
    }

    public static void ApplyPlayerProperties()
    {
        ApplyCloth();
        EventCenter.sendForNativeLua(SystemEvent.ON_QUALITY_CAMERA_TARGET_ORIGINAL_CHANGED);
    }

    static void ApplyCloth() => SpringBoneManager.Instance.isStop = !ClothPhysics.RealValue;

    /// <summary>Scales how early finer detail is shown; survives a change of tier.</summary>
    public static void SetLodBiasFactor(float factor)
    {
        Instance.lodBiasFactor = factor;
        ApplyLODBiasFactor();
    }

    public static void ApplyLODBiasFactor()
    {
        GameQualitySettings own = Instance;
        if (own.originalLODBias < 0)
            own.originalLODBias = Quality.LodBias;
        Quality.LodBias = own.originalLODBias * own.lodBiasFactor;
    }

    public static void ApplyCameraLayerCullingDistance()
    {
        if (GameSettings.Instance.isServer || LayerDistances is not { } distances)
            return;
        distances.CopyFromArray(Flying ? GetAirShipLayerCullingDistances() : GetDefaultLayerCullingDistances());
    }

    public static float[] GetAirShipLayerCullingDistances() => Instance.Now.airshipLayerCullingDistance;

    public static float[] GetDefaultLayerCullingDistances()
    {
        GameQualitySettings own = Instance;
        if (!own.m_UseCustomLayerCullingDistance)
            return own.Now.defaultLayerCullingDistance;
        var mixed = new float[Layers];
        for (int i = 0; i < Layers; i++)
            mixed[i] = own.m_CustomLayerCullingDistanceOverride[i] ? own.m_CustomLayerCullingdistance[i] : own.Now.defaultLayerCullingDistance[i];
        return mixed;
    }

    public static void SetLayerCullingDistance(int layer, float distance)
    {
        if ((uint)layer >= Layers)
            return;
        Instance.m_CustomLayerCullingdistance[layer] = distance;
        if (Instance.m_CustomLayerCullingDistanceOverride[layer])
            ShowCustom(layer);
    }

    public static float GetLayerCullingDistance(int layer) => (uint)layer < Layers ? Instance.m_CustomLayerCullingdistance[layer] : 0;

    public static void SetLayerCullingDistanceOverride(int layer, bool overrideCull)
    {
        if ((uint)layer >= Layers || Instance.m_CustomLayerCullingDistanceOverride[layer] == overrideCull)
            return;
        Instance.m_CustomLayerCullingDistanceOverride[layer] = overrideCull;
        if (overrideCull)
            ShowCustom(layer);
    }

    public static bool GetLayerCullingDistanceOverride(int layer) => (uint)layer < Layers && Instance.m_CustomLayerCullingDistanceOverride[layer];

    static CameraLayerCullDistance? LayerDistances => CameraManager.Instance?.mainCameraTrans?.Get<CameraLayerCullDistance>();

    static void ShowCustom(int layer)
    {
        if (UseCustomLayerCullingDistance && !Flying)
            LayerDistances?.SetLayerCullingDistance(layer, Instance.m_CustomLayerCullingdistance[layer]);
    }
}
