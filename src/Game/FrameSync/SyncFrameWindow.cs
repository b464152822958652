namespace LastCamp.Game.FrameSync;

/// <summary>The frames that a client has received, and how long his own commands take to the server and back.</summary>
public sealed class SyncFrameWindow
{
    /// <summary>Weight of the running mean.</summary>
    const int DelayCount = 30;

    /// <summary>Milliseconds; so much is shown when the link is back, until new commands have made their way.</summary>
    const int DelayAfterBreak = 60;

    /// <summary>So long is a battle of two hours and a half; no server sends a frame beyond.</summary>
    const int MostFrames = 1 << 17;

    readonly List<List<CharBattleCmdList>?> frameCmdList = new(1 << 12);
    readonly Dictionary<int, double> sentAt = [];
    int sendIdx, avgDelay, highest, lowest, emptied;

    /// <summary>Up to here no frame is missing.</summary>
    public int mMaxValidateFrameIndex { get; private set; } = -1;

    public int GetFrameCount() => frameCmdList.Count;
    public int getAvgDelay() => avgDelay;
    public int getHigh_AvgDelay() => highest;
    public int getLow_AvgDelay() => lowest;
    public void ResetHL() => highest = lowest = 0;

    public void reset()
    {
        frameCmdList.Clear();
        sentAt.Clear();
        mMaxValidateFrameIndex = -1;
        avgDelay = highest = lowest = emptied = 0;
    }

    /// <summary>The lists of a frame; none for one that hasn't come.</summary>
    public List<CharBattleCmdList>? getValidateFrameData(int frame) => (uint)frame <= (uint)mMaxValidateFrameIndex && mMaxValidateFrameIndex >= 0 ? frameCmdList[frame] : null;

    /// <summary>Files a range of frames; false when it makes no sense.</summary>
    public bool OnRecievedBattleCmdList(BattleCmdMsgList msg, int ownPvpId)
    {
        if (msg.BeginFrame < 0 || msg.BeginFrame > msg.EndFrame || msg.EndFrame >= MostFrames)
        {
            DebugLog.LogError("Frames came with an impossible range:", msg.BeginFrame, msg.EndFrame);
            return false;
        }
        while (frameCmdList.Count <= msg.EndFrame)
            frameCmdList.Add(null);
        int at = 0;
        for (int frame = msg.BeginFrame; frame <= msg.EndFrame; frame++)
        {
            List<CharBattleCmdList>? lists = frameCmdList[frame] is null ? [] : null;
            // They come in the order of their frames.
            for (; at < msg.CmdList.Count && msg.CmdList[at].CurFrame <= frame; at++)
            {
                if (lists is null || msg.CmdList[at].CurFrame != frame)
                    continue;
                lists.Add(msg.CmdList[at].PvpId == ownPvpId ? setBackTime(msg.CmdList[at], isTimed: !msg.IsBreakline) : msg.CmdList[at]);
            }
            frameCmdList[frame] ??= lists;
        }
        if (msg.IsBreakline)
            avgDelay = DelayAfterBreak;
        while (mMaxValidateFrameIndex + 1 < frameCmdList.Count && frameCmdList[mMaxValidateFrameIndex + 1] is not null)
            mMaxValidateFrameIndex++;
        return true;
    }

    /// <summary>Nobody will ask for what came before a frame.</summary>
    public void Skip(int before)
    {
        while (frameCmdList.Count < before)
            frameCmdList.Add([]);
        mMaxValidateFrameIndex = Math.Max(mMaxValidateFrameIndex, before - 1);
    }

    /// <summary>Forgets the commands of frames that nobody will want to see again.</summary>
    public void Forget(int before)
    {
        for (; emptied < before; emptied++)
            frameCmdList[emptied]!.Clear();
    }

    /// <summary>Numbers what is sent now, so that its return can be timed.</summary>
    public int getSendId()
    {
        sentAt[++sendIdx] = Time.RealSeconds;
        return sendIdx;
    }

    public void calAvgDelay(int milliseconds)
    {
        int now = Math.Max(0, milliseconds);
        avgDelay = avgDelay >= 1 ? (now + avgDelay * (DelayCount - 1)) / DelayCount : now;
        if (avgDelay == 0)
            return;
        highest = Math.Max(highest, avgDelay);
        lowest = lowest == 0 ? avgDelay : Math.Min(lowest, avgDelay);
    }

    /// <summary>
    /// Own commands are back. The own character has gone on since it sent them, so it doesn't return to where it stood. After a restart the
    /// program knows nothing of them, and follows them as everybody does.
    /// </summary>
    CharBattleCmdList setBackTime(CharBattleCmdList own, bool isTimed)
    {
        if (!sentAt.Remove(own.SendId, out double at))
            return own;
        if (isTimed)
            calAvgDelay((int)((Time.RealSeconds - at) * 1000));
        // Others may read the same message.
        own = own.Clone();
        own.PosX = own.PosY = own.PosZ = 0;
        return own;
    }
}
