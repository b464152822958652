/*
 * Exchanges the shared materials of a player's renderers for dissolving copies, and puts the
 * sources back once the amount has dropped to almost nothing. Show is the way in: it fills the
 * player's override block, has Swap exchange the materials of each renderer and notes which
 * renderers still dissolve. Renderers with the same source share one copy, so the copies live
 * until no renderer dissolves any more, and Forget then destroys them together.
 */
namespace LastCamp.Game.Actions.Framework;

/// <summary>
/// Lets parts of one player's body dissolve and come back. Kept for the player, not for a command, so that one event can undo what
/// another has done.
/// </summary>
sealed class BodyDissolve(Player player)
{
    const string ShaderName = "Project/RimDissolve";
    const float Nothing = 0.001f;

    /// <summary>
    /// Source to copy; the map below holds the same pairs the other way round. CopyOf fills both
    /// and Forget empties both, so they must change together.
    /// </summary>
    readonly Dictionary<Material, Material> copies = [];
    readonly Dictionary<Material, Material> sources = [];
    readonly HashSet<SkinnedRenderer> dissolving = [];

    internal void Show(List<SkinnedRenderer> renderers, Color edge, float width, float amount)
    {
        Overrides values = player.getMatBlock();
        values.Clear();
        values.Set(Shader.Id("_DissolveColor"), edge);
        values.Set(Shader.Id("_DissolveEdge"), width);
        values.Set(Shader.Id("_DissolveAmount"), amount);
        foreach (SkinnedRenderer renderer in renderers)
        {
            renderer.Shared = Swap(renderer.Shared, amount > Nothing);
            renderer.Overrides = values;
            if (amount > Nothing)
                dissolving.Add(renderer);
            else
                dissolving.Remove(renderer);
        }
        // Only after the loop, when the renderers have their source materials back; destroying the
        // copies earlier would leave renderers with destroyed materials.
        if (dissolving.Count == 0)
            Forget();
    }

    Material?[] Swap(Material?[] shared, bool dissolves)
    {
        // Stays null until something has to change, so an array without a change goes back as it
        // came and the one handed in is not written to.
        Material?[]? swapped = null;
        for (int i = 0; i < shared.Length; i++)
        {
            // On the way back a material that is no copy has no entry in sources, gives null and
            // stays as it is.
            if (shared[i] is not { } material || (dissolves ? CopyOf(material) : sources.GetValueOrDefault(material)) is not { } other || other == material)
                continue;
            swapped ??= [.. shared];
            swapped[i] = other;
        }
        return swapped ?? shared;
    }

    /// <summary>One dissolving copy for each material, whoever wears it.</summary>
    Material CopyOf(Material source)
    {
        // A copy met again on a later frame is its own result; without this test each frame would
        // copy the copy.
        if (sources.ContainsKey(source) || source.Name.EndsWith("__instanced", StringComparison.Ordinal))
            return source;
        if (copies.TryGetValue(source, out Material? copy))
            return copy;
        copy = source.Copy();
        copy.Shader = GameAssetManager.Instance?.FindShader(ShaderName) ?? copy.Shader;
        copy.Keyword("_DISSOLVE_ON", true);
        copies[source] = copy;
        sources[copy] = source;
        return copy;
    }

    void Forget()
    {
        foreach (Material copy in copies.Values)
            copy.Destroy();
        copies.Clear();
        sources.Clear();
    }
}
