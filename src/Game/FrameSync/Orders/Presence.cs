namespace LastCamp.Game.FrameSync;

readonly record struct PlayerEnter(int Player);
readonly record struct PlayerExit(int Player, int Box, int Coins);
readonly record struct PlayerConnected(int Player);
readonly record struct PlayerDisconnected(int Player);
readonly record struct SyncPlayerSelectChar(int Player, int Character, Flag IsOver);

public partial class SyncServerGameFrame
{
    public void addPlayerEnterCmd(int pvpId) => Give(new PlayerEnter(pvpId));

    /// <summary>In a battle royale his belongings stay behind, and need numbers that are alike everywhere.</summary>
    public void addPlayerExitCmd(int pvpId)
    {
        bool hasBag = GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;
        Give(new PlayerExit(pvpId, hasBag ? Map.getBuildPvpId() : 0, hasBag ? Map.getItemPvpId() : 0));
    }

    public void addPlayerConnected(int pvpId) => Give(new PlayerConnected(pvpId));
    public void addPlayerDisconnected(int pvpId) => Give(new PlayerDisconnected(pvpId));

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
    public void addSyncServerOverSelectCmd(int PvpID, int charID, bool isOverSelect) => Give(new SyncPlayerSelectChar(PvpID, charID, isOverSelect));

    /// <summary>Gives a bot the control settings that all bots have, whatever the people of this battle prefer.</summary>
    public void addAiSettingCmd(int pvpID)
    {
        const GameEnum.FireMode Direct = GameEnum.FireMode.DirectFire;
        var bot = new PlayerBattleInfo
        {
            PvpId = pvpID, IsAI = true, AutoAimmingHelp = 1, ScopeAimmingMode = 3, ShotGun_DownFire = true, SR_DownFire = true, meleeAttackAutoFaceMode = 1, AR_FireMode = Direct,
            DMR_FireMode = Direct, SR_FireMode = Direct, LMG_FireMode = Direct, SMG_FireMode = Direct, ShotGun_FireMode = Direct, Special_FireMode = Direct,
            Launchers_FireMode = Direct, Pistol_FireMode = Direct, LockedForwardMove = false,
        };
        foreach (BattleCmdMsg m in SyncCmd.Settings(bot))
            Give(m);
    }
}

static partial class SyncCmd
{
    /// <summary>Who takes part, as whom and with which settings.</summary>
    static Deed[] Presence() =>
    [
        On((PlayerEnter o) => EventCenter.sendForNative(SystemEvent.PLAYER_ENTER, o.Player), static o => $"Player {o.Player} joins"),
        On((PlayerExit o) =>
        {
            if (Find(o, o.Player) is { } leaver)
                (leaver.charData.deadBoxPvpId, leaver.charData.coinPvpId) = (o.Box, o.Coins);
            EventCenter.sendForNativeLua(SystemEvent.PLAYER_EXIT, o.Player);
        }, static o => $"Player {o.Player} leaves"),
        On((PlayerConnected o) => EventCenter.sendForNative(SystemEvent.PLAYER_CONNECTED, o.Player, Now), static o => $"Player {o.Player} is connected"),
        On((PlayerDisconnected o) =>
        {
            EventCenter.sendForNative(SystemEvent.PLAYER_DISCONNECTED, o.Player, Now);
            Find(o.Player)?.GetCmdPart().LetGo();
        }, static o => $"Player {o.Player} has lost his line"),
        On((SyncPlayerSelectChar o) => Choose(Info(o.Player), o.Character, o.IsOver)),
        new(SynCmdType.InputSetting, TakeSettings),
        new(SynCmdType.InputSetting2, TakeSettings),
    ];

    static void TakeSettings(BattleCmdMsg m)
    {
        int pvpId = 0;
        new CmdValues(m, reads: true).Next(ref pvpId);
        if (Info(pvpId) is not { } player)
            return;
        var values = new CmdValues(m, reads: true);
        SettingFields(ref values, player, m.CmdType);
        Find(pvpId)?.charData.initInputSetting();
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

    /// <summary>A player's control settings, which fill two commands. His own device sends them, too.</summary>
    internal static BattleCmdMsg[] Settings(PlayerBattleInfo player)
    {
        BattleCmdMsg[] both = [new() { CmdType = SynCmdType.InputSetting }, new() { CmdType = SynCmdType.InputSetting2 }];
        foreach (BattleCmdMsg m in both)
        {
            var values = new CmdValues(m, reads: false);
            SettingFields(ref values, player, m.CmdType);
        }
        return both;
    }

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
            int free = player.IsAI ? 1 : 0; // nobody reads it
            v.Next(ref free);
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
