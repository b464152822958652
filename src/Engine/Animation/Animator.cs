namespace LastCamp.Engine;

/// <summary>How much an animator does while nobody sees it.</summary>
public enum Culling
{
    Always,
    StopBones,
    StopAll,
}

/// <summary>
/// Shows movement in layers of states that fade into each other. It only shows: nothing of a battle depends on it.
/// A headless program keeps states and parameters, but no time passes in them and nothing is posed.
/// </summary>
public sealed class Animator : Component, IPosed
{
    readonly Dictionary<int, float> values = [];
    readonly Dictionary<int, float> speeds = [];
    readonly Dictionary<string, Clip?> slots = [];
    readonly Node?[] bones = new Node?[(int)HumanBone.RightToes + 1];
    LayerState[] layers = [];

    public AnimatorData? Data;

    /// <summary>Of all layers.</summary>
    public float Speed = 1;

    public Culling Culling;

    /// <summary>For each layer, after its posing; what is changed on bones here or in a late tick stays until the next pose.</summary>
    public event Action<int>? Posed;

    public int Layers => layers.Length;

    /// <summary>What the layers are doing, from the base upwards.</summary>
    public ReadOnlySpan<LayerState> States => layers;

    protected override void OnCreate() => Rebuild();
    public override void OnSettingsChanged() => Rebuild();
    protected override void OnActivate() => Peer.Current.Get<PosedList>().Add(this);
    protected override void OnDeactivate() => Peer.Current.Get<PosedList>().Remove(this);

    void Rebuild()
    {
        layers = Data ? Data.Layers.Select(static l => new LayerState(l)).ToArray() : [];
        values.Clear();
        foreach ((string name, float value) in Data ? Data.Parameters : [])
            values[Id(name)] = value;
    }

    /// <summary>One number for the name of a state or parameter.</summary>
    public static int Id(string name)
    {
        uint hash = 2166136261;
        foreach (char c in name)
            hash = (hash ^ c) * 16777619;
        return (int)hash;
    }

    public bool Has(int layer, int state) => (uint)layer < (uint)layers.Length && layers[layer].Has(state);

    /// <summary>Fades to a state over a share of its length, starting at a share of it. A state that the layer lacks changes nothing.</summary>
    public void Fade(int layer, int state, float part, float start)
    {
        if (Alive() && (uint)layer < (uint)layers.Length)
            layers[layer].Enter(state, part, start);
    }

    public bool IsIn(int layer, int state) => (uint)layer < (uint)layers.Length && layers[layer].IsIn(state);

    public void Set(int param, float value)
    {
        if (Alive())
            values[param] = value;
    }

    /// <summary>Nears the value softly; called every frame.</summary>
    public void Set(int param, float value, float damp, float dt)
    {
        if (!Alive())
            return;
        float speed = speeds.GetValueOrDefault(param);
        values[param] = SimMath.SmoothDamp(Get(param), value, ref speed, damp, dt);
        speeds[param] = speed;
    }

    public float Get(int param) => values.GetValueOrDefault(param);

    /// <summary>Puts a clip into a named place of the states; null takes it out again.</summary>
    public void SetClip(string slot, Clip? clip)
    {
        if (Alive())
            slots[slot] = clip;
    }

    /// <summary>The clip that gives a state its length and events.</summary>
    internal Clip? ClipOf(AnimatorState state) =>
        state.Slot != "" && slots.GetValueOrDefault(state.Slot) is { } put ? put
        : state.Clip ? state.Clip
        : state.Blend.Length > 0 ? state.Blend[0].Clip : null;

    /// <summary>The shown bone, or none; on a headless program the stance bone.</summary>
    public Node? Bone(HumanBone bone)
    {
        if (!Alive())
            return null;
        if (Peer.Current.Headless)
            return Node.GetInParents<Skeleton>()?.Logic(bone);
        ref Node? known = ref bones[(int)bone];
        if (!known)
            known = Node.Descendant(bone.ToString());
        return known;
    }

    void IPosed.Pose(float dt)
    {
        if (Peer.Current.Headless)
            return;
        for (int i = 0; i < layers.Length; i++)
        {
            float speed = layers[i].SpeedId == 0 ? 1 : Get(layers[i].SpeedId);
            layers[i].Advance(dt * Speed * speed, this);
            Posed?.Invoke(i);
        }
    }
}
