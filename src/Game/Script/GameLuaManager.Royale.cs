namespace LastCamp.Game.Script;

// What a player decides beside the fight. Alone this program carries it out, among several people the battle server.
public static partial class GameLuaManager
{
    static bool IsBattleRoyale => GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;
    static int OwnId => GameSceneManager.Instance?.MypvpId ?? 0;

    /// <summary>Takes a fighter, as long as the choice is open.</summary>
    public static void OnPlayerSelectChar(int CharId)
    {
        if (GameSettings.IsSingleMode)
            SinglePlay.ChooseFighter(CharId);
        else
            SyncClientGameFrame.Instance?.OnPlayerSelectChar(CharId);
    }

    /// <summary>A fallen player wants to come back now.</summary>
    public static void SendClientClickRebron()
    {
        if (GameSettings.IsSingleMode)
            EventCenter.sendForNative(SystemEvent.CHARACTER_REVIVE_ACTIVE, OwnId);
        else
            SyncClientGameFrame.Instance?.SendClientClickRebron();
    }

    /// <summary>Pays for a return: the fallen for himself, or one of his mates for him.</summary>
    /// <param name="MyPvpId">Who returns.</param>
    /// <param name="HelperPvpid">The mate who pays what the fallen lacks; 0 for none.</param>
    public static void SelectRevenge(int MyPvpId, int HelperPvpid)
    {
        if (!IsBattleRoyale)
            return;
        DebugLog.Log("Returns for revenge:", MyPvpId, HelperPvpid);
        if (GameSettings.isMultiplayer)
            SyncClientGameFrame.Instance?.SendSelectRevenge(MyPvpId, HelperPvpid);
        else
            BattleLogic_BattleRoyale.Fight?.SelectRevengeAndAddRevive(MyPvpId, HelperPvpid);
    }

    /// <summary>The fallen player of this device asks his camp to pay for him.</summary>
    public static void TeamHelpRevive()
    {
        if (!IsBattleRoyale)
            return;
        int camp = GameSceneManager.Instance?.MyCamp ?? 0;
        if (GameSettings.isMultiplayer)
        {
            DebugLog.Log("Asks his mates for a return:", OwnId);
            SyncClientGameFrame.Instance?.SendTeammateHelpRevive(OwnId, camp);
        }
        else
        {
            BattleLogic_BattleRoyale.Fight?.TeammateHelpRevive(OwnId, camp);
        }
    }

    /// <summary>Where the player of this device lands once his return is paid.</summary>
    public static void SetRevivePoint(int pvpId, V3 pos)
    {
        if (!IsBattleRoyale || pvpId != OwnId)
            return;
        if (GameSettings.isMultiplayer)
        {
            DebugLog.Log("Chooses where to return:", pvpId, pos);
            SyncClientGameFrame.Instance?.SendRevivePoint(pvpId, pos);
        }
        else
        {
            BattleLogic_BattleRoyale.Fight?.SetReviveData(pvpId, pos);
        }
    }

    public static void SendGMCommand(int commandId, int v1, int v2, int v3, int v4) =>
        SyncClientGameFrame.Instance?.SendGMCommand(commandId, v1, v2, v3, v4);
}
