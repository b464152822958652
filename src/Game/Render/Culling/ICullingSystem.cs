namespace LastCamp.Game.Render;

/// <summary>A back end of <see cref="CameraCulling"/>: decides what is drawn of still things, and tells moving ones whether they are seen.</summary>
public interface ICullingSystem
{
    IReadOnlyList<CullingRenderGroup> groups { get; }
    IReadOnlyList<DynamicCullingObject> DynamicObjects { get; }

    /// <summary>The setting that it was made for.</summary>
    EnumCullingSystemType CullingType { get; }

    void Init(EnumCullingSystemType type);
    void AddCullingObject(Node obj);
    void RemoveCullingObject(Node obj);
    void AddDynamicCullingObject(DynamicCullingObject obj);
    void RemoveDynamicCullingObject(DynamicCullingObject obj);
    void Destroy();
}
