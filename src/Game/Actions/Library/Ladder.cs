namespace LastCamp.Game.Actions.Library;

/// <summary>Holding on to a ladder.</summary>
public sealed class Ladder : LadderAction
{
    Char_Ladder? state;

    public Ladder() : base(Stick.Moved) => isLoop = true;

    /// <summary>The ladder state has put the character in its place.</summary>
    bool IsInPlace => state is { Updateing: false };

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        state = player.GetFSM()?.GetCurState() as Char_Ladder;
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        StopMove(jumpToo: true);
        ShowClimb(frame);
    }

    public override void Update()
    {
        base.Update();
        ShowPace(0);
        if (player.NeedToMove)
            ClimbOn();
    }

    void ClimbOn()
    {
        if (IsInPlace && MathF.Abs(Climb) >= DeadZone)
            Start(nameof(LadderMove));
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt) => ClimbOn();

    public override void onRecycle()
    {
        state = null;
        base.onRecycle();
    }
}
