namespace LastCamp.Game.Animation;

// Somebody may get a body that wears another outfit. When his own hangs on one that rests in the pool, the two trade, and nothing is built anew.
public sealed partial class AvatarSystem
{
    SkinnedRenderer[] skins = [];

    /// <summary>Cloth hangs on the skeleton and would stay behind.</summary>
    bool CanTrade => inited && !IsDressing && cloths.Count == 0 && skins.Length > 0 && owner is { viewNode: not null };

    void FetchOutfit(IReadOnlyList<string> modelpaths)
    {
        if (!CanTrade || Shows(modelpaths, original))
            return;
        foreach (IPoolObj resting in ObjManager.Instance.PlayerPool.Resting(owner!.poolname))
        {
            if (resting is not Player { avatar: { CanTrade: true } other } || other.skeletonName != skeletonName || !other.Shows(modelpaths, original))
                continue;
            Trade(other);
            return;
        }
    }

    bool Shows(IReadOnlyList<string> modelpaths, bool detailed)
    {
        int shown = 0;
        foreach ((string kind, string worn) in models)
        {
            for (int i = 0; i < modelpaths.Count; i++)
            {
                string path = modelpaths[i];
                if (worn.StartsWith(path, StringComparison.Ordinal) && worn.AsSpan(path.Length).SequenceEqual(detailed ? ORIGINAL_SUFFIX : "") && PartNode(kind) is { Active: true })
                    shown++;
            }
        }
        return inited && !IsDressing && shown == modelpaths.Count;
    }

    void Trade(AvatarSystem other)
    {
        (bool shown, bool otherShown) = (TakeOff(), other.TakeOff());
        owner!.viewNode!.TradeCopies(other.owner!.viewNode!);
        (root, other.root) = (other.root, root);
        (lodGroup, other.lodGroup) = (other.lodGroup, lodGroup);
        (skins, other.skins) = (other.skins, skins);
        (single, other.single) = (other.single, single);
        (combined, other.combined) = (other.combined, combined);
        (models, other.models) = (other.models, models);
        (requests, other.requests) = (other.requests, requests);
        (enemy, other.enemy) = (other.enemy, enemy);
        PutOn(shown);
        other.PutOn(otherShown);
    }

    /// <summary>Leaves the outfit as it was authored; tells whether it was drawn.</summary>
    bool TakeOff()
    {
        owner!.SetTransparent(1);
        owner.viewNode!.ReverseShaders();
        return skins[0].Enabled;
    }

    void PutOn(bool shown)
    {
        root!.SetParent(mainObj, keepWorld: false);
        ShowRoot(rootVisible);
        List<SkinnedRenderer> all = ListPool<SkinnedRenderer>.Get();
        root.AllBelow(all, inactive: true);
        foreach (SkinnedRenderer skin in all)
        {
            for (int i = 0; i < skin.Bones.Length; i++)
                skin.Bones[i] = OwnBone(skin.Bones[i]);
            skin.Root = OwnBone(skin.Root);
            skin.Overrides = null;
            skin.Enabled = shown;
        }
        ListPool<SkinnedRenderer>.Release(all);
        owner!.SetRenderers(skins);
        owner.UpdateObjEffectRenderers();
    }

    Node? OwnBone(Node? foreign) => foreign is null ? null : GetBones().GetValueOrDefault(foreign.Name);
}
