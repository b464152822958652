using System.Collections;

namespace LastCamp.Game.Animation;

public sealed partial class AvatarSystem
{
    IEnumerator LoadAvatarPart()
    {
        int wish = wishes;
        List<string> kinds = [.. models.Keys];
        foreach (string kind in kinds)
            requests[kind] = Order(models[kind]);
        foreach (string kind in kinds)
            yield return Load(kind, models[kind], requests[kind], active: !hiddenAtFirst.Contains(kind));
        if (mainObj?.Get<SkinnedRenderer>() is { } own)
            own.Destroy();
        IsDressing = wish != wishes;
        // Whoever is watched next may stand on the other side; then nothing must be joined in the middle of a fight.
        foreach (bool other in (ReadOnlySpan<bool>)[true, false])
        {
            ColorParts(enemy != other);
            CombineMeshs();
        }
        yield return resetAni();
        finished?.Invoke();
        inited = true;
    }

    GameAssetRequest Order(string name) => GameAssetManager.Instance!.LoadAsset<Template>(GetLoadPath(name));

    /// <summary>Waits for a part and puts it on in place of the one of its kind, which is worn until then. What can't be loaded is left out.</summary>
    IEnumerator Load(string kind, string name, GameAssetRequest request, bool active)
    {
        do
            yield return null;
        while (!request.IsLoadComplete());
        if (request.GetAsset(0) is not Template template)
        {
            DebugLog.LogError("There is no part", name);
            yield break;
        }
        TextFile? text = null;
        if (request.GetAssetBundleInfo(0) is { assetBundle: { } bundle } info)
        {
            AssetLoad loadText = bundle.LoadAsync(info.GetAssetPath(template.Name, typeof(TextFile)), typeof(TextFile));
            yield return loadText;
            text = loadText.Asset as TextFile;
        }
        if (text is null)
            DebugLog.LogError("Nothing tells the bones of", name);
        PartNode(kind)?.DestroyNow();
        DropCloths(kind);
        Node part = template.Copy();
        models[kind] = name;
        part.Name = name;
        Attach(kind, part, AvatarConfig.FromJson(text?.Text ?? "[]"));
        part.Active = active;
    }

    void Attach(string kind, Node part, AvatarConfig config)
    {
        KeepCloths(kind, part);
        part.SetParent(root);
        part.SetLocal(default, Q.Identity);
        part.Get<TeamColors>()?.Show(enemy);
        if (part.Get<LodGroup>() is not { } levels)
        {
            DebugLog.LogError("A part without levels of detail", part.Name);
            return;
        }
        for (int i = 0; i < levels.Levels.Length; i++)
            Bind(levels.Levels[i].Renderers, config.lods.Length > 0 ? config.lods[Math.Min(i, config.lods.Length - 1)] : null);
        LodLevel[] own = levels.Levels;
        levels.DestroyNow();
        Merge(own);
    }

    /// <summary>Ties renderers to the skeleton by the names of their bones. A bone that is missing leaves its place empty.</summary>
    void Bind(Renderer[] renderers, SkinnedMeshRendererInfo? info)
    {
        foreach (Renderer renderer in renderers)
        {
            if (!renderer)
                continue;
            renderer.Shadows = Shadows.On;
            if (renderer is not SkinnedRenderer skinned || info is null)
                continue;
            skinned.Bones = Array.ConvertAll(info.bones, name => GetBones().GetValueOrDefault(name));
            skinned.Root = info.rootBone is { } name ? GetBones().GetValueOrDefault(name) : null;
        }
    }

    /// <summary>Adds the levels of a part to those of the whole body; who has fewer shows its last one in the rest.</summary>
    void Merge(LodLevel[] part)
    {
        LodLevel[] all = single;
        if (part.Length == 0)
            return;
        var merged = new LodLevel[Math.Max(part.Length, all.Length)];
        for (int i = 0; i < merged.Length; i++)
        {
            merged[i] = new LodLevel
            {
                Height = MathF.Max(i < part.Length ? part[i].Height : 0, i < all.Length ? all[i].Height : 0),
                Renderers =
                [
                    .. part[Math.Min(i, part.Length - 1)].Renderers.Where(static r => r),
                    .. all[Math.Min(i, all.Length - 1)].Renderers.Where(static r => r),
                ],
            };
        }
        single = merged;
        if (IsCombined)
            Array.ForEach(part, static level => Array.ForEach(level.Renderers, static r => r.Node.Active = false));
        else
            lodGroup!.Levels = merged;
    }

    /// <summary>Lets the animator pose once, hands the renderers to the owner, and then spares poses that nobody sees.</summary>
    IEnumerator resetAni()
    {
        Animator? animator = mainObj?.Get<Animator>();
        if (animator)
            animator!.Culling = Culling.Always;
        TellOwner();
        yield return new Wait(0.01f);
        // Time goes on out of sight too: steps behind one's back must be heard.
        if (animator && owner is not Player { isUI_Show: true })
            animator!.Culling = Culling.StopBones;
    }

    Node? PartNode(string kind) => root && models.TryGetValue(kind, out string? name) ? root!.Child(name) : null;

    void Unload(string kind)
    {
        if (requests.Remove(kind, out GameAssetRequest? request))
            request.Unload();
    }
}
