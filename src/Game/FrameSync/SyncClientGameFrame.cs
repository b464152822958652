namespace LastCamp.Game.FrameSync;

/// <summary>A client's side of the frame stream: holds the own player's commands until they are sent, and those it applies ahead.</summary>
[AutoRegistLua]
public partial class SyncClientGameFrame : ComponentSingleton<SyncClientGameFrame>
{
    CharBattleCmdList? needSendCmdList = new();
    CharBattleCmdList? needClientFirstCmdList;

    /// <summary>The battle runs several frames at a time to reach the present; those on the way are not heard, and hardly seen.</summary>
    public static bool CatchesUp => Instance is { isFastPlay: true };

    /// <summary>How much of what this player has missed has run; 1 for who is up to date.</summary>
    public static float CaughtUp => SyncGameFrame.Instance is { isStart: true } clock ? clock.CaughtUp : 1;

    /// <summary>The own fighter stands there with all his clothes.</summary>
    public static bool HasBody => ObjManager.MyPlayer is { avatar.IsDressing: false };

    /// <summary>The link is wanted: whoever loses it tries to get it back.</summary>
    public bool isStart { get; private set; }

    /// <summary>The server has let this player in; before that, frames mean nothing.</summary>
    public bool isReady { get; private set; }

    /// <summary>Nobody hears this program.</summary>
    internal virtual bool Unheard => false;

    public virtual bool isFastPlay => SyncGameFrame.Instance?.isFastPlay() == true;

    /// <summary>The battle server is far ahead.</summary>
    public virtual bool isChasingServerPlay() => SyncGameFrame.Instance is { } clock && clock.ServerEndFrameId - ObjManager.CurrRenderFrameId > 100;

    /// <summary>A pending list for the battle itself takes no input until it is sent.</summary>
    CharBattleCmdList? OpenList => needSendCmdList is { PvpId: not -1 } open ? open : null;

    internal CharBattleCmdList? Pending => needSendCmdList;
    internal CharBattleCmdList? ClientFirst => needClientFirstCmdList;

    /// <summary>Remembers a predicted command, to be applied in the next logic frame.</summary>
    public void AddToClientFirstCmdList(int pvpId, BattleCmdMsg? cmdMsg)
    {
        if (cmdMsg is null || OpenList is null)
            return;
        needClientFirstCmdList ??= new CharBattleCmdList();
        needClientFirstCmdList.PvpId = pvpId;
        needClientFirstCmdList.CmdList.Add(cmdMsg);
    }

    public void AddToSendCmdList(BattleCmdMsg? cmdMsg)
    {
        if (cmdMsg is not null)
            OpenList?.CmdList.Add(cmdMsg);
    }

    /// <summary>Takes the first waiting command of the same kind out of the pending list.</summary>
    public BattleCmdMsg? GetSameCmd(BattleCmdMsg? NcmdMsg)
    {
        if (NcmdMsg is null || OpenList is not { } open)
            return null;
        for (int i = 0; i < open.CmdList.Count; i++)
        {
            BattleCmdMsg older = open.CmdList[i];
            if (older.CmdType != NcmdMsg.CmdType)
                continue;
            open.CmdList.RemoveAt(i);
            return older;
        }
        return null;
    }

    /// <summary>The next frame lets the own player's hands begin something else.</summary>
    internal bool AsksHands => AsksKeys || Waits(SynCmdType.Attack) || Waits(SynCmdType.Aimming);

    /// <summary>The next frame carries out a key of the own player, but for his fire buttons.</summary>
    internal bool AsksKeys => Waits(SynCmdType.KeyStateClientFirst);

    bool Waits(SynCmdType kind) => needClientFirstCmdList is { } waiting && SyncCmd.CmdContains(waiting, kind);

    public void reSetBattleCmd() => needSendCmdList = new CharBattleCmdList();
}
