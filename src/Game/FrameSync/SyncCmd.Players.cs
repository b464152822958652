namespace LastCamp.Game.FrameSync;

static partial class SyncCmd
{
    const int FirstOfServer = 6; // among a command's values

    /// <summary>Carries out what the players did in a frame.</summary>
    public static void ExecuteCmd(IReadOnlyList<CharBattleCmdList> frame)
    {
        for (int i = 0; i < frame.Count; i++)
            ExecuteOneCmd(frame[i]);
    }

    /// <summary>Carries out what one player did; false when he isn't there or did something unknown.</summary>
    public static bool ExecuteOneCmd(CharBattleCmdList list)
    {
        if (list.PvpId == -1)
            return true;
        if (Find(list.PvpId) is not { } player)
        {
            DebugLog.Log("Commands came for a player who isn't there:", list.PvpId, list.CmdList.Count > 0 ? list.CmdList[0].CmdType : null);
            return false;
        }
        if (player.GetCurStateID() == GameEnum.CharState.Char_UIShow)
            return true;
        Hear(player, list);
        TakePlaceAndStarts(player, list);
        if (!Follows)
            (list.Health, list.Shield) = (player.charData.HPCur, player.charData.ShieldCur);
        else if (player.charData.isMyPlayer && list.SendId > 0)
            SyncGameFrame.Instance!.Lead.Carried(list);
        for (int i = 0; i < list.CmdList.Count; i++)
        {
            if (!Do(player, list.CmdList[i]))
            {
                DebugLog.LogError("There is no such command:", list);
                return false;
            }
        }
        return true;
    }

    /// <summary>A person's device has said something.</summary>
    static void Hear(Player player, CharBattleCmdList list)
    {
        if (list.SendId == 0)
            return;
        if (!Follows)
            list.Owed = SyncServerGameFrame.Instance!.OwnTime.Hear(list.PvpId, player.charData.heardAt == 0 ? 0 : Now - player.charData.heardAt, list.CurFrame);
        if (!player.IsAhead)
            player.GetSkillPart().Owe(list.Owed);
        player.charData.heardAt = Now;
    }

    /// <summary>Whether a list holds a command of this kind.</summary>
    public static bool CmdContains(CharBattleCmdList list, SynCmdType kind)
    {
        for (int i = 0; i < list.CmdList.Count; i++)
        {
            if (list.CmdList[i].CmdType == kind)
                return true;
        }
        return false;
    }

    /// <summary>The server says what a hook catches. That can be somebody who is elsewhere on his own device.</summary>
    static void ThrowHook(Player player, BattleCmdMsg m)
    {
        if (!Follows)
        {
            player.GrapplingReceive(new V3(m.Value1, m.Value2, m.Value3) / 1000, new V3(m.Value4, m.Value5, m.Value6) / 1_000_000);
            Travel(reads: false);
        }
        Travel(reads: true);

        void Travel(bool reads)
        {
            CharData data = player.charData;
            (V3 point, bool holds, bool isFighter) = (data.HookPoint, data.HookHolds, data.HookHoldsFighter);
            var values = new CmdValues(m, reads);
            values.Go(FirstOfServer);
            values.Nearest(ref point);
            values.Next(ref holds);
            values.Next(ref isFighter);
            (data.HookPoint, data.HookHolds, data.HookHoldsFighter) = (point, holds, isFighter);
        }
    }

    static bool Do(Player player, BattleCmdMsg m)
    {
        try
        {
            switch (m.CmdType)
            {
                case SynCmdType.Grappling:
                    ThrowHook(player, m);
                    return true;
                case SynCmdType.SyncPos:
                    Correct(player, m);
                    return true;
                default:
                    return player.GetCmdPart().Do(m);
            }
        }
        catch (Exception e)
        {
            // One command must not cost the others their frame.
            DebugLog.LogError("A command failed:", player.charData.PvpId, m, e);
            return true;
        }
    }
}
