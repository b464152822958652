namespace LastCamp.Game.FrameSync;

/// <summary>
/// The one entry for everything that changes a player's character by command. Controllers, bots, weapons, states and triggers raise
/// commands with the On_ operations; the frame executor applies received ones with the Do_ operations.
/// </summary>
public sealed class CmdPart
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

    // Input: dead characters ignore it.

    public void On_Joy_Move(V3 pos, bool isDash, bool isPointMove, float JoyAngle, bool resetMoveByList)
    {
        if (!Listens)
            return;
        Fill(Open(ref joy_Move), pos, isDash, isPointMove, JoyAngle, resetMoveByList);
        Raise(ref joy_Move);
    }

    public void On_Joy_Up(bool chkDashing)
    {
        if (!Listens)
            return;
        Open(ref joy_Up).chkDashing = chkDashing;
        Raise(ref joy_Up);
    }

    public void On_MouseMove(float deltaX, float deltaY, float cameraCtrlH, float cameraCtrlV, float LookAtRotX, float LookAtRotY, float LookAtRotZ)
    {
        if (!Listens)
            return;
        Open(ref mouseMove).Set(deltaX, deltaY, cameraCtrlH, cameraCtrlV, LookAtRotX, LookAtRotY, LookAtRotZ);
        Raise(ref mouseMove);
    }

    public void On_TouchMove(float deltaX, float deltaY, float cameraCtrlH, float cameraCtrlV, float LookAtRotX, float LookAtRotY, float LookAtRotZ)
    {
        if (!Listens)
            return;
        Open(ref touchMove).Set(deltaX, deltaY, cameraCtrlH, cameraCtrlV, LookAtRotX, LookAtRotY, LookAtRotZ);
        Raise(ref touchMove);
    }

    public void On_KeyState(int keyType, int value1, int value2)
    {
        if (!Listens)
            return;
        Fill(Open(ref keyState), keyType, value1, value2);
        Raise(ref keyState);
    }

    public void On_KeyStateClientFirst(int keyType, int value1, int value2)
    {
        if (!Listens)
            return;
        Fill(Open(ref keyStateClientFirst), keyType, value1, value2);
        Raise(ref keyStateClientFirst);
    }

    /// <summary>The jump button; only 1 means pressed.</summary>
    public void On_Jump(int isDown)
    {
        if (!Listens)
            return;
        CmdEvt_Jump e = Open(ref key_jump);
        e.isDown = isDown == 1;
        e.clientFrame = ObjManager.CurrRenderFrameId;
        Raise(ref key_jump);
    }

    public void On_Aimming(int isDown)
    {
        if (!Listens)
            return;
        CmdEvt_Aimming e = Open(ref key_Aimming);
        e.isDown = isDown == 1;
        e.clientFrame = ObjManager.CurrRenderFrameId;
        Raise(ref key_Aimming);
    }

    public void On_Attack(int isDown, int isLeftDown)
    {
        if (!Listens)
            return;
        CmdEvt_Attack e = Open(ref key_Attack);
        e.isDown = isDown == 1;
        e.isLeftDown = isLeftDown == 1;
        Raise(ref key_Attack);
    }

    /// <summary>Tells others where the character stands; the battle server can force it.</summary>
    public void On_Sync_Pos(bool isServerSync)
    {
        if (!Listens)
            return;
        Open(ref char_pos).syncPos = _char!.trans.Position;
        Raise(ref char_pos, isServerSync);
    }

    // What happens to the character or its things: the dead raise these, too.

    public void On_SyncObjID(int syncObjID, V3 pos, int value1, int value2, int value3, int value4, int value5, int value6)
    {
        if (_char is null)
            return;
        Fill(Open(ref synObjID), _char.charData.SyncObjID, syncObjID, pos, value1, value2, value3, value4, value5, value6);
        Raise(ref synObjID);
    }

    public void On_Sign(V3 SignPoint, int Pvpid, int SignType, int ItemId, int ItemPvpid)
    {
        if (_char is null)
            return;
        Fill(Open(ref sign), SignPoint, Pvpid, SignType, ItemId, ItemPvpid);
        Raise(ref sign);
    }

    public void On_BagOperation(int operationType, int value1, int value2, int value3)
    {
        if (_char is null)
            return;
        Fill(Open(ref bagOperation), operationType, value1, value2, value3);
        Raise(ref bagOperation);
    }

    public void On_Char_SpringBoard(float upPower)
    {
        if (_char is null)
            return;
        FillSpring(Open(ref char_Board), upPower);
        Raise(ref char_Board);
    }

    public void On_Char_SideBoard(float upPower, float sidePower, V3 dir)
    {
        if (_char is null)
            return;
        FillSide(Open(ref char_Board), upPower, sidePower, dir);
        Raise(ref char_Board);
    }

    public void On_Char_BuffBoard(int buffId)
    {
        if (_char is null)
            return;
        FillBuff(Open(ref char_Board), buffId);
        Raise(ref char_Board);
    }

    public void On_Char_Portal(int id, int instanceId)
    {
        if (_char is null)
            return;
        FillPortal(Open(ref char_Board), id, instanceId);
        Raise(ref char_Board);
    }

    public void On_Char_Swimming(float depth, float idleY, float moveY, float waterY)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_Swimming), depth, idleY, moveY, waterY);
        Raise(ref char_Swimming);
    }

    public void On_Char_Ladder(V3 startPos, float rotationY, float height)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_Ladder), startPos, rotationY, height);
        Raise(ref char_Ladder);
    }

    public void On_Char_WallRun(V3 forward, V3 startPoint, int wallDirection)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_WallRun), forward, startPoint, wallDirection);
        Raise(ref char_WallRun);
    }

    public void On_Char_BulletHit(int atkItemPvpId, int distance, int hitPos, int beaterPvpId, V3 hitPoint)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_BulletHit), atkItemPvpId, distance, hitPos, beaterPvpId, hitPoint);
        Raise(ref char_BulletHit);
        if (GameSettings.Instance.playMode != GameEnum.PlayMode.SingleMode && _char.isCamTarget() && InputSetting.Instance.NeedShowDamgeText)
            DamageHelper.GunDamage_PreShow(atkItemPvpId, _char.charData.PvpId, distance, (GameEnum.HitPos)hitPos, beaterPvpId, hitPoint);
    }

    public void On_Char_BulletBoomHit(int skillActionId, int dirX, V3 hitPoint)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_BulletBoomHit), skillActionId, dirX, hitPoint);
        Raise(ref char_BulletBoomHit);
    }

    public void On_Char_SkillHit(int actionLabelId, int skillActionId, int dirX, int beaterPvpId, V3 hitPoint)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_SkillHit), actionLabelId, skillActionId, dirX, beaterPvpId, hitPoint);
        Raise(ref char_SkillHit);
    }

    // Received commands.

    public void Do_Joy_Move(int clientFirstIdx, V3 pos, bool isDash, bool isPointMove, float JoyAngle, bool resetMoveByList)
    {
        if (_char is null)
            return;
        Fill(Open(ref joy_Move), pos, isDash, isPointMove, JoyAngle, resetMoveByList);
        Apply(ref joy_Move, clientFirstIdx);
    }

    public void Do_Joy_Up(int clientFirstIdx, bool chkDashing)
    {
        if (_char is null)
            return;
        Open(ref joy_Up).chkDashing = chkDashing;
        Apply(ref joy_Up, clientFirstIdx);
    }

    public void Do_MouseMove(float deltaX, float deltaY, float cameraCtrlH, float cameraCtrlV, float LookAtRotX, float LookAtRotY, float LookAtRotZ)
    {
        if (_char is null)
            return;
        Open(ref mouseMove).Set(deltaX, deltaY, cameraCtrlH, cameraCtrlV, LookAtRotX, LookAtRotY, LookAtRotZ);
        Apply(ref mouseMove);
    }

    public void Do_TouchMove(float deltaX, float deltaY, float cameraCtrlH, float cameraCtrlV, float LookAtRotX, float LookAtRotY, float LookAtRotZ)
    {
        if (_char is null)
            return;
        Open(ref touchMove).Set(deltaX, deltaY, cameraCtrlH, cameraCtrlV, LookAtRotX, LookAtRotY, LookAtRotZ);
        Apply(ref touchMove);
    }

    public void Do_KeyState(int keyType, int value1, int value2, int index)
    {
        if (_char is null)
            return;
        Fill(Open(ref keyState), keyType, value1, value2);
        Apply(ref keyState);
    }

    public void Do_KeyStateClientFirst(int clientFirstIdx, int keyType, int value1, int value2)
    {
        if (_char is null)
            return;
        Fill(Open(ref keyStateClientFirst), keyType, value1, value2);
        Apply(ref keyStateClientFirst, clientFirstIdx);
    }

    public void Do_Jump(int clientFirstIdx, int isDown, int clientFrame)
    {
        if (_char is null)
            return;
        CmdEvt_Jump e = Open(ref key_jump);
        e.isDown = isDown == 1;
        e.clientFrame = clientFrame;
        Apply(ref key_jump, clientFirstIdx);
    }

    public void Do_Aimming(int clientFirstIdx, int isDown, int clientFrame)
    {
        if (_char is null)
            return;
        CmdEvt_Aimming e = Open(ref key_Aimming);
        e.isDown = isDown == 1;
        e.clientFrame = clientFrame;
        Apply(ref key_Aimming, clientFirstIdx);
    }

    public void Do_Attack(int clientFirstIdx, int isDown, int isLeftDown, int downClientFrame, int upClientFrame, int keepClientFrame, int CurrentMagzine, int needCoverClientMyPlayer)
    {
        if (_char is null)
            return;
        CmdEvt_Attack e = Open(ref key_Attack);
        e.isDown = isDown == 1;
        e.isLeftDown = isLeftDown == 1;
        e.downClientFrame = downClientFrame;
        e.upClientFrame = upClientFrame;
        e.keepClientFrame = keepClientFrame;
        e.CurrentMagzine = CurrentMagzine;
        e.needCoverClientMyPlayer = needCoverClientMyPlayer == 1;
        Apply(ref key_Attack, clientFirstIdx);
    }

    public void Do_Sign(V3 SignPoint, int Pvpid, int SignType, int ItemId, int ItemPvpid)
    {
        if (_char is null)
            return;
        Fill(Open(ref sign), SignPoint, Pvpid, SignType, ItemId, ItemPvpid);
        Apply(ref sign);
    }

    public void DO_BagOperation(int operationType, int value1, int value2, int value3)
    {
        if (_char is null)
            return;
        Fill(Open(ref bagOperation), operationType, value1, value2, value3);
        Apply(ref bagOperation);
    }

    public void Do_Char_SpringBoard(int clientFirstIdx, float upPower)
    {
        if (_char is null)
            return;
        FillSpring(Open(ref char_Board), upPower);
        Apply(ref char_Board, clientFirstIdx);
    }

    public void Do_Char_SideBoard(int clientFirstIdx, float upPower, float sidePower, V3 dir)
    {
        if (_char is null)
            return;
        FillSide(Open(ref char_Board), upPower, sidePower, dir);
        Apply(ref char_Board, clientFirstIdx);
    }

    public void Do_Char_BuffBoard(int clientFirstIdx, int buffId)
    {
        if (_char is null)
            return;
        FillBuff(Open(ref char_Board), buffId);
        Apply(ref char_Board, clientFirstIdx);
    }

    public void Do_Char_Portal(int clientFirstIdx, int id, int instanceId)
    {
        if (_char is null)
            return;
        FillPortal(Open(ref char_Board), id, instanceId);
        Apply(ref char_Board, clientFirstIdx);
    }

    public void Do_Char_Swimming(int clientFirstIdx, float depth, float idleY, float moveY, float waterY)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_Swimming), depth, idleY, moveY, waterY);
        Apply(ref char_Swimming, clientFirstIdx);
    }

    public void Do_Char_Ladder(int clientFirstIdx, V3 startPos, float rotationY, float height)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_Ladder), startPos, rotationY, height);
        Apply(ref char_Ladder, clientFirstIdx);
    }

    public void Do_Char_WallRun(int clientFirstIdx, V3 forward, V3 startPoint, int wallDirection)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_WallRun), forward, startPoint, wallDirection);
        Apply(ref char_WallRun, clientFirstIdx);
    }

    public void Do_Char_BulletHit(int atkItemPvpId, int distance, int hitPos, int beaterPvpId, V3 hitPoint)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_BulletHit), atkItemPvpId, distance, hitPos, beaterPvpId, hitPoint);
        Apply(ref char_BulletHit);
    }

    public void Do_Char_BulletBoomHit(int skillActionId, int dirX, V3 hitPoint)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_BulletBoomHit), skillActionId, dirX, hitPoint);
        Apply(ref char_BulletBoomHit);
    }

    public void Do_Char_SkillHit(int actionLabelId, int skillActionId, int dirX, int beaterPvpId, V3 hitPoint)
    {
        if (_char is null)
            return;
        Fill(Open(ref char_SkillHit), actionLabelId, skillActionId, dirX, beaterPvpId, hitPoint);
        Apply(ref char_SkillHit);
    }

    public void Do_SyncObjID(BattleCmdMsg oneCmd)
    {
        if (_char is null)
            return;
        var pos = new V3(oneCmd.Value3 / 1000f, oneCmd.Value4 / 1000f, oneCmd.Value5 / 1000f);
        Fill(Open(ref synObjID), oneCmd.Value1, oneCmd.Value2, pos, oneCmd.Value6, oneCmd.SerValue1, oneCmd.SerValue2, oneCmd.SerValue3, oneCmd.SerValue4, oneCmd.SerValue5);
        Apply(ref synObjID);
    }

    public void Do_Sync_Pos()
    {
        if (_char is not null)
            Apply(ref char_pos);
    }

    /// <summary>Lets the character's state react to a hit at once; this never travels.</summary>
    public void Do_On_Hurt()
    {
        if (_char is null)
            return;
        Open(ref on_Hurt);
        Apply(ref on_Hurt);
    }

    static void Fill(CmdEvt_Joy_Move e, V3 pos, bool isDash, bool isPointMove, float JoyAngle, bool resetMoveByList)
    {
        e.pos = pos;
        e.isDash = isDash;
        e.isPointMove = isPointMove;
        e.JoyAngle = JoyAngle;
        e.resetMoveByList = resetMoveByList;
    }

    static void Fill(CmdEvt_KeyState e, int keyType, int value1, int value2)
    {
        e.keyType = keyType;
        e.value1 = value1;
        e.value2 = value2;
    }

    static void Fill(CmdEvt_SyncObjID e, int next, int id, V3 pos, int v1, int v2, int v3, int v4, int v5, int v6)
    {
        e.idxSyncObjID = next;
        e.syncObjID = id;
        e.pos = pos;
        e.value1 = v1;
        e.value2 = v2;
        e.value3 = v3;
        e.value4 = v4;
        e.value5 = v5;
        e.value6 = v6;
    }

    static void Fill(CmdEvt_Sign e, V3 point, int pvpId, int type, int itemId, int itemPvpId)
    {
        e.SignPoint = point;
        e.PvpId = pvpId;
        e.SignType = type;
        e.ItemId = itemId;
        e.ItemPvpid = itemPvpId;
    }

    static void Fill(CmdEvt_BagOperation e, int type, int v1, int v2, int v3)
    {
        e.operationType = type;
        e.value1 = v1;
        e.value2 = v2;
        e.value3 = v3;
    }

    static void FillSpring(CmdEvt_Char_Board e, float upPower)
    {
        e.boardType = GameEnum.BoardType.Spring;
        e.UpPower = upPower;
    }

    static void FillSide(CmdEvt_Char_Board e, float upPower, float sidePower, V3 dir)
    {
        e.boardType = GameEnum.BoardType.Side;
        e.UpPower = upPower;
        e.SidePower = sidePower;
        e.direction = dir;
    }

    static void FillBuff(CmdEvt_Char_Board e, int buffId)
    {
        e.boardType = GameEnum.BoardType.Buff;
        e.BuffId = buffId;
    }

    static void FillPortal(CmdEvt_Char_Board e, int id, int instanceId)
    {
        e.boardType = GameEnum.BoardType.Portal;
        e.BuffId = id;
        e.InstanceId = instanceId;
    }

    static void Fill(CmdEvt_Char_Swimming e, float depth, float idleY, float moveY, float waterY)
    {
        e.waterDepth = depth;
        e.waterIdlePosY = idleY;
        e.waterMovePosY = moveY;
        e.currentWaterPosY = waterY;
    }

    static void Fill(CmdEvt_Char_Ladder e, V3 startPos, float rotationY, float height)
    {
        e.startPos = startPos;
        e.rotationY = rotationY;
        e.height = height;
    }

    static void Fill(CmdEvt_Char_WallRun e, V3 forward, V3 startPoint, int wallDirection)
    {
        e.forward = forward;
        e.startPoint = startPoint;
        e.wallDirection = wallDirection;
    }

    static void Fill(CmdEvt_Char_BulletHit e, int weapon, int distance, int hitPos, int victim, V3 point)
    {
        e.atkItemPvpId = weapon;
        e.distance = distance;
        e.hitPos = hitPos;
        e.beaterPvpId = victim;
        e.hitPoint = point;
    }

    static void Fill(CmdEvt_Char_BulletBoomHit e, int skillActionId, int dirX, V3 point)
    {
        e.skillActionId = skillActionId;
        e.dirX = dirX;
        e.hitPoint = point;
    }

    static void Fill(CmdEvt_Char_SkillHit e, int label, int skillActionId, int dirX, int victim, V3 point)
    {
        e.actionLabelId = label;
        e.skillActionId = skillActionId;
        e.dirX = dirX;
        e.beaterPvpId = victim;
        e.hitPoint = point;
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
