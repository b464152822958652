namespace LastCamp.Game.Objects;

/// <summary>On foot, upright or crouching: what both do alike.</summary>
public abstract class GroundState : CommandState
{
    readonly DynamicDelegate.Callback beginFall;

    protected GroundState(StateMachine<Character> machine, int id) : base(machine, id) => beginFall = OnBeginFall;

    public override bool EnterStateChk(int nStateID)
    {
        int current = Current;
        if (current == m_nStateID)
            return true;
        if (current == GameEnum.CharState.Char_Dead)
            return false;
        if (!Data.isSwoon)
            return true;
        if (current != GameEnum.CharState.Char_Swoon)
            Char.ChangeState(GameEnum.CharState.Char_Swoon, null, false);
        return false;
    }

    public override void Enter(object? param)
    {
        Data.isNumb = Data.isLie = Data.lowFLy = Data.isStandUp = false;
        Char.GetEvent().addListener(CharEvent.Begin_Fall, beginFall);
        if (Owner is { } player && player.cameraCtrl)
            player.cameraCtrl.ResetTargetOffsets();
    }

    public override void Leave() => Char.GetEvent().removeListener(CharEvent.Begin_Fall, beginFall);

    public override void OnEvent(string nEventID, CmdEvtBase evtBase)
    {
        switch (evtBase)
        {
            case CmdEvt_Sign sign:
                if (!TooFar)
                    ShowSign(sign);
                break;
            case CmdEvt_BagOperation bag:
                Owner?.GetBagPart().HandleOperationEvent(bag.operationType, bag.value1, bag.value2, bag.value3);
                break;
            default:
                base.OnEvent(nEventID, evtBase);
                break;
        }
    }

    protected override void OnKey(Player player, CmdEvt_KeyState key)
    {
        switch (key.keyType)
        {
            case GameEnum.KeyInput.Roll:
                OnRoll();
                break;
            case var _ when TooFar:
                base.OnKey(player, key);
                break;
            case GameEnum.KeyInput.Squat:
                OnCrouch();
                break;
            case GameEnum.KeyInput.SelectRavlen:
                TellWatcher(SystemEvent.ON_WATCHING);
                break;
            case GameEnum.KeyInput.DisplayAction:
                OnDisplayHandler();
                break;
            case GameEnum.KeyInput.SpendBattleCoins:
                // The buyer is whose command it is, whatever the command says.
                Char.GetSteryShopPart().OnSpendBattleCoins(key.value1, Data.PvpId);
                break;
            case GameEnum.KeyInput.OpenSteryStore:
                TellWatcher(SystemEvent.ON_OPEN_STERY_STORE);
                break;
            default:
                base.OnKey(player, key);
                break;
        }
    }

    /// <summary>Whether the key to crouch or get up does anything now.</summary>
    internal virtual bool MayCrouch => true;

    protected abstract void OnCrouch();
    protected abstract void OnRoll();
    protected abstract void OnDisplayHandler();
    protected abstract void OnBeginFall();

    protected void StartRoll() => Act(GameEnum.ActionLabel.Roll, Data.dirPos == default ? default : [Data.dirPos]);
}
