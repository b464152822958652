namespace LastCamp.Game.Render;

/// <summary>Puts a manager on a camera's node and passes on to it.</summary>
public abstract class CullingSystem<T>(Camera camera) : ICullingSystem where T : CullingManager, new()
{
    protected T Manager { get; } = camera.Node.Add<T>();

    public IReadOnlyList<CullingRenderGroup> groups => Manager.StaticGroups;
    public IReadOnlyList<DynamicCullingObject> DynamicObjects => Manager.DynamicObjects;
    public EnumCullingSystemType CullingType { get; private set; }

    public void Init(EnumCullingSystemType type) => CullingType = type;
    public virtual void AddCullingObject(Node obj) => Manager.AddStaticObject(obj);
    public void RemoveCullingObject(Node obj) => Manager.RemoveStaticObject(obj);
    public void AddDynamicCullingObject(DynamicCullingObject obj) => Manager.AddDynamicCullingObject(obj);
    public void RemoveDynamicCullingObject(DynamicCullingObject obj) => Manager.RemoveDynamicCullingObject(obj);

    public void Destroy()
    {
        if (Manager != null)
            Manager.Destroy();
    }
}
