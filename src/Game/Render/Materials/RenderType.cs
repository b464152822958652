namespace LastCamp.Game.Render;

/// <summary>Kinds of renderers that an effect of an object works on.</summary>
[Flags]
public enum RenderType
{
    SkinnedMeshRender = 1,
    MeshRender = 2,
    ParticleSystemRenderer = 4,
}
