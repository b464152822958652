namespace LastCamp.Game.Render;

/// <summary>Culls by the edges of the picture. Of the kind <see cref="EnumCullingSystemType.None"/> it leaves still things alone.</summary>
public sealed class BiltinCulling(Camera camera) : CullingSystem<CullingGroupManager>(camera)
{
    public override void AddCullingObject(Node obj)
    {
        if (CullingType != EnumCullingSystemType.None)
            base.AddCullingObject(obj);
    }
}
