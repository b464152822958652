namespace LastCamp.Game.Render;

/// <summary>How far the camera sees each layer: stones vanish sooner than houses.</summary>
public sealed class CameraLayerCullDistance : Component
{
    /// <summary>One rule; 0 is to the end of sight.</summary>
    public sealed class LayerCullDistance
    {
        public int layer;
        public float distance;
    }

    const int Layers = 32;

    public List<LayerCullDistance> cullings = [];

    [Setting] float cullingFactor = 1;

    Camera? target;

    /// <summary>Scales all distances, within 0.01 and 2.</summary>
    public float CullingFactor
    {
        get => cullingFactor;
        set
        {
            if (cullingFactor == value)
                return;
            cullingFactor = Math.Clamp(value, 0.01f, 2);
            Apply();
        }
    }

    protected override void OnCreate()
    {
        target = Node.Get<Camera>();
        Apply();
    }

    public void Apply()
    {
        if (target == null)
            return;
        CopyToArray(target.LayerDistance);
        for (int i = 0; i < Layers; i++)
            target.LayerDistance[i] *= cullingFactor;
    }

    public void CopyToArray(float[] layerCullDistances)
    {
        Array.Clear(layerCullDistances);
        foreach (LayerCullDistance rule in cullings)
        {
            if ((uint)rule.layer < Layers)
                layerCullDistances[rule.layer] = rule.distance;
        }
    }

    public void CopyFromArray(float[] layerCullDistances)
    {
        if (layerCullDistances.Length != Layers)
        {
            DebugLog.LogError("The list of layers must have 32 entries");
            return;
        }
        cullings.Clear();
        for (int i = 0; i < Layers; i++)
        {
            if (layerCullDistances[i] != 0)
                cullings.Add(new LayerCullDistance { layer = i, distance = layerCullDistances[i] });
        }
        Apply();
    }

    public void SetLayerCullingDistance(int layer, float distance)
    {
        if ((uint)layer >= Layers)
            return;
        if (cullings.Find(r => r.layer == layer) is { } rule)
            rule.distance = distance;
        else
            cullings.Add(new LayerCullDistance { layer = layer, distance = distance });
        Apply();
    }
}
