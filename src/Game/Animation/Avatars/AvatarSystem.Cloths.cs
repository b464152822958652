using System.Collections;

namespace LastCamp.Game.Animation;

public sealed partial class AvatarSystem
{
    /// <summary>Swinging cloth by the kind of its part; that of the skeleton stands under the skeleton's name.</summary>
    readonly Dictionary<string, Cloth[]> cloths = [];

    bool isHideClothBones = true;

    /// <summary>The cloth of all parts.</summary>
    public Cloth[] GetCloths() => cloths.Count == 0 ? [] : [.. cloths.Where(c => c.Key != skeletonName).SelectMany(static c => c.Value)];

    public Cloth[] GetAllClothBones() => GetCloths();

    /// <summary>Lets the cloth swing, for the watched player and in menus.</summary>
    public void ShowClothBones() => SwitchCloths(true);

    public void HideClothBones() => SwitchCloths(false);

    void SwitchCloths(bool on)
    {
        if (isHideClothBones == !on || !HasParts)
            return;
        isHideClothBones = !on;
        StartRoutine(Switch(on));
    }

    IEnumerator Switch(bool on)
    {
        yield return Idle();
        foreach (Cloth[] some in cloths.Values)
        {
            foreach (Cloth cloth in some)
            {
                if (!cloth)
                    continue;
                cloth.Enabled = on;
                cloth.Node.Active = on;
            }
        }
    }

    /// <summary>Notes the cloth of a part and moves it onto the skeleton, which it outlives hiding on.</summary>
    void KeepCloths(string kind, Node part)
    {
        List<Cloth> found = ListPool<Cloth>.Get();
        part.AllBelow(found, inactive: true);
        if (found.Count > 0)
            cloths[kind] = [.. found];
        ListPool<Cloth>.Release(found);
        if (kind == skeletonName)
            return;
        foreach (Cloth cloth in cloths.GetValueOrDefault(kind) ?? [])
            cloth.Node.SetParent(mainObj, keepWorld: false);
    }

    void DropCloths(string kind)
    {
        if (!cloths.Remove(kind, out Cloth[]? old))
            return;
        foreach (Cloth cloth in old)
        {
            if (cloth)
                cloth.Node.DestroyNow();
        }
    }
}
