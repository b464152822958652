using System.Collections;

namespace LastCamp.Game.DevTools;

/// <summary>Shows how things are loaded, how bodies change their parts, and how pooled characters come and go.</summary>
public sealed class GameExample : SingletonT<GameExample>
{
    const string Thing = "Item/Box/Chest_1/Chest_1", Skeleton = "C1";

    GameAssetRequest? reqs;

    public void LoadResObj() => reqs = GameAssetManager.Instance?.LoadAsset<Template>(Thing, onloaded);

    public void onloaded(Asset?[] objects)
    {
        (objects[0] as Template)?.Copy();
        reqs?.Unload();
        reqs = null;
    }

    /// <summary>A body in the first fighter's clothes.</summary>
    public static AvatarSystem CreatAvatar()
    {
        AvatarSystem avatar = new Node("Example").Add<AvatarSystem>();
        avatar.Init(Skeleton, [.. Parts(1)], false, null, null, null);
        return avatar;
    }

    /// <summary>Two bodies change their clothes, a part at a time.</summary>
    public static IEnumerator Swap(AvatarSystem one, AvatarSystem other, float apart)
    {
        one.Node.Position -= new V3(apart, 0, 0);
        other.Node.Position += new V3(apart, 0, 0);
        yield return null;
        foreach ((string first, string second) in Parts(2).Zip(Parts(3)))
        {
            one.ChangePart(first);
            other.ChangePart(second);
            yield return new Wait(0.5f);
        }
    }

    /// <summary>Takes characters out of the pool and gives them back.</summary>
    public static IEnumerator testPool()
    {
        const float Look = 5;
        ObjManager objects = ObjManager.Instance;
        for (int round = 0; round < 2; round++)
        {
            Player one = objects.PlayerPool.get<Player>("char_A"), other = objects.PlayerPool.get<Player>("char_B");
            yield return new Wait(Look);
            objects.PlayerPool.recycle(one);
            yield return new Wait(Look);
            objects.PlayerPool.recycle(other);
            yield return new Wait(Look);
        }
    }

    /// <summary>What one of the fighters wears.</summary>
    static IEnumerable<string> Parts(int fighter) =>
        from kind in (string[])["basebody", "body", "eyes", "face", "hair", "headdress"]
        select AvatarSystem.getAvatarUrlNamePath(Skeleton, $"{kind}_{fighter}");
}
