namespace LastCamp.Game.Objects;

/// <summary>Base of the states of a character: takes part in nothing, allows every action, and can be entered by anybody alive.</summary>
public abstract class CharacterState : State<Character>
{
    protected CharacterState(StateMachine<Character> machine, int id) : base(machine, id) => Char = machine.GetOwner();

    protected Character Char { get; }

    /// <summary>The owner as a player; null for monsters.</summary>
    protected Player? Owner => Char as Player;

    protected CharData Data => Char.charData;

    /// <summary>The state this character is in, which need not be this one.</summary>
    protected int Current => Char.GetCurStateID();

    public override bool EnterStateChk(int nStateID) => Current != GameEnum.CharState.Char_Dead;
    public override void Enter(object? param) { }
    public override void Leave() { }
    public override void Update() { }
    public override void Release() { }
    public override void OnEvent(string nEventID, CmdEvtBase evtBase) { }
    public override bool CanDoAction(string ActionLabel) => true;

    protected bool Act(string label, ActionParams param = default) => Char.Act(label, param);
    protected bool ActAnyway(string label, ActionParams param = default) => Char.ActAnyway(label, param);

    /// <summary>Back on foot; with <paramref name="ownAction"/> the caller starts the next action itself.</summary>
    protected void GoIdle(bool ownAction) => Char.ChangeState(GameEnum.CharState.Char_Idle, ownAction ? StateParam.OwnAction : null, true);

    /// <summary>He takes the weapon when he is on his feet again. On his own device he may have it already, as he wasn't hit yet when he asked for it.</summary>
    protected void ChooseForLater(int slot)
    {
        if (Owner?.weaponSystem is { } weapons)
            (Data.selectWp, Data.Btn_CGwp) = (slot, slot != weapons.UseActivePos);
    }

    /// <summary>Whether the stamina reaches; the watched player is told when it doesn't.</summary>
    protected bool HasStamina(int cost)
    {
        if (Data.StaminaCur >= cost)
            return true;
        Char.showTipsNoStamina();
        return false;
    }

    /// <summary>Shows a mark on the map when it comes from the own player's camp.</summary>
    protected void ShowSign(CmdEvt_Sign sign)
    {
        if (GameSettings.IsServerPort || GameSceneManager.Instance is not { } map)
            return;
        // Who signs is whose command it is, whatever the command says.
        if (ObjManager.Instance.GetCharacterByPvpId(map.MypvpId) is { } me && me.charData.camp == Data.camp)
            Char.GetSignPart().RecivieSign(sign.SignPoint, Data.PvpId, sign.SignType, sign.ItemId, sign.ItemPvpid);
    }
}
