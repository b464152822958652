namespace LastCamp.Game.Render;

/// <summary>Changes the look of single renderers without touching the materials they share: each gets copies of its own first.</summary>
public static class MaterialUtils
{
    const string INSTANCED_MATERIAL_SUFFIX = "__instanced";

    /// <summary>The material itself when it is already a copy, else a new copy.</summary>
    public static (Material Material, bool Made) InstanceMaterial(Material material)
    {
        if (IsCopy(material))
            return (material, false);
        Material copy = material.Copy();
        copy.Name = material.Name + INSTANCED_MATERIAL_SUFFIX;
        return (copy, true);
    }

    /// <summary>Runs an action on each of a renderer's own materials, which it gets first where it still shares them.</summary>
    public static void InstanceRenderMaterials<T>(Renderer? renderer, T value, Action<Material, T> onHandle)
    {
        if (renderer == null)
            return;
        Material?[]? updated = null;
        for (int i = 0; i < renderer.Shared.Length; i++)
        {
            if (renderer.Shared[i] is not { } shared || shared.Shader is not { } shader || IsIgnored(shader.Name))
                continue;
            (Material material, bool made) = InstanceMaterial(shared);
            onHandle(material, value);
            if (!made)
                continue;
            updated ??= [.. renderer.Shared];
            updated[i] = material;
        }
        renderer.Shared = updated ?? renderer.Shared;
    }

    public static void EnableKeyword(Renderer? renderer, string keyword) => InstanceRenderMaterials(renderer, keyword, static (m, k) => m.Keyword(k, true));
    public static void DisableKeyword(Renderer? renderer, string keyword) => InstanceRenderMaterials(renderer, keyword, static (m, k) => m.Keyword(k, false));
    public static void SetColor(Renderer? renderer, int nameID, Color value) => InstanceRenderMaterials(renderer, (nameID, value), static (m, v) => m.Set(v.nameID, v.value));
    public static void SetVector(Renderer? renderer, int nameID, V4 value) => InstanceRenderMaterials(renderer, (nameID, value), static (m, v) => m.Set(v.nameID, v.value));
    public static void SetFloat(Renderer? renderer, int nameID, float value) => InstanceRenderMaterials(renderer, (nameID, value), static (m, v) => m.Set(v.nameID, v.value));
    public static void SetInt(Renderer? renderer, int nameID, int value) => SetFloat(renderer, nameID, value);
    public static void SetTexture(Renderer? renderer, int nameID, Texture? value) => InstanceRenderMaterials(renderer, (nameID, value), static (m, v) => m.Set(v.nameID, v.value));

    public static void SetTransparent(Renderer? renderer, bool transparent, float value, float srcBlend, float dstBlend) =>
        InstanceRenderMaterials(renderer, (transparent, value, srcBlend, dstBlend), static (m, v) => SetTransparent(m, v.transparent, v.value, v.srcBlend, v.dstBlend));

    public static void SetTransparentValue(Renderer? renderer, float value) => InstanceRenderMaterials(renderer, value, SetTransparentValue);

    /// <summary>The material with a keyword on: itself, or a copy when that changes it.</summary>
    public static Material? EnableKeyword(Material? material, string keyword) => WithKeyword(material, keyword, true);
    public static Material? DisableKeyword(Material? material, string keyword) => WithKeyword(material, keyword, false);

    /// <summary>The same for a list of materials; true when one was replaced.</summary>
    public static bool EnableKeyword(Material?[] materials, string keyword) => WithKeyword(materials, keyword, true);
    public static bool DisableKeyword(Material?[] materials, string keyword) => WithKeyword(materials, keyword, false);

    public static void SetTransparent(Material material, bool transparent, float value, float srcBlend, float dstBlend)
    {
        if (!material.Has(ShaderPropertyName.SrcBlendID) || !material.Has(ShaderPropertyName.DstBlendID) || !material.Has(ShaderPropertyName.SurfaceTypeID)
            || !material.Has(ShaderPropertyName.BaseColorID) || !material.Has(OpaqueBlend))
            return;
        if (transparent)
        {
            material.Set(ShaderPropertyName.SrcBlendID, srcBlend);
            material.Set(ShaderPropertyName.DstBlendID, dstBlend);
            if (material.Queue <= 2999)
                material.Queue += 1000;
            SetTransparentValue(material, value);
            material.Pass("ShadowCaster", false);
            material.Set(OpaqueBlend, 1);
            return;
        }
        if (material.Get(ShaderPropertyName.SurfaceTypeID).X == 0)
        {
            material.Set(ShaderPropertyName.SrcBlendID, 1);
            material.Set(ShaderPropertyName.DstBlendID, 0);
            // Only what was raised is lowered again.
            if (material.Get(OpaqueBlend).X == 1)
                material.Queue -= 1000;
            material.Pass("ShadowCaster", true);
        }
        material.Set(OpaqueBlend, 0);
        SetTransparentValue(material, 1);
    }

    public static void SetTransparentValue(Material material, float value)
    {
        V4 color = material.Get(ShaderPropertyName.BaseColorID);
        material.Set(ShaderPropertyName.BaseColorID, new V4(color.X, color.Y, color.Z, value));
    }

    static readonly int OpaqueBlend = Shader.Id("_OpaqueBlend");

    static bool IsCopy(Material material) => material.Name.EndsWith(INSTANCED_MATERIAL_SUFFIX, StringComparison.Ordinal);

    // The outline and highlight passes own these.
    static bool IsIgnored(string shader) =>
        shader is "Project/Effect/OutlineMask" or "Project/Effect/OutlineFill" or "Project/Effect/HighlightMask" or "Project/Effect/Highlight";

    static Material? WithKeyword(Material? material, string keyword, bool on)
    {
        if (material is null || material.Keyword(keyword) == on || IsIgnored(material.Shader?.Name ?? ""))
            return material;
        Material copy = material.Copy();
        copy.Name = IsCopy(material) ? material.Name : material.Name + INSTANCED_MATERIAL_SUFFIX;
        copy.Keyword(keyword, on);
        return copy;
    }

    static bool WithKeyword(Material?[] materials, string keyword, bool on)
    {
        bool replaced = false;
        for (int i = 0; i < materials.Length; i++)
        {
            Material? changed = WithKeyword(materials[i], keyword, on);
            replaced |= !ReferenceEquals(changed, materials[i]);
            materials[i] = changed;
        }
        return replaced;
    }
}
