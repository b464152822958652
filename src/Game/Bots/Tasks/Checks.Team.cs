namespace LastCamp.Game.Bots;

static partial class Checks
{
    static Check[] Team =>
    [
        new("CanRescueActionChk_AI", static (b, reach) =>
        {
            if (ObjManager.Instance.GetCharacterByPvpId(b.RescuePvpId) is not { charData.serverDead: GameEnum.CharDeadState.NearDead } mate)
                return false;
            V3 place = mate.trans.Position;
            if (SimMath.Distance(place, b.trans.Position) <= reach)
                return true;
            b.charData.AFC_Pos = place;
            return false;
        }) { Setting = "distance", Usual = 0.5f },
        new("BeRescuedDisChk_AI", static (b, near) => CampOf(b) is not { } camp || !HasMateNear(b, camp, near)) { Setting = "distance", Usual = 4 },
        new("RescuedTeamInDisChk_AI", static (b, near) => CampOf(b) is { } camp ? HasMateNear(b, camp, near) : null)
            { Setting = "distance", Usual = 4, No = TaskResult.Running },
        new("RescuedTeamInDisChkOnce_AI", static (b, near) => CampOf(b) is { } camp && HasMateNear(b, camp, near)) { Setting = "distance", Usual = 4 },
    ];

    internal static CampBattleInfo? CampOf(Player b) => b.Info is { } info ? BattleData.Instance.GetCamp(info.Camp) : null;

    static bool HasMateNear(Player b, CampBattleInfo camp, float distance)
    {
        foreach (PlayerBattleInfo member in camp.players.Values)
        {
            if (member.PvpId != b.charData.PvpId && ObjManager.Instance.GetCharacterByPvpId(member.PvpId) is { charData.serverDead: GameEnum.CharDeadState.Live } mate
                && SimMath.Distance(mate.trans.Position, b.trans.Position) < distance)
                return true;
        }
        return false;
    }
}
