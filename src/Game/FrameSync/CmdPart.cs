namespace LastCamp.Game.FrameSync;

/// <summary>
/// The one entry for everything that changes a player's character by command. Controllers, bots, weapons, states and triggers raise
/// commands with the On_ operations; the frame executor applies received ones with the Do_ operations.
/// </summary>
public sealed partial class CmdPart
{
    CmdEvt_Joy_Move joy_Move = null!;
    CmdEvt_Joy_Up joy_Up = null!;
    CmdEvt_Jump key_jump = null!;
    CmdEvt_Aimming key_Aimming = null!;
    CmdEvt_Attack key_Attack = null!;
    CmdEvt_MouseMove mouseMove = null!;
    CmdEvt_TouchMove touchMove = null!;
    CmdEvt_KeyState keyState = null!;
    CmdEvt_KeyStateClientFirst keyStateClientFirst = null!;
    CmdEvt_Char_Ladder char_Ladder = null!;
    CmdEvt_Char_WallRun char_WallRun = null!;
    CmdEvt_Char_BulletHit char_BulletHit = null!;
    CmdEvt_Char_BulletBoomHit char_BulletBoomHit = null!;
    CmdEvt_Char_SkillHit char_SkillHit = null!;
    CmdEvt_BagOperation bagOperation = null!;
    CmdEvt_Pos char_pos = null!;
    CmdEvt_Sign sign = null!;
    CmdEvt_SyncObjID synObjID = null!;
    CmdEvt_On_Hurt on_Hurt = null!;
    CmdEvt_Char_Board char_Board = null!;
    CmdEvt_Char_Swimming char_Swimming = null!;
    Player? _char;

    /// <summary>The last command that brought the character into water.</summary>
    public CmdEvt_Char_Swimming CmdEvtSwimming => char_Swimming;

    /// <summary>The last ladder command.</summary>
    public CmdEvt_Char_Ladder CmdEvt_Ladder => char_Ladder;

    /// <summary>The last key command that was not predicted.</summary>
    public CmdEvt_KeyState CmdKeyState => keyState;

    static MultiplePool Pool => BattlePool.Own;

    /// <summary>Dead characters and those on their way to the pool take no input.</summary>
    bool Listens => _char is { isRecycleState: false } c && !c.IsDeadState();

    /// <summary>Binds the front to its player; a character that is none has a front that does nothing.</summary>
    public void Init(Player? chars)
    {
        _char = chars;
        if (chars is null)
            return;
        joy_Move = Take<CmdEvt_Joy_Move>(CharEvent.OnJoy_Move);
        joy_Up = Take<CmdEvt_Joy_Up>(CharEvent.OnJoy_Up);
        mouseMove = Take<CmdEvt_MouseMove>(CharEvent.OnMouse_Move);
        touchMove = Take<CmdEvt_TouchMove>(CharEvent.OnTouch_Move);
        key_jump = Take<CmdEvt_Jump>(CharEvent.On_Jump);
        key_Aimming = Take<CmdEvt_Aimming>(CharEvent.On_Aimming);
        key_Attack = Take<CmdEvt_Attack>(CharEvent.On_Attack);
        keyState = Take<CmdEvt_KeyState>(CharEvent.On_KeyState);
        keyStateClientFirst = Take<CmdEvt_KeyStateClientFirst>(CharEvent.On_KeyState);
        char_Ladder = Take<CmdEvt_Char_Ladder>(CharEvent.Char_Ladder);
        char_WallRun = Take<CmdEvt_Char_WallRun>(CharEvent.Char_WallRun);
        char_BulletHit = Take<CmdEvt_Char_BulletHit>(CharEvent.Char_ButtleHit, "CmdEvt_Char_ButtleHit");
        char_BulletBoomHit = Take<CmdEvt_Char_BulletBoomHit>(CharEvent.Char_ButtleBoomHit, "CmdEvt_Char_ButtleBoomHit");
        char_SkillHit = Take<CmdEvt_Char_SkillHit>(CharEvent.Char_SkillHit);
        char_Board = Take<CmdEvt_Char_Board>(CharEvent.Char_Board);
        char_Swimming = Take<CmdEvt_Char_Swimming>(CharEvent.Char_Swimming);
        on_Hurt = Take<CmdEvt_On_Hurt>(CharEvent.On_Hurt);
        bagOperation = Take<CmdEvt_BagOperation>(CharEvent.BagOperation);
        char_pos = Take<CmdEvt_Pos>(CharEvent.Char_Pos);
        sign = Take<CmdEvt_Sign>(CharEvent.Char_Sign);
        synObjID = Take<CmdEvt_SyncObjID>(CharEvent.Char_SyncObjID, "CmdEvt_SynObjID");
    }

