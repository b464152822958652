namespace LastCamp.Game.Battle;

public sealed partial class BattleData
{
    // An id that belongs to nobody changes nothing.

    public void AddMoveDistance(int pvpId, V3 dic)
    {
        if (GetPlayerByPvpId(pvpId) is { } player)
            player.moveDistance += MathF.Sqrt(dic.X * dic.X + dic.Z * dic.Z);
    }

    public void AddKillTimes(int pvpId, GameEnum.DamageType type, int distance)
    {
        if (GetPlayerByPvpId(pvpId) is not { } killer)
            return;
        killer.KillTimes++;
        if (type != GameEnum.DamageType.PoisonCircle)
            killer.damageTypeKillTimes[type] = killer.damageTypeKillTimes.GetValueOrDefault(type) + 1;
        if (GetTeam(killer.TeamId) is { } team)
            team.KillTimes++;
        if (GetCamp(killer.Camp) is { } camp)
            camp.KillTimes++;
        killer.killDataList.Add(new PlayerBattleInfo.KillData { damageType = type, killDistance = distance });
    }

    public void AddPlayerScore(int pvpId, int score)
    {
        if (GetPlayerByPvpId(pvpId) is not { } player)
            return;
        player.Score += score;
        Rank(player);
    }

    /// <summary>
    /// Finds a player's place on all boards anew. It must happen in the frame that changes him: people are registered between frames, and whatever
    /// that sorted later would change at other times on other devices.
    /// </summary>
    internal void Rank(PlayerBattleInfo player)
    {
        SortPlayerScore();
        GetTeam(player.TeamId)?.SortPlayerScore();
        GetCamp(player.Camp)?.SortPlayerScore();
    }

    public void AddWeaponTime(int pvpId, int weaponId, float seconds) => GetPlayerByPvpId(pvpId)?.AddWeaponGameTime(weaponId, seconds);

    public void AddAssistTimes(int pvpId)
    {
        if (GetPlayerByPvpId(pvpId) is { } player)
            player.AssistTimes++;
    }

    public void AddSlightWoundTimes(int pvpId)
    {
        if (GetPlayerByPvpId(pvpId) is { } player)
            player.SlightWoundTimes++;
    }

    public void AddServereWoundTimes(int pvpId)
    {
        if (GetPlayerByPvpId(pvpId) is { } player)
            player.SevereWoundTimes++;
    }

    public void AddDeathTimes(int pvpId)
    {
        if (GetPlayerByPvpId(pvpId) is { } player)
            player.DiedTimes++;
    }

    public void AddRescueCount(int pvpId)
    {
        if (GetPlayerByPvpId(pvpId) is { } player)
            player.RescueCount++;
    }

    public void AddDamageCount(int pvpId, int value)
    {
        if (GetPlayerByPvpId(pvpId) is { } player)
            player.DamageCount += value;
    }

    public void AddCureCount(int pvpId, int value)
    {
        if (value > 0 && GetPlayerByPvpId(pvpId) is { } player)
            player.curHP += value;
    }

    public void AddArmorCureCount(int pvpId, int value)
    {
        if (value > 0 && GetPlayerByPvpId(pvpId) is { } player)
            player.cureArmor += value;
    }
}
