namespace LastCamp.Game.FrameSync;

public sealed partial class CmdPart
{
    // Input: dead characters ignore it.

    public void On_Joy_Move(V3 pos, bool isDash, bool isPointMove, float JoyAngle, bool resetMoveByList)
    {
        if (!Listens)
            return;
        Open(ref joy_Move).Set(pos, isDash, isPointMove, JoyAngle, resetMoveByList);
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
        Open(ref keyState).Set(keyType, value1, value2);
        Raise(ref keyState);
    }

    public void On_KeyStateClientFirst(int keyType, int value1, int value2)
    {
        if (!Listens)
            return;
        Open(ref keyStateClientFirst).Set(keyType, value1, value2);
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
        Open(ref synObjID).Set(_char.charData.SyncObjID, syncObjID, pos, value1, value2, value3, value4, value5, value6);
        Raise(ref synObjID);
    }

    public void On_Sign(V3 SignPoint, int Pvpid, int SignType, int ItemId, int ItemPvpid)
    {
        if (_char is null)
            return;
        Open(ref sign).Set(SignPoint, Pvpid, SignType, ItemId, ItemPvpid);
        Raise(ref sign);
    }

    public void On_BagOperation(int operationType, int value1, int value2, int value3)
    {
        if (_char is null)
            return;
        Open(ref bagOperation).Set(operationType, value1, value2, value3);
        Raise(ref bagOperation);
    }

    public void On_Char_SpringBoard(float upPower)
    {
        if (_char is null)
            return;
        Open(ref char_Board).SetSpring(upPower);
        Raise(ref char_Board);
    }

    public void On_Char_SideBoard(float upPower, float sidePower, V3 dir)
    {
        if (_char is null)
            return;
        Open(ref char_Board).SetSide(upPower, sidePower, dir);
        Raise(ref char_Board);
    }

    public void On_Char_BuffBoard(int buffId)
    {
        if (_char is null)
            return;
        Open(ref char_Board).SetBuff(buffId);
        Raise(ref char_Board);
    }

    public void On_Char_Portal(int id, int instanceId)
    {
        if (_char is null)
            return;
        Open(ref char_Board).SetPortal(id, instanceId);
        Raise(ref char_Board);
    }

    public void On_Char_Swimming(float depth, float idleY, float moveY, float waterY)
    {
        if (_char is null)
            return;
        Open(ref char_Swimming).Set(depth, idleY, moveY, waterY);
        Raise(ref char_Swimming);
    }

    public void On_Char_Ladder(V3 startPos, float rotationY, float height)
    {
        if (_char is null)
            return;
        Open(ref char_Ladder).Set(startPos, rotationY, height);
        Raise(ref char_Ladder);
    }

    public void On_Char_WallRun(V3 forward, V3 startPoint, int wallDirection)
    {
        if (_char is null)
            return;
        Open(ref char_WallRun).Set(forward, startPoint, wallDirection);
        Raise(ref char_WallRun);
    }

    public void On_Char_BulletHit(int atkItemPvpId, int distance, int hitPos, int beaterPvpId, V3 hitPoint)
    {
        if (_char is null)
            return;
        Open(ref char_BulletHit).Set(atkItemPvpId, distance, hitPos, beaterPvpId, hitPoint);
        Raise(ref char_BulletHit);
        if (GameSettings.Instance.playMode != GameEnum.PlayMode.SingleMode && _char.isCamTarget() && InputSetting.Instance.NeedShowDamgeText)
            DamageHelper.GunDamage_PreShow(atkItemPvpId, _char.charData.PvpId, distance, (GameEnum.HitPos)hitPos, beaterPvpId, hitPoint);
    }

    public void On_Char_BulletBoomHit(int skillActionId, int dirX, V3 hitPoint)
    {
        if (_char is null)
            return;
        Open(ref char_BulletBoomHit).Set(skillActionId, dirX, hitPoint);
        Raise(ref char_BulletBoomHit);
    }

    public void On_Char_SkillHit(int actionLabelId, int skillActionId, int dirX, int beaterPvpId, V3 hitPoint)
    {
        if (_char is null)
            return;
        Open(ref char_SkillHit).Set(actionLabelId, skillActionId, dirX, beaterPvpId, hitPoint);
        Raise(ref char_SkillHit);
    }
}
