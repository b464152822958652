using System.Collections;

namespace LastCamp.Game.Animation;

// Every change waits until the one before it is done. On a program that shows nothing, none begins.
public sealed partial class AvatarSystem
{
    /// <summary>The watched player and those in menus show the detailed models.</summary>
    public bool UseOriginal
    {
        get => original;
        set
        {
            if (original == value)
                return;
            original = value;
            OnOriginalChanged();
        }
    }

    public void OnOriginalChanged()
    {
        if (HasParts)
            StartRoutine(ProcessOriginal());
    }

    /// <summary>Puts on a part in place of the one of its kind.</summary>
    public void ChangePart(string partPath) => Begin(() => ChangePartRoutine(partPath, false));

    public void ShowHidePart(string partPath) => Begin(() => Show([getPartStr(partPath)], true));
    public void HidePart(string partPath) => Begin(() => Show([getPartStr(partPath)], false));
    public void ShowHidePartById(int avatarId) => Begin(() => Show([KindOf(avatarId)], true));
    public void HidePartById(int avatarId) => Begin(() => Show([KindOf(avatarId)], false));
    public void ShowAllHidePart(List<int> avatarList) => Begin(() => Show([.. avatarList.Select(KindOf)], true));
    public void HideAllPart(List<int> avatarList) => Begin(() => Show([.. avatarList.Select(KindOf)], false));

    /// <summary>Takes a part off. Its name stays known, so that it can be put on again.</summary>
    public void RemovePart(string partPath) => Begin(() => RemovePartRoutine(getPartStr(partPath)));

    /// <summary>Runs something once nothing else is being changed.</summary>
    public void DoAction(Action action) => Begin(() => DoActionRoutine(action));

    public void HideAvatarRoot() => ShowRoot(false);
    public void ShowAvatarRoot() => ShowRoot(true);

    /// <summary>The shown renderers of one part; none when it is hidden or there is no such part.</summary>
    public SkinnedRenderer[]? GetRendererByAvatarPartId(int avatarId)
    {
        if (GetGameObjByAvatarPartId(avatarId) is not { } part)
            return null;
        if (IsCombined)
            ShowSingle(true);
        List<SkinnedRenderer> found = ListPool<SkinnedRenderer>.Get();
        part.AllBelow(found, inactive: false);
        SkinnedRenderer[] all = [.. found];
        ListPool<SkinnedRenderer>.Release(found);
        return all;
    }

    public Node? GetGameObjByAvatarPartId(int avatarId) => PartNode(KindOf(avatarId));

    /// <summary>Shows the body in the colours of an opponent, or in its own.</summary>
    public void ShowTeam(bool isEnemy)
    {
        if (enemy == isEnemy)
            return;
        enemy = isEnemy;
        ColorParts(enemy);
        if (IsCombined)
            CombineMeshs();
    }

    void ColorParts(bool asEnemy)
    {
        foreach (string kind in models.Keys)
            PartNode(kind)?.Get<TeamColors>()?.Show(asEnemy);
    }

    void Begin(Func<IEnumerator> change)
    {
        if (HasParts && mainObj)
            StartRoutine(change());
    }

    void ShowRoot(bool visible)
    {
        rootVisible = visible;
        if (root)
            root!.Active = visible && !IsDressing;
    }

    IEnumerator Idle()
    {
        while (!inited)
            yield return null;
    }

    void ChangeOutfit(IReadOnlyList<string> modelpaths)
    {
        wishes++;
        FetchOutfit(modelpaths);
        if (hiddenParts is not { Count: > 0 } && Shows(modelpaths, original))
        {
            finished?.Invoke();
            return;
        }
        // The caller may use its list for the next body meanwhile.
        StartRoutine(LoadChangeAvatarPart([.. modelpaths], wishes));
    }

    IEnumerator LoadChangeAvatarPart(string[] modelpaths, int wish)
    {
        IsDressing |= Array.Exists(modelpaths, path => models.GetValueOrDefault(getPartStr(path)) is not { } worn || Plain(worn) != path);
        foreach (string path in modelpaths)
        {
            yield return Idle();
            if (wish != wishes)
                yield break;
            yield return ChangePartRoutine(path, false);
        }
        if (hiddenParts is not null)
            yield return Show([.. hiddenParts.Select(KindOf)], false);
        yield return Idle();
        if (wish != wishes)
            yield break;
        if (IsDressing)
        {
            // The owner finds the levels of detail only on a body that is shown.
            IsDressing = false;
            CombineMeshs();
            yield return resetAni();
        }
        finished?.Invoke();
    }

    IEnumerator ChangePartRoutine(string partPath, bool keepActiveStatus)
    {
        yield return Idle();
        string kind = getPartStr(partPath), wanted = original ? partPath + ORIGINAL_SUFFIX : partPath;
        // A part that was taken off has no model any more, whatever name is noted.
        if (models.TryGetValue(kind, out string? worn) && worn == wanted && requests.ContainsKey(kind))
        {
            if (!keepActiveStatus)
                yield return Show([kind], true);
            yield break;
        }
        inited = false;
        requests.Remove(kind, out GameAssetRequest? old);
        yield return Load(kind, wanted, requests[kind] = Order(wanted), active: !keepActiveStatus || PartNode(kind)?.Active != false);
        old?.Unload();
        if (lodGroup is { Enabled: false })
            Log.Write(Level.Error, "Avatar LOD Group is disabled", this);
        CombineMeshs();
        yield return resetAni();
        inited = true;
    }

    IEnumerator Show(string[] kinds, bool shown)
    {
        yield return Idle();
        foreach (string kind in kinds)
        {
            if (PartNode(kind) is { } part)
                part.Active = shown;
        }
        CombineMeshs();
    }

    IEnumerator RemovePartRoutine(string kind)
    {
        yield return Idle();
        inited = false;
        if (PartNode(kind) is { } part)
            part.DestroyNow();
        Unload(kind);
        CombineMeshs();
        yield return resetAni();
        inited = true;
    }

    IEnumerator DoActionRoutine(Action action)
    {
        yield return Idle();
        action();
    }

    static string Plain(string name) => name.EndsWith(ORIGINAL_SUFFIX, StringComparison.Ordinal) ? name[..^ORIGINAL_SUFFIX.Length] : name;

    IEnumerator ProcessOriginal()
    {
        bool wanted = original;
        while (!inited && original == wanted)
            yield return null;
        List<string> names = ListPool<string>.Get();
        foreach (string name in models.Values)
            names.Add(Plain(name));
        for (int i = 0, wish = wishes; i < names.Count && original == wanted && wish == wishes; i++)
            yield return ChangePartRoutine(names[i], true);
        ListPool<string>.Release(names);
    }
}
