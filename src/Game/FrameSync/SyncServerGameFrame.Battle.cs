namespace LastCamp.Game.FrameSync;

public partial class SyncServerGameFrame
{
    /// <summary>Commands from clients are dropped.</summary>
    public bool receivePaused;

    /// <summary>Players whose commands are dropped until they are ready for the next round.</summary>
    public readonly HashSet<int> ignorePvpIdCmdList = [];

    public virtual void StartFrame() { }
    public virtual void StopFrame() { }

    // The course of the battle
    public virtual void addBattleBeginCmd(int GameSeed, int CurrentGameSeedIndex) { }
    public virtual void AddBattleReadyCmd() { }
    public virtual void AddBattleStartCmd() { }
    public virtual void AddBattleStopCmd(int milliseconds) { }
    public virtual void AddBattleEndCmd() { }
    public virtual void addRoundEnter(RoundOptions options) { }
    public virtual void addRoundStart() { }
    public virtual void AddRoundExtraTime(int milliseconds) { }
    public virtual void addRoundEnd(int victoryCamp, int milliseconds) { }
    public virtual void addRoundExit() { }

    // Players
    public virtual void OnRecievedBattleLoginIn(NetworkConnection conn, BattleLoginIn msg) { }
    public virtual void BroadcastPlayerInfo(string uid) { }
    public virtual void addPlayerExitCmd(int pvpId) { }
    public virtual void addAiSettingCmd(int pvpId) { }
    public virtual void addCreatCharCmd(int pvpId, int camp, bool isAI) { }

    // The world
    public virtual BattleCmdMsg addCreatOneWeapon(int itemPvpId, int itemId, int itemType, V3 pos, float rotateY) => new();
    public virtual void addBattleCmdList(List<BattleCmdMsg> list) { }
    public virtual void AddAirDropBoxComeIn() { }
    public virtual void addCreateAirShip(V3 startPos, V3 endPos, float speed) { }
    public virtual void addAirShipPlayerBorad(int pvpId, int seat) { }
    public virtual void addAirShipRemovePlayer(int pvpId) { }
    public virtual void addAirShipDestroy() { }
    public virtual void addSyncBuildingCmd(int buildingPvpId, V3 pos, bool isCanOpen, bool isOpen) { }
    public virtual void addBuildingDead(int buildingPvpId) { }
    public virtual void addSyncSceneMoveCubeCmd(int syncId, V3 pos, bool lift, bool back, bool loop) { }
}
