namespace LastCamp.Game.Battle;

/// <summary>Rules for a scene that a developer tries out: what designers placed is there, and nobody wins.</summary>
public sealed class BattleLogicTest : BattleLogicBase
{
    protected override void OnAddListener()
    {
        if (!isCtrlPort)
            return;
        heard.Add<int, int>(SystemEvent.CHARACTER_ON_DEAD, onCharDead);
        heard.Add<int>(SystemEvent.PLAYER_ENTER, onCharEnter);
    }

    protected override void OnStart()
    {
        DebugLog.Log("A trial battle");
        initSeed();
        InitAllRefreshItem();
        Map.initPathFinder();
        CreateAllWeaponInScene(false);
        if (isSinglePlayer)
            CreateAllPlayer();
        BeginAtOnce();
    }

    static void onCharDead(int pvpId, int camp)
    {
        if (!isSinglePlayer)
            Orders?.addCreatCharCmd(pvpId, camp, false);
    }

    static void onCharEnter(int pvpId)
    {
        if (Objects.GetCharacterByPvpId(pvpId) is not null)
            return;
        if (Data.GetPlayerByPvpId(pvpId) is not { } player)
            DebugLog.LogError("No such player:", pvpId);
        else if (!isSinglePlayer)
            Orders?.addCreatCharCmd(player.PvpId, player.Camp, false);
    }
}
