using System.Runtime.InteropServices;

namespace LastCamp.Game.Objects;

public sealed partial class ViewObj
{
    const string Lit = "Project/Lit", LitNoLod = "Project/NoLOD/Lit", RimDissolve = "Project/RimDissolve";
    const string CopyMark = "__instanced";

    // Shared materials are never edited: the model wears copies, each tied to the material it stands for and kept for the next hit.
    Dictionary<Material, Material> replaceMaterials = [], reverseReplaceMaterials = [];
    readonly List<Material> changed = [];
    bool m_Dissolving, m_Riming, wearsCopies;

    public bool Dissolving
    {
        get => m_Dissolving;
        set
        {
            m_Dissolving = value;
            UpdateMaterials();
        }
    }

    /// <summary>The edges glow.</summary>
    public bool Riming
    {
        get => m_Riming;
        set
        {
            m_Riming = value;
            UpdateMaterials();
        }
    }

    /// <summary>Puts on the materials that the present looks ask for.</summary>
    public void UpdateMaterials()
    {
        if (GameSettings.IsServerPort || logicObj is not { initViewFin: true } obj)
            return;
        if (!m_Dissolving && !m_Riming)
        {
            if (obj.ShaderIsNoLOD)
                ChangeShaders([Lit, RimDissolve], LitNoLod);
            else
                ReverseShaders();
            return;
        }
        foreach (Material material in ChangeShaders([Lit, LitNoLod], RimDissolve))
        {
            material.Keyword("_DISSOLVE_ON", m_Dissolving);
            material.Keyword("_RIM_ON", m_Riming);
        }
    }

    /// <summary>Gives all materials with one of the old shaders the new one, and answers those that have it now; the answer holds until the next change.</summary>
    public ReadOnlySpan<Material> ChangeShaders(ReadOnlySpan<string> oldShaders, string newShader)
    {
        if (cachedRenderers.Length == 0 || GameAssetManager.Instance?.FindShader(newShader) is not { } shader)
            return [];
        if (!wearsCopies)
        {
            foreach ((Material source, Material copy) in replaceMaterials)
                copy.Become(source);
        }
        wearsCopies = true;
        changed.Clear();
        foreach (Renderer renderer in cachedRenderers)
        {
            if (renderer != null)
                Change(renderer, oldShaders, shader);
        }
        return CollectionsMarshal.AsSpan(changed);
    }

    /// <summary>Puts the authored materials back.</summary>
    public void ReverseShaders()
    {
        if (!wearsCopies)
            return;
        wearsCopies = false;
        foreach (Renderer renderer in cachedRenderers)
        {
            for (int i = 0; renderer != null && i < renderer.Shared.Length; i++)
            {
                if (renderer.Shared[i] is { } worn && reverseReplaceMaterials.TryGetValue(worn, out Material? source))
                    renderer.Wear(i, source);
            }
        }
    }

    /// <summary>The copies go with what wears them. Both models have their authored materials on.</summary>
    internal void TradeCopies(ViewObj other)
    {
        (replaceMaterials, other.replaceMaterials) = (other.replaceMaterials, replaceMaterials);
        (reverseReplaceMaterials, other.reverseReplaceMaterials) = (other.reverseReplaceMaterials, reverseReplaceMaterials);
    }

    /// <summary>1 is solid. What loads or is fitted later takes it on.</summary>
    public void SetTransparent(float alpha)
    {
        if (alpha == this.alpha)
            return;
        this.alpha = alpha;
        ApplyTransparency();
    }

    void ApplyTransparency()
    {
        const float SourceAlpha = 5, OneMinusSourceAlpha = 10;
        bool transparent = alpha < 1;
        foreach (Renderer renderer in cachedRenderers)
        {
            if (renderer != null)
                MaterialUtils.SetTransparent(renderer, transparent, alpha, SourceAlpha, OneMinusSourceAlpha);
        }
        if (!wearsCopies)
            return;
        // The materials that wait behind the copies must come back in the same state.
        foreach ((Material source, Material copy) in replaceMaterials.ToArray())
        {
            (Material instance, bool made) = MaterialUtils.InstanceMaterial(source);
            MaterialUtils.SetTransparent(instance, transparent, alpha, SourceAlpha, OneMinusSourceAlpha);
            if (!made)
                continue;
            replaceMaterials.Remove(source);
            replaceMaterials[instance] = copy;
            reverseReplaceMaterials[copy] = instance;
        }
    }

    public void setMatBlock(Overrides? block)
    {
        foreach (Renderer renderer in cachedRenderers)
        {
            if (renderer != null)
                renderer.Overrides = block is { IsEmpty: false } ? block : null;
        }
    }

    // Transparency leaves every renderer with materials of its own.
    void EndCopies()
    {
        ReverseShaders();
        foreach (Material copy in reverseReplaceMaterials.Keys)
            copy.Destroy();
        replaceMaterials.Clear();
        reverseReplaceMaterials.Clear();
        foreach (Renderer renderer in cachedRenderers)
        {
            if (renderer == null)
                continue;
            foreach (Material? material in renderer.Shared)
            {
                if (material != null && material.Name.EndsWith(CopyMark, StringComparison.Ordinal))
                    material.Destroy();
            }
        }
    }

    void Change(Renderer renderer, ReadOnlySpan<string> oldShaders, Shader shader)
    {
        for (int i = 0; i < renderer.Shared.Length; i++)
        {
            if (renderer.Shared[i] is not { Shader: { } present } material)
                continue;
            if (present.Name == shader.Name)
            {
                changed.Add(material);
                continue;
            }
            if (!oldShaders.Contains(present.Name))
                continue;
            Material copy = CopyOf(material);
            copy.Shader = shader;
            changed.Add(copy);
            renderer.Wear(i, copy);
        }
    }

    Material CopyOf(Material material)
    {
        if (reverseReplaceMaterials.ContainsKey(material))
            return material;
        if (replaceMaterials.TryGetValue(material, out Material? known))
            return known;
        Material copy = material.Copy();
        copy.Name = material.Name + CopyMark;
        replaceMaterials[material] = copy;
        reverseReplaceMaterials[copy] = material;
        return copy;
    }
}
