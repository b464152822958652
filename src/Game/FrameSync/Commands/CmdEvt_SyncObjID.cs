namespace LastCamp.Game.FrameSync;

/// <summary>Tells the twins of one of the character's objects something, in the same frame on every peer.</summary>
public sealed class CmdEvt_SyncObjID() : CmdEvt<CmdEvt_SyncObjID>(SynCmdType.GetSyncObjId, CharEvent.Char_SyncObjID)
{
    /// <summary>Metres by which a grenade may be elsewhere on its thrower's device; on a network that stands still now and then, it was 6.4 at most.</summary>
    const float Beside = 8;

    /// <summary>So much more for each frame in which his device wasn't heard: the grenade may have flown on only there, or only here. And the most that it may be in all.</summary>
    const float Flight = 1.5f, Farthest = 40;

    /// <summary>Logic frames by which a fuse may be through sooner on its thrower's device. After a silence that comes on top.</summary>
    const int MostAhead = 12;

    /// <summary>No thing has this number.</summary>
    const int Nothing = int.MinValue;

    const int Burst = (int)GameEnum.MissileType.SyncPosBombDead;

    /// <summary>The owner's next object number on the sending side.</summary>
    public int idxSyncObjID;

    public int syncObjID;
    public V3 pos;
    public int value1;
    public int value2;
    public int value3;
    public int value4;
    public int value5;
    public int value6;

    internal CmdEvt_SyncObjID Set(int idxSyncObjID, int syncObjID, V3 pos, int value1, int value2, int value3, int value4, int value5, int value6)
    {
        this.idxSyncObjID = idxSyncObjID;
        this.syncObjID = syncObjID;
        this.pos = pos;
        this.value1 = value1;
        this.value2 = value2;
        this.value3 = value3;
        this.value4 = value4;
        this.value5 = value5;
        this.value6 = value6;
        return this;
    }

    /// <summary>
    /// Nobody's grenade bursts on the other side of the map: what would be far from where it has flown on the server bursts where the server has it. What never
    /// began on the server doesn't begin on his device either, and where bolts fall is the server's to say.
    /// </summary>
    internal override bool Settle(BattleCmdMsg m)
    {
        if (!Decides || character!.charData.Is_AI)
            return true;
        V3 told = new V3(m.Value3, m.Value4, m.Value5) / 1000;
        if (Find(m.Value2, m.Value6, told) is not { } found)
        {
            if (m.Value6 != Burst)
                m.Value2 = Nothing;
            return true;
        }
        V3 here = found.trans.Position;
        if (found.Works)
        {
            // It begins once, and lies where it is from then on. His device only says when the next bolt falls.
            (m.Value3, m.Value4, m.Value5) = Kept.Thousandths(here);
            if (m.Value6 == (int)GameEnum.MissileType.SyncCreatOneBullet && found is CruiseMissile area)
                (m.SerValue1, m.SerValue2, m.SerValue3) = Kept.Thousandths(area.NextPoint());
            else
                m.Value6 = 0;
            return true;
        }
        if (found is Missile burning && !Within("fuse ahead", burning.FuseLeft, MostAhead + Silence))
        {
            Refuse("burst", $"its fuse burns for {burning.FuseLeft} more frames");
            burning.BurstsAlone = true;
            (m.Value3, m.Value4, m.Value5) = Kept.Thousandths(here);
            m.Value6 = 0;
            return true;
        }
        // What doesn't fly lies where he has aimed at.
        if (found is Missile ? Within("throw beside", SimMath.Distance(told, here), Math.Min(Farthest, Beside + Flight * Silence)) : SimMath.Distance(told, character.nodeTrans.Position) <= Farthest)
            return true;
        Refuse("throw", $"it was at {here}, not at {told}");
        (m.Value3, m.Value4, m.Value5) = Kept.Thousandths(here);
        return true;
    }

    public override bool Do_CmdEvent()
    {
        Player player = character!;

        // The own client may have numbered further objects since it sent this; going back would give their numbers out twice.
        bool ownEcho = GameSettings.Instance.playMode == GameEnum.PlayMode.MultiplayerMode && player.charData.isMyPlayer;
        if (!ownEcho)
            player.charData.SyncObjID = idxSyncObjID;
        if (Find(syncObjID, value1, pos) is { } found)
        {
            found.trans.Position = pos;
            found.Sync_Cmd(value1, value2, value3, value4, value5, value6);
        }
        return true;
    }

    /// <summary>
    /// What it speaks of. A device and the server count apart when its player has thrown something with one of the two alone. Then the number of what bursts
    /// names nothing on the server, and what he has thrown nearest to that place is meant.
    /// </summary>
    ISyncObj? Find(int number, int what, V3 at) =>
        character!.syncObjList.TryGetValue(number, out ISyncObj? named) || what != Burst || character.charData is { isMyPlayer: true } or { Is_AI: true }
            ? named : Nearest(at);

    // Apart, as its memory for the place would be taken with every call. What his skills have left lies where it is.
    ISyncObj? Nearest(V3 at) => character!.syncObjList.Values.OfType<Missile>().MinBy(thing => SimMath.DistanceSquared(thing.trans.Position, at));

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref idxSyncObjID);
        v.Next(ref syncObjID);
        v.Next(ref pos);
        v.Next(ref value1);
        v.Next(ref value2);
        v.Next(ref value3);
        v.Next(ref value4);
        v.Next(ref value5);
        v.Next(ref value6);
    }
}

public sealed partial class CmdPart
{
    public void On_SyncObjID(int syncObjID, V3 pos, int value1, int value2, int value3, int value4, int value5, int value6, bool isServerSync = false) =>
        Raise(Open<CmdEvt_SyncObjID>()?.Set(_char!.charData.SyncObjID, syncObjID, pos, value1, value2, value3, value4, value5, value6), isServerSync);

    public void Do_SyncObjID(BattleCmdMsg oneCmd) => Do(oneCmd);
}
