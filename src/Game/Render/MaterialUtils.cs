namespace LastCamp.Game.Render;

/// <summary>Makes single renderers transparent without touching the materials they share.</summary>
public static class MaterialUtils
{
    const string CopyMark = "__instanced";

    static readonly int SrcBlend = Shader.Id("_SrcBlend"), DstBlend = Shader.Id("_DstBlend"), Surface = Shader.Id("_Surface"),
        BaseColor = Shader.Id("_BaseColor"), OpaqueBlend = Shader.Id("_OpaqueBlend");

    /// <summary>The material itself when it is already a copy, else a new copy.</summary>
    public static (Material Material, bool Made) InstanceMaterial(Material material)
    {
        if (material.Name.EndsWith(CopyMark, StringComparison.Ordinal))
            return (material, false);
        Material copy = material.Copy();
        copy.Name = material.Name + CopyMark;
        return (copy, true);
    }

    public static void SetTransparent(Renderer renderer, bool transparent, float alpha, float srcBlend, float dstBlend)
    {
        Material?[]? updated = null;
        for (int i = 0; i < renderer.Shared.Length; i++)
        {
            if (renderer.Shared[i] is not { } shared)
                continue;
            (Material material, bool made) = InstanceMaterial(shared);
            SetTransparent(material, transparent, alpha, srcBlend, dstBlend);
            if (!made)
                continue;
            updated ??= [.. renderer.Shared];
            updated[i] = material;
        }
        renderer.Shared = updated ?? renderer.Shared;
    }

    public static void SetTransparent(Material material, bool transparent, float alpha, float srcBlend, float dstBlend)
    {
        V4 color = material.Get(BaseColor);
        bool wasOpaque = material.Queue <= 2999;
        if (transparent)
        {
            material.Set(SrcBlend, srcBlend);
            material.Set(DstBlend, dstBlend);
            if (wasOpaque)
                material.Queue += 1000;
        }
        else if (material.Get(Surface).X == 0)
        {
            material.Set(SrcBlend, 1);
            material.Set(DstBlend, 0);
            if (!wasOpaque)
                material.Queue -= 1000;
            material.Pass("ShadowCaster", true);
        }
        if (transparent)
            material.Pass("ShadowCaster", false);
        material.Set(OpaqueBlend, transparent ? 1 : 0);
        material.Set(BaseColor, new V4(color.X, color.Y, color.Z, transparent ? alpha : 1));
    }
}
