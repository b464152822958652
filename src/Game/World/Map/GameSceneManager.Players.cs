namespace LastCamp.Game.World;

public sealed partial class GameSceneManager
{
    /// <summary>Brings a player into a battle that is played alone, and hands out his character. Who has no record gets one.</summary>
    public Player? CreatePlayer(int pvpId, int camp, float pos_x, float pos_y, float pos_z, float rotateY, int randomSeed, bool isAI, bool isRevive)
    {
        PlayerBattleInfo info = BattleData.Instance.GetPlayerByPvpId(pvpId) ?? AddUnknown(pvpId, camp);
        SyncServerGameFrame.Instance?.addCreatCharCmd(pvpId, camp, isAI, new V3(pos_x, pos_y, pos_z), rotateY, isRevive, info.IsRevenge, info.deadGunItemId);
        RandomSeed.inst.SetSeedIndex(pvpId, randomSeed);
        return ObjManager.Instance.GetCharacterByPvpId(pvpId);
    }

    static PlayerBattleInfo AddUnknown(int pvpId, int camp)
    {
        PlayerBattleInfo info = BattleData.Instance.AddPlayer("uid_111111111111111111", camp, camp, "Nickname_" + pvpId, false, Character.Usual, 0, 0, 0, 0);
        info.PvpId = pvpId;
        info.WeaponMain01 = null;
        return info;
    }
}
