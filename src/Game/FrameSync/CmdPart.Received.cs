namespace LastCamp.Game.FrameSync;

public sealed partial class CmdPart
{
    public void Do_Joy_Move(int clientFirstIdx, V3 pos, bool isDash, bool isPointMove, float JoyAngle, bool resetMoveByList)
    {
        if (_char is null)
            return;
        Open(ref joy_Move).Set(pos, isDash, isPointMove, JoyAngle, resetMoveByList);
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
        Open(ref keyState).Set(keyType, value1, value2);
        Apply(ref keyState);
    }

    public void Do_KeyStateClientFirst(int clientFirstIdx, int keyType, int value1, int value2)
    {
        if (_char is null)
            return;
        Open(ref keyStateClientFirst).Set(keyType, value1, value2);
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
        Open(ref sign).Set(SignPoint, Pvpid, SignType, ItemId, ItemPvpid);
        Apply(ref sign);
    }

    public void DO_BagOperation(int operationType, int value1, int value2, int value3)
    {
        if (_char is null)
            return;
        Open(ref bagOperation).Set(operationType, value1, value2, value3);
        Apply(ref bagOperation);
    }

    public void Do_Char_SpringBoard(int clientFirstIdx, float upPower)
    {
        if (_char is null)
            return;
        Open(ref char_Board).SetSpring(upPower);
        Apply(ref char_Board, clientFirstIdx);
    }

    public void Do_Char_SideBoard(int clientFirstIdx, float upPower, float sidePower, V3 dir)
    {
        if (_char is null)
            return;
        Open(ref char_Board).SetSide(upPower, sidePower, dir);
        Apply(ref char_Board, clientFirstIdx);
    }

    public void Do_Char_BuffBoard(int clientFirstIdx, int buffId)
    {
        if (_char is null)
            return;
        Open(ref char_Board).SetBuff(buffId);
        Apply(ref char_Board, clientFirstIdx);
    }

    public void Do_Char_Portal(int clientFirstIdx, int id, int instanceId)
    {
        if (_char is null)
            return;
        Open(ref char_Board).SetPortal(id, instanceId);
        Apply(ref char_Board, clientFirstIdx);
    }

    public void Do_Char_Swimming(int clientFirstIdx, float depth, float idleY, float moveY, float waterY)
    {
        if (_char is null)
            return;
        Open(ref char_Swimming).Set(depth, idleY, moveY, waterY);
        Apply(ref char_Swimming, clientFirstIdx);
    }

    public void Do_Char_Ladder(int clientFirstIdx, V3 startPos, float rotationY, float height)
    {
        if (_char is null)
            return;
        Open(ref char_Ladder).Set(startPos, rotationY, height);
        Apply(ref char_Ladder, clientFirstIdx);
    }

    public void Do_Char_WallRun(int clientFirstIdx, V3 forward, V3 startPoint, int wallDirection)
    {
        if (_char is null)
            return;
        Open(ref char_WallRun).Set(forward, startPoint, wallDirection);
        Apply(ref char_WallRun, clientFirstIdx);
    }

    public void Do_Char_BulletHit(int atkItemPvpId, int distance, int hitPos, int beaterPvpId, V3 hitPoint)
    {
        if (_char is null)
            return;
        Open(ref char_BulletHit).Set(atkItemPvpId, distance, hitPos, beaterPvpId, hitPoint);
        Apply(ref char_BulletHit);
    }

    public void Do_Char_BulletBoomHit(int skillActionId, int dirX, V3 hitPoint)
    {
        if (_char is null)
            return;
        Open(ref char_BulletBoomHit).Set(skillActionId, dirX, hitPoint);
        Apply(ref char_BulletBoomHit);
    }

    public void Do_Char_SkillHit(int actionLabelId, int skillActionId, int dirX, int beaterPvpId, V3 hitPoint)
    {
        if (_char is null)
            return;
        Open(ref char_SkillHit).Set(actionLabelId, skillActionId, dirX, beaterPvpId, hitPoint);
        Apply(ref char_SkillHit);
    }

    public void Do_SyncObjID(BattleCmdMsg oneCmd)
    {
        if (_char is null)
            return;
        var pos = new V3(oneCmd.Value3 / 1000f, oneCmd.Value4 / 1000f, oneCmd.Value5 / 1000f);
        Open(ref synObjID).Set(oneCmd.Value1, oneCmd.Value2, pos, oneCmd.Value6, oneCmd.SerValue1, oneCmd.SerValue2, oneCmd.SerValue3, oneCmd.SerValue4, oneCmd.SerValue5);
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
}
