namespace LastCamp.Game.FrameSync;

/// <summary>
/// Judges what a client wants to put into a frame. Only what a client of ours sends gets in, so that all peers see the same list, and nobody
/// speaks for somebody else. Whether a deed is possible is judged when it is carried out.
/// </summary>
static class ClientCommands
{
    /// <summary>Thousandths; no map reaches so far.</summary>
    const int Farthest = 20_000_000;

    internal static bool IsHonest(CharBattleCmdList list, int sender)
    {
        if (!IsPlace(list.PosX) || !IsPlace(list.PosY) || !IsPlace(list.PosZ))
            return false;
        foreach (BattleCmdMsg m in list.CmdList)
        {
            if (!(list.PvpId == -1 ? IsSetting(m, sender) : m.CmdType == SynCmdType.Grappling || CmdPart.IsHonest(m, sender)))
                return false;
        }
        return true;
    }

    static bool IsPlace(int thousandths) => thousandths is >= -Farthest and <= Farthest;

    /// <summary>What a client tells the battle itself: his control settings, and that he is ready.</summary>
    static bool IsSetting(BattleCmdMsg m, int sender)
    {
        m.Value1 = sender;
        return m.CmdType is SynCmdType.ClientRoundReady or SynCmdType.InputSetting or SynCmdType.InputSetting2;
    }
}
