namespace LastCamp.Game.Battle;

/// <summary>Takes away what designers put into a map to stand for players and weapons.</summary>
static class SceneMarkers
{
    public static void DestroyPlayers()
    {
        DestroyTagged(TagHelper.Player);
        DestroyTagged(TagHelper.Enemy);
    }

    public static void DestroyWeapons()
    {
        DestroyAll<Weapon_GunData>();
        DestroyAll<Weapon_MeleeData>();
    }

    /// <summary>Characters in play carry the tag too; they are not the map's.</summary>
    public static void Tagged(string tag, List<Node> into)
    {
        Node.WithTag(tag, into);
        into.RemoveAll(static n => n.KeepOnLoad || ObjManager.Instance.GetCharacterByBody(n) is not null);
    }

    static void DestroyTagged(string tag)
    {
        List<Node> found = ListPool<Node>.Get();
        Tagged(tag, found);
        foreach (Node node in found)
            node.DestroyNow();
        ListPool<Node>.Release(found);
    }

    static void DestroyAll<T>() where T : Component
    {
        List<T> found = [];
        Component.All(found, inactive: true);
        foreach (T part in found)
        {
            // Weapons in play keep their data on their own nodes.
            if (part && part is IItemData data && !data.hasItem())
                part.Node.DestroyNow();
        }
    }
}
