namespace LastCamp.Game.Objects;

/// <summary>Climbing a ladder. The character first glides to its start, or is there at once out of a dash.</summary>
public sealed class Char_Ladder(StateMachine<Character> machine) : TraversalState(machine, GameEnum.CharState.Char_Ladder)
{
    const float TransitionTime = 0.05f;

    V3 targetPostion;
    float targetAngleY, currentTime, deltaPos, deltaRot;

    /// <summary>The character still glides to the ladder's start.</summary>
    public bool Updateing { get; private set; }

    public override void Enter(object? param)
    {
        CmdEvt_Char_Ladder ladder = Char.GetCmdPart().CmdEvt_Ladder;
        targetPostion = ladder.startPos;
        targetAngleY = ladder.rotationY;
        deltaPos = SimMath.Distance(targetPostion, Char.trans.LocalPosition) / TransitionTime;
        deltaRot = Math.Abs(targetAngleY - Char.trans.LocalEuler.Y) / TransitionTime;
        Updateing = !Data.isDashing;
        Begin();
        Owner?.AssistComponet.EnterLadder();
        if (Data.isDashing)
        {
            Char.trans.SetLocal(targetPostion, SimMath.Euler(0, targetAngleY, 0));
            ActAnyway(GameEnum.ActionLabel.LadderMove);
        }
        else
        {
            ActAnyway(GameEnum.ActionLabel.Ladder);
        }
        PutWeaponsAway();
    }

    public override void Update()
    {
        if (!Updateing || Data.currentBaseAction == GameEnum.ActionLabel.BraceClimbUp)
            return;
        float step = GameSettings.Instance.fixDeltaTime;
        Node body = Char.trans;
        body.SetLocal(
            SimMath.MoveTowards(body.LocalPosition, targetPostion, deltaPos * step),
            SimMath.Euler(0, SimMath.MoveTowards(body.LocalEuler.Y, targetAngleY, deltaRot * step), 0));
        currentTime += step;
        if (currentTime <= TransitionTime)
            return;
        currentTime = 0;
        Updateing = false;
    }

    public override void Leave()
    {
        Owner?.AssistComponet.ExitLadder();
        currentTime = 0;
        Updateing = false;
        Char.setAniSpeed(1, GameEnum.ActionLayer.BaseLayer);
        base.Leave();
    }

    public override void OnEvent(string nEventID, CmdEvtBase evtBase)
    {
        if (evtBase is not CmdEvt_Jump || Data.currentBaseAction == GameEnum.ActionLabel.BraceClimbUp || !HasStamina(Data.StamCost_Jump))
            return;
        GoIdle(ownAction: true);
        Act(GameEnum.ActionLabel.Jump);
    }
}