    /// <summary>Starts counting predicted commands anew, for the character's next battle.</summary>
    public void Reset()
    {
        if (_char is null)
            return;
        joy_Move.resetClientFirst();
        joy_Up.resetClientFirst();
        key_jump.resetClientFirst();
        key_Aimming.resetClientFirst();
        key_Attack.resetClientFirst();
        keyStateClientFirst.resetClientFirst();
        char_Ladder.resetClientFirst();
        char_WallRun.resetClientFirst();
        char_Swimming.resetClientFirst();
        char_Board.resetClientFirst();
    }

    /// <summary>Gives all records back.</summary>
    public void Release()
    {
        if (_char is null)
            return;
        _char = null;
        Free(ref joy_Move);
        Free(ref joy_Up);
        Free(ref key_jump);
        Free(ref key_Aimming);
        Free(ref key_Attack);
        Free(ref mouseMove);
        Free(ref touchMove);
        Free(ref keyState);
        Free(ref keyStateClientFirst);
        Free(ref char_Ladder);
        Free(ref char_WallRun);
        Free(ref char_BulletHit);
        Free(ref char_BulletBoomHit);
        Free(ref char_SkillHit);
        Free(ref bagOperation);
        Free(ref char_pos);
        Free(ref sign);
        Free(ref synObjID);
        Free(ref on_Hurt);
        Free(ref char_Board);
        Free(ref char_Swimming);
    }

    T Take<T>(string eventName, string? poolName = null) where T : CmdEvtBase, new()
    {
        T record = Pool.get<T>(poolName ?? typeof(T).Name);
        record.init(_char!, eventName);
        return record;
    }

    /// <summary>
    /// The record to fill. While the own one is being applied, another takes its place: handling a command may raise one of the same kind,
    /// and the outer one still needs its values.
    /// </summary>
    T Open<T>(ref T own) where T : CmdEvtBase, new()
    {
        if (!own.Applying)
            return own;
        T inner = Take<T>(own.cmd, own.poolname);
        inner.clientFirstIndex = own.clientFirstIndex;
        inner.lastCmdIndex = own.lastCmdIndex;
        inner.Outer = own;
        own = inner;
        return inner;
    }

    void Raise<T>(ref T own, bool isServerSync = false) where T : CmdEvtBase
    {
        T used = own;
        used.OnCmdEvent(isServerSync);
        Close(ref own, used);
    }

    void Apply<T>(ref T own) where T : CmdEvtBase
    {
        T used = own;
        used.DoCmdEvent();
        Close(ref own, used);
    }

    void Apply<T>(ref T own, int clientFirstIdx) where T : CmdEvtBase
    {
        T used = own;
        used.DoClientFirstCmdEvent(clientFirstIdx);
        Close(ref own, used);
    }

    static void Close<T>(ref T own, T used) where T : CmdEvtBase
    {
        if (used.Outer is not T outer || !ReferenceEquals(own, used))
            return;
        outer.clientFirstIndex = used.clientFirstIndex;
        outer.lastCmdIndex = used.lastCmdIndex;
        own = outer;
        used.recycleSelfImm();
    }

    static void Free<T>(ref T own) where T : CmdEvtBase
    {
        own.recycleSelfImm();
        own = null!;
    }
}
