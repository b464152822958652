namespace LastCamp.Game.Render;

/// <summary>Keeps what is culled for a camera, and looks through it before each picture.</summary>
public abstract class CullingManager : Component
{
    /// <summary>Room for the start; it grows.</summary>
    const int StillRoom = 2048, MovingRoom = 32;

    protected List<CullingRenderGroup> Still { get; } = new(StillRoom);
    protected List<DynamicCullingObject> Moving { get; } = new(MovingRoom);
    protected Hiding View { get; } = new();
    protected Camera Eye { get; private set; } = null!;

    public IReadOnlyList<CullingRenderGroup> StaticGroups => Still;
    public IReadOnlyList<DynamicCullingObject> DynamicObjects => Moving;

    public void AddStaticObject(Node obj) => Still.Add(new CullingRenderGroup(obj));

    public void RemoveStaticObject(Node obj)
    {
        int at = Still.FindIndex(g => g.target == obj);
        if (at < 0)
            return;
        Still[at].Remove();
        Still.RemoveAt(at);
    }

    public void AddDynamicCullingObject(DynamicCullingObject obj)
    {
        if (!Moving.Contains(obj))
            Moving.Add(obj);
    }

    public void RemoveDynamicCullingObject(DynamicCullingObject obj) => Moving.Remove(obj);

    protected override void OnCreate()
    {
        Eye = Node.Get<Camera>()!;
        Camera.Begin += BeginCameraRendering;
    }

    protected override void OnDispose()
    {
        Camera.Begin -= BeginCameraRendering;
        Still.ForEach(static g => g.Remove());
    }

    protected abstract void Cull();

    void BeginCameraRendering(Camera camera)
    {
        if (camera == Eye)
            Cull();
    }
}
