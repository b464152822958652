namespace LastCamp.Game.FrameSync;

public partial class SyncServerGameFrame
{
    public void addPlayerEnterCmd(int pvpId) => Give(SynCmdType.PlayerEnter, pvpId);

    /// <summary>In a battle royale his belongings stay behind, and need numbers that are alike everywhere.</summary>
    public void addPlayerExitCmd(int pvpId)
    {
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale)
            Give(SynCmdType.PlayerExit, pvpId, Map.getBuildPvpId(), Map.getItemPvpId());
        else
            Give(SynCmdType.PlayerExit, pvpId);
    }

    public void addPlayerConnected(int pvpId) => Give(SynCmdType.PlayerConnected, pvpId);
    public void addPlayerDisconnected(int pvpId) => Give(SynCmdType.PlayerDisconnected, pvpId);

    /// <summary>Lets all bots of the battle enter.</summary>
    public void EnterBots()
    {
        // Entering may change the order of the players.
        foreach (PlayerBattleInfo bot in Data.players.Values.Where(static p => p.IsAI).ToList())
            EnterBot(bot);
    }

    /// <summary>Lets a bot enter: on the battle server by the door that people take, which gives him his battle id.</summary>
    public void EnterBot(PlayerBattleInfo bot)
    {
        if (GameSettings.isMultiplayer)
            OnRecievedBattleLoginIn(new NetworkConnection(), new BattleLoginIn { Camp = bot.Camp, TeamId = bot.TeamId, ConnectId = bot.UID, RoleID = bot.CharacterID });
        else
            addPlayerEnterCmd(bot.PvpId);
    }

    /// <summary>Tells everybody which character a player takes into the battle.</summary>
    public void addSyncServerOverSelectCmd(int PvpID, int charID, bool isOverSelect) => Give(SynCmdType.SyncPlayerSelectChar, PvpID, charID, Flag(isOverSelect));

    /// <summary>Gives a bot the control settings that all bots have, whatever the people of this battle prefer.</summary>
    public void addAiSettingCmd(int pvpID)
    {
        const int Direct = (int)GameEnum.FireMode.DirectFire;
        Give(SynCmdType.InputSetting, pvpID, 1, 0, 0, 3, 1, 1, 1, 1, Direct);
        Give(SynCmdType.InputSetting2, pvpID, Direct, Direct, Direct, Direct, Direct, Direct, Direct, Direct);
    }
}

static partial class SyncCmd
{
    /// <summary>Who takes part, as whom and with which settings.</summary>
    static bool Presence(BattleCmdMsg m)
    {
        switch (m.CmdType)
        {
            case SynCmdType.PlayerEnter:
                EventCenter.sendForNative(SystemEvent.PLAYER_ENTER, m.Value1);
                return true;
            case SynCmdType.PlayerExit:
                if (Find(m) is { } leaver)
                    (leaver.charData.deadBoxPvpId, leaver.charData.coinPvpId) = (m.Value2, m.Value3);
                EventCenter.sendForNativeLua(SystemEvent.PLAYER_EXIT, m.Value1);
                return true;
            case SynCmdType.PlayerConnected:
                EventCenter.sendForNative(SystemEvent.PLAYER_CONNECTED, m.Value1, Now);
                return true;
            case SynCmdType.PlayerDisconnected:
                EventCenter.sendForNative(SystemEvent.PLAYER_DISCONNECTED, m.Value1, Now);
                Find(m.Value1)?.GetCmdPart().LetGo();
                return true;
            case SynCmdType.SyncPlayerSelectChar:
                Choose(Info(m.Value1), m.Value2, m.Value3 == 1);
                return true;
            case SynCmdType.InputSetting or SynCmdType.InputSetting2:
                if (Info(m.Value1) is { } player)
                {
                    var values = new CmdValues(m, reads: true);
                    SettingFields(ref values, player, m.CmdType);
                    Find(m.Value1)?.charData.initInputSetting();
                }
                return true;
            default:
                return false;
        }
    }

    internal static void Choose(PlayerBattleInfo? player, int character, bool isOver)
    {
        if (character == 0 || player is null)
            return;
        player.SetSelectCharacter(character);
        player.isOverSelect = isOver;
        if (BattleData.Instance.GetPlayer(GameSettings.Instance.UID ?? "") is { } own && own.Camp == player.Camp)
            EventCenter.sendForNativeLua(SystemEvent.BATTLE_ON_PLAYER_CHARACTER_SELECTED, player.CharacterID, player.OrderInTeam, isOver);
    }

    /// <summary>A player's control settings, which fill two commands.</summary>
    internal static void SettingFields(ref CmdValues v, PlayerBattleInfo player, SynCmdType kind)
    {
        v.Next(ref player.PvpId);
        if (kind == SynCmdType.InputSetting)
        {
            v.Next(ref player.AutoAimmingHelp);
            v.Next(ref player.ShowLeftFireBtn);
            v.Next(ref player.ScopeAimmingFireImm);
            v.Next(ref player.ScopeAimmingMode);
            v.Next(ref player.ShotGun_DownFire);
            v.Next(ref player.SR_DownFire);
            v.Skip();
            v.Next(ref player.meleeAttackAutoFaceMode);
            v.Next(ref player.AR_FireMode);
            return;
        }
        v.Next(ref player.DMR_FireMode);
        v.Next(ref player.SR_FireMode);
        v.Next(ref player.LMG_FireMode);
        v.Next(ref player.SMG_FireMode);
        v.Next(ref player.ShotGun_FireMode);
        v.Next(ref player.Special_FireMode);
        v.Next(ref player.Launchers_FireMode);
        v.Next(ref player.Pistol_FireMode);
        v.Next(ref player.LockedForwardMove);
    }
}
