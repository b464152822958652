namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    readonly List<int> camps = [];

    /// <summary>The character filed under a battle id, unless it is on its way to the pool.</summary>
    public Player? GetCharacterByPvpId(int PvpId) => InUse(PlayerDic, PvpId);

    public Weapon? GetWeaponByPvpId(int PvpId) => InUse(WeaponDic, PvpId);
    public Item? GetItemByPvpId(int PvpId) => PvpId == 0 ? null : InUse(ItemDic, PvpId);
    public BattleBuilding? GetBuildingByPvpId(int PvpId) => InUse(BattleBuildingDic, PvpId);

    /// <summary>The player whose body a ray or a trigger has met.</summary>
    public Player? GetCharacterByBody(Node? body)
    {
        if (body?.GetInParents<CharacterController>() is not { } capsule)
            return null;
        foreach (Player player in GetCharOnList())
        {
            if (!player.isRecycleState && player.nodeTrans == capsule.Node)
                return player;
        }
        return null;
    }

    /// <summary>Whoever stands behind the shield that was met.</summary>
    public Player? GetCharacterByShield(Node? body)
    {
        if (body?.Parent?.Parent?.GetBelow<ShieldData>() is not { } data)
            return null;
        DebugLog.Log("The shield has found its owner");
        return data.GetShield()?.ownerPlayer;
    }

    /// <summary>Starts an action on every player.</summary>
    public void AllPlayerToAction(string actlabel)
    {
        foreach (Player player in GetCharOnList())
            player.ActAnyway(actlabel);
    }

    /// <summary>Dead, gone or knocked down.</summary>
    public bool checkDead(Player? player) =>
        player is null || player.IsDeadState() || player.charData.serverDead != GameEnum.CharDeadState.Live;

    public bool checkDeadByPvpId(int PvpId) => checkDead(GetCharacterByPvpId(PvpId));

    /// <summary>How many camps still have somebody on their feet.</summary>
    public int GetAliveCampCount()
    {
        FindAliveCamps();
        return camps.Count;
    }

    public HashSet<int> GetAliveCamps()
    {
        FindAliveCamps();
        return [.. camps];
    }

    /// <summary>Somebody else of the same camp is on his feet.</summary>
    public bool HasAliveTeammate(CharData data)
    {
        foreach (Player player in GetCharOnList())
        {
            if (!checkDead(player) && player.charData.camp == data.camp && player.charData.PvpId != data.PvpId)
                return true;
        }
        return false;
    }

    /// <summary>How far the nearest living rival of a camp is.</summary>
    public float MetresToRival(V3 from, int camp)
    {
        float least = float.MaxValue;
        foreach (Player player in GetCharOnList())
        {
            if (player.charData.camp != camp && !checkDead(player))
                least = MathF.Min(least, SimMath.LengthSquared(player.trans.Position - from));
        }
        return MathF.Sqrt(least);
    }

    /// <summary>Somebody else of the camp is still in the battle, alive or not.</summary>
    public bool HasAliveTeammate(int pvpId, int camp)
    {
        if (BattleData.Instance.GetCamp(camp) is not { } side)
            return false;
        foreach (PlayerBattleInfo player in side.players.Values)
        {
            if (player.PvpId != pvpId && player.Status == PlayerBattleStatus.Entered)
                return true;
        }
        return false;
    }

    /// <summary>Who leads the team of this player; none while the leader is out of the battle.</summary>
    public Player? GetCaptain(int pvpId)
    {
        if (BattleData.Instance.GetPlayerByPvpId(pvpId) is not { } info || BattleData.Instance.GetCamp(info.Camp) is not { } camp)
            return null;
        foreach (PlayerBattleInfo member in camp.players.Values)
        {
            if (member.IsLeader)
                return GetCharacterByPvpId(member.PvpId);
        }
        return null;
    }

    void FindAliveCamps()
    {
        camps.Clear();
        foreach (Player player in GetCharOnList())
        {
            if (!checkDead(player) && !camps.Contains(player.charData.camp))
                camps.Add(player.charData.camp);
        }
    }

    static T? InUse<T>(OrderedDictionary<int, T> filed, int id) where T : PoolObj =>
        filed.TryGetValue(id, out T? found) && !found.isRecycleState ? found : null;
}
