namespace LastCamp.Game.FrameSync;

/// <summary>Where the character stands on the side that raises it; the server corrects others with it.</summary>
public sealed class CmdEvt_Pos() : CmdEvt<CmdEvt_Pos>(SynCmdType.SyncPos, CharEvent.Char_Pos)
{
    public V3 syncPos;

    /// <summary>The battle puts the character there, on every peer.</summary>
    public bool isPut;

    internal CmdEvt_Pos Set(V3 syncPos, bool isPut = false)
    {
        this.syncPos = syncPos;
        this.isPut = isPut;
        return this;
    }

    internal override bool IsHonest(BattleCmdMsg m, int sender) => false;

    public override bool Do_CmdEvent()
    {
        if (isPut)
            character!.Appear(syncPos);
        return true;
    }

    protected override void Fields(ref CmdValues v)
    {
        CharData data = character!.charData;
        int state = (int)data.aIState;
        v.Next(ref state);
        v.Next(ref syncPos);
        v.Next(ref data.AI_Level);
        v.Next(ref data.corrections);
        v.Next(ref isPut);
        data.aIState = (GameEnum.AIState)state;
    }
}

public sealed partial class CmdPart
{
    /// <summary>Tells others where the character stands; the battle server can force it.</summary>
    public void On_Sync_Pos(bool isServerSync) => Raise(Input<CmdEvt_Pos>()?.Set(_char!.trans.Position), isServerSync);

    /// <summary>Puts a bot somewhere else.</summary>
    public void On_Put(V3 at) => Raise(Input<CmdEvt_Pos>()?.Set(at, isPut: true), isServerSync: true);

    public void Do_Sync_Pos() => Apply(Open<CmdEvt_Pos>());
}
