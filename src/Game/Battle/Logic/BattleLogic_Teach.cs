namespace LastCamp.Game.Battle;

/// <summary>The tutorial sets the stage: the player at a fixed place, with a fixed hero. Scripts run its steps and ask for opponents.</summary>
[AutoRegistLua]
public sealed partial class BattleLogic_Teach : BattleLogicBase
{
    const int OwnCamp = 1, OtherCamp = 2, Hero = 101010000, HeroUltimate = 2004;

    protected override void OnStart()
    {
        List<PlayerDisplay> markers = [];
        Component.All(markers);
        if (markers.Find(m => m.isMyPlayer) is { } own)
            Settings.MyCharId = own.CharacterId;

        int pvpId = Map.MypvpId = Map.getCharPvpId();
        Map.MyCamp = OwnCamp;
        if (CreatePlayer(NameOf(pvpId), OwnCamp, "Player", false, Hero, pvpId) is { } player)
        {
            Place(player, new V3(0.25f, 0.6f, 3.97f), 0);
            player.GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.CgWeapon, WeaponSystem.MeleePos, 0);
            player.charData.UltimateSkillId = HeroUltimate;
            CameraManager.Instance?.FocusPlayer(null);
            CameraManager.Instance?.FocusPlayer(player);
        }
        Map.initPathFinder();
        CreateAllWeaponInScene(true);
        if (!isServer)
            SoundManager.PlayBackGroundSound();
        BeginAtOnce();
    }

    protected override void OnStop()
    {
        Map.MypvpId = 0;
        if (!isServer)
            SoundManager.ClearAllBanks();
    }

    /// <summary>Makes an opponent for a step of the tutorial.</summary>
    public Player? CreateEnemy(string uid, int camp, string nickName, bool isAi, int charId, int pvpId) =>
        CreatePlayer(uid, camp, nickName, isAi, charId, pvpId);
}
