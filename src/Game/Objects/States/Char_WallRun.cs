namespace LastCamp.Game.Objects;

/// <summary>Running up a wall or along it.</summary>
public sealed class Char_WallRun(StateMachine<Character> machine) : TraversalState(machine, GameEnum.CharState.Char_WallRun)
{
    const int FramesBeforeJump = 10;
    const float PushOff = 0.1f;

    int m_AllowFrame;

    WallRun? Run => Char.GetSkillPart().currentBaseAction as WallRun;

    public override void Enter(object? param)
    {
        m_AllowFrame = FramesBeforeJump;
        // Hooks note down their way in the same place, and empty it as they end.
        V3 ahead = Data.WallForward;
        Begin();
        Data.WallForward = ahead;
        Owner?.AssistComponet.EnterWallRun();
        ActAnyway(GameEnum.ActionLabel.WallRun);
        PutWeaponsAway();
    }

    public override void Update()
    {
        if (m_AllowFrame > 0)
            m_AllowFrame--;
    }

    public override void Leave()
    {
        Owner?.AssistComponet.ExitWallRun();
        base.Leave();
    }

    public override void OnEvent(string nEventID, CmdEvtBase evtBase)
    {
        switch (evtBase)
        {
            case CmdEvt_Jump:
                if (m_AllowFrame == 0)
                    JumpOff();
                break;
            case CmdEvt_Aimming { isDown: true }:
                GoIdle(ownAction: false);
                break;
            case CmdEvt_Attack { isDown: true }:
            case CmdEvt_KeyState { keyType: GameEnum.KeyInput.Skill_1 or GameEnum.KeyInput.Skill_2 or GameEnum.KeyInput.Grappling }:
                GoIdle(ownAction: false);
                if (Current != GameEnum.CharState.Char_WallRun)
                    m_Statemachine!.OnEvent(nEventID, evtBase);
                break;
            case CmdEvt_MouseMove look:
                OnLook(look.deltaX);
                break;
            case CmdEvt_TouchMove look:
                OnLook(look.deltaX);
                break;
        }
    }

    void JumpOff()
    {
        if (Data.StaminaCur < Data.StamCost_Jump)
        {
            GoIdle(ownAction: false);
            return;
        }
        // The run ends with the state, and its action may go back to the pool.
        int? side = Run?.WallDir;
        GoIdle(ownAction: true);
        if (side is not { } dir)
            return;
        Node body = Char.trans;
        V3 away = dir switch { 0 => -body.Forward, 1 => body.Right, _ => -body.Right };
        Act(GameEnum.ActionLabel.Jump, [away * PushOff]);
    }

    /// <summary>Looking away from the wall turns a run upwards into one along it.</summary>
    void OnLook(float deltaX)
    {
        if (Owner is not { } player || Run is not { WallDir: 0 } run)
            return;
        V3 view = player.cameraCtrl.Node.Forward;
        view.Y = 0;
        if (SimMath.Dot(Char.trans.Forward, SimMath.Normalize(view)) < GameHelper.m_TurnTriggerCos)
            run.ChangeDir(deltaX > 0 ? 1 : 2);
    }
}
