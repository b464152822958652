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
    /// <summary>Metres from the camera. Near bodies are always posed, as they may come into the picture at any moment; far ones less often.</summary>
    const float Near = 30, Far = 70;

    readonly Dictionary<int, float> values = [];
    readonly Dictionary<int, float> speeds = [];
    readonly Dictionary<string, Clip?> slots = [];
    readonly Node?[] bones = new Node?[(int)HumanBone.RightToes + 1];
    LayerState[] layers = [];
    BodyPoser? poser;
    LodGroup? shown;
    float waited;
    int posedIn = -1;

    public AnimatorData? Data;

    /// <summary>Of all layers.</summary>
    public float Speed = 1;

    public Culling Culling;

    /// <summary>The layers that feet stand on; 0 while the body is off the ground.</summary>
    public int Ground;

    /// <summary>The bones got a new pose in this frame. Only then may they be turned further, or turns would pile up.</summary>
    public bool IsFresh => posedIn == Time.FrameCount;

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
        KindId = Data && Data!.Kind != "" ? Id(Data.Kind) : 0;
        poser = null;
    }

    /// <summary>The parameter that chooses among a state's clips.</summary>
    internal int KindId { get; private set; }

    internal float SpeedOf(LayerState layer) => Speed * (layer.SpeedId == 0 ? 1 : Get(layer.SpeedId));

    /// <summary>One number for the name of a state or parameter.</summary>
    public static int Id(string name) => TextId.Of(name);

    public bool Has(int layer, int state) => (uint)layer < (uint)layers.Length && layers[layer].Has(state);

    /// <summary>Fades to a state over a share of its length, starting at a share of it. A state that the layer lacks changes nothing.</summary>
    public void Fade(int layer, int state, float part, float start)
    {
        if (Alive() && (uint)layer < (uint)layers.Length)
            layers[layer].Enter(state, part, start, this);
    }

    /// <summary>A body that appears anew shows at once what it does, not how it gets there from where it was last seen.</summary>
    public void Forget()
    {
        foreach (LayerState layer in layers)
            layer.Forget();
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

    /// <summary>The clip that gives a layer its length now; none while the layer does nothing.</summary>
    public Clip? ShownClip(int layer) => (uint)layer < (uint)layers.Length && layers[layer].Current is { } state ? ClipOf(state) : null;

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

    void IPosed.Pose(float dt) => PoseNow(dt);

    /// <summary>Lets time pass and takes the next pose; otherwise this happens once a frame.</summary>
    public void PoseNow(float dt)
    {
        if (Peer.Current.Headless)
            return;
        float distance = Camera.Main is { } eye ? SimMath.Distance(eye.Node.Position, Node.Position) : 0;
        bool seen = distance < Near || IsSeen();
        if (seen || Culling != Culling.StopAll)
        {
            foreach (LayerState layer in layers)
                layer.Advance(dt * SpeedOf(layer), this);
        }
        waited += dt;
        if (!Data || Data!.Bones.Length == 0)
            PosePlainly();
        else if (seen && (Time.FrameCount + Node.Id) % (distance < Near ? 1 : distance < Far ? 2 : 3) == 0)
            PoseBody();
    }

    /// <summary>A picture or a shadow has shown the body in the last frames, or nobody could tell.</summary>
    bool IsSeen()
    {
        if (Culling == Culling.Always)
            return true;
        if (!shown)
            shown = Node.GetBelow<LodGroup>();
        return !shown || shown!.LastSeen < 0 || Time.FrameCount - shown.LastSeen <= 2;
    }

    void PoseBody()
    {
        poser ??= BodyPoser.Of(Data!, Node);
        poser?.Pose(this, Peer.Current.Get<PoseSum>(), waited);
        (waited, posedIn) = (0, Time.FrameCount);
    }

    /// <summary>Without named bones the clips move their nodes one after the other.</summary>
    void PosePlainly()
    {
        foreach (LayerState layer in layers)
        {
            if (layer.Current is not { } state || ClipOf(state) is not { } clip || !clip)
                continue;
            foreach (ClipTrack track in clip.Tracks)
            {
                if ((track.Node == "" ? Node : Node.Child(track.Node)) is { } node)
                    track.Pose(node, layer.Time * clip.Length, layer.Fade);
            }
        }
    }
}
