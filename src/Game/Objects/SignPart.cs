namespace LastCamp.Game.Objects;

/// <summary>
/// The marks that a player sets on the map for the team: the point, item or enemy under the middle of the screen. It only finds and
/// sends them; how they look and how long they stay is up to the scripts.
/// </summary>
[AutoRegistLua]
public sealed class SignPart
{
    const int OnGround = 350, InTheAir = 5000;
    const int Ground = 2, Thing = 3, Enemy = 4;

    readonly Hit[] hits = new Hit[GameHelper.MaxGunHitCount];
    readonly DynamicDelegate.Callback<bool> airState;
    Character? _char;
    ItemData? _itemdata;

    public SignPart() => airState = ChangeMaxRange;

    /// <summary>Metres; from the sky one sees farther.</summary>
    public int MaxRange { get; set; } = OnGround;

    /// <summary>What the last ray settled on.</summary>
    public Hit SignHit { get; private set; }

    public void Init(Character c)
    {
        _char = c;
        MaxRange = OnGround;
        EventCenter.eventDispatcher.removeListener(SystemEvent.ON_AIR_STATE, airState);
        EventCenter.eventDispatcher.addListener(SystemEvent.ON_AIR_STATE, airState);
    }

    public void Reset() => EventCenter.eventDispatcher.removeListener(SystemEvent.ON_AIR_STATE, airState);

    public void ChangeMaxRange(bool IsAir) => MaxRange = IsAir ? InTheAir : OnGround;

    /// <summary>Marks what the player looks at.</summary>
    public void FireSign(GameEnum.SignType signType)
    {
        switch (signType)
        {
            case GameEnum.SignType.Normal or GameEnum.SignType.Enemy:
                if (!DrawBoundRay(MaxRange))
                    Miss();
                else if (LayerHelper.CompareLayer(SignHit.Collider.Node, LayerHelper.GetSignLayerMask()))
                    Send(signType == GameEnum.SignType.Normal ? Ground : Enemy, -1, 0);
                break;
            case GameEnum.SignType.Item:
                if (!DrawItemRay(MaxRange))
                    Miss();
                else if (LayerHelper.CompareLayer(SignHit.Collider.Node, ELayer.Item) && _itemdata is { } item)
                    Send(Thing, item.ItemId, item.ItemPvpId);
                else if (LayerHelper.CompareLayer(SignHit.Collider.Node, LayerHelper.GetSignLayerMask()))
                    Send(Thing, -1, 0);
                break;
        }
    }

    /// <summary>Marks an item out of the list of those nearby.</summary>
    public void SignItemInNear(int ItemId, int ItemPvpId)
    {
        if (_char is not null && ObjManager.Instance.GetItemByPvpId(ItemPvpId) is { } item)
            _char.GetCmdPart().On_Sign(item.nodeTrans.Position, _char.charData.PvpId, Thing, ItemId, ItemPvpId);
    }

    /// <summary>The ground ahead, past people and items.</summary>
    public bool DrawBoundRay(float maxDic) => Cast(maxDic, static (_, at) => IsGround(at) ? true : null);

    /// <summary>The first item that nobody holds, or the ground.</summary>
    public bool DrawItemRay(float maxDic) => Cast(maxDic, static (part, at) => IsGround(at) ? true : part.IsFreeItem(at));

    /// <summary>Whoever or whatever is aimed at, past one player and one camp.</summary>
    public bool DrawRay(float maxDic, Player? IgonreTarget, int IgonreCamp) => Cast(maxDic, (part, at) =>
    {
        if (IsGround(at))
            return true;
        if (!LayerHelper.CompareLayer(at, ELayer.Player))
            return part.IsFreeItem(at);
        if (ObjManager.Instance.GetCharacterByBody(at) is not { } met)
            return false;
        if (met.charData.PvpId == IgonreTarget?.charData.PvpId || (IgonreCamp != -1 && met.charData.camp == IgonreCamp))
            return null;
        return met.charData.beGod || met.GetCurStateID() != GameEnum.CharState.Char_Dead;
    });

    /// <summary>Shows a mark that came back from the server.</summary>
    public void RecivieSign(V3 SignPos, int Pvpid, int SignType, int ItemId, int itemPvpid)
    {
        EventCenter.sendForLua(SystemEvent.ON_SIGN_TIPS, SignPos, Pvpid, SignType, ItemId, itemPvpid);
    }

    // The judge takes the first hit it says yes to, passes over those it has no opinion on, and ends the search with a no.
    bool Cast(float range, Func<SignPart, Node, bool?> judge)
    {
        _itemdata = null;
        if (CameraManager.Instance?.cam is not { } camera)
            return false;
        V2 size = Engine.App.ScreenSize;
        Ray ray = camera.RayAt(new V2((int)size.X / 2, (int)size.Y / 2));
        int count = PhysicsHelper.RaycastInto(ray, hits, range, LayerHelper.GetSignLayerMask());
        for (int i = 0; i < count; i++)
        {
            if (judge(this, hits[i].Collider.Node) is not { } answer)
                continue;
            if (answer)
                SignHit = hits[i];
            return answer;
        }
        return false;
    }

    bool? IsFreeItem(Node at)
    {
        if (!LayerHelper.CompareLayer(at, ELayer.Item))
            return null;
        Node root = at;
        while (root.Parent is { } parent && LayerHelper.CompareLayer(parent, ELayer.Item))
            root = parent;
        _itemdata = (root.Parent ?? root).Child("Data")?.Get<ItemData>();
        if (_itemdata is null)
            return false;
        return ObjManager.Instance.GetItemByPvpId(_itemdata.ItemPvpId) is { } item && !item.hasOwner() ? true : null;
    }

    static bool IsGround(Node at) =>
        LayerHelper.CompareLayer(at, LayerHelper.GetSignLayerMask()) && !LayerHelper.CompareLayer(at, ELayer.Player) && !LayerHelper.CompareLayer(at, ELayer.Item);

    void Send(int code, int itemId, int itemPvpId) =>
        _char?.GetCmdPart().On_Sign(SignHit.Point, _char.charData.PvpId, code, itemId, itemPvpId);

    static void Miss() => EventCenter.sendForLua(SystemEvent.ON_SIGN_TIPS, V3.Zero, 0, -1, 0, 0, 0);
}
