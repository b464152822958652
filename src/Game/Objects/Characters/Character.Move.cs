namespace LastCamp.Game.Objects;

public partial class Character
{
    // Bots are swept this many logic steps ahead and then walk there without further collisions. People take the same steps everywhere as on their
    // own devices, or they would get stuck elsewhere.
    const int PreMoveCount = 4;

    const float Touch = 0.01f;

    public V3 endPos; // the end of the running sweep; zero for none
    public V3 FineEndPos; // where the last sweep led
    public MoveFlags moveflags; // of the last move of the capsule

    // The share of one logic step in the running sweep.
    V3 oneMoveDic;
    V3 lastPos, lastDic;
    int moveCount; // logic frames without sweeps

    /// <summary>The capsule that collides for the character.</summary>
    public CharacterController characterController { get; private set; } = null!;

    public CharacterController CC => characterController;

    /// <summary>
    /// This device shows the character before the others do. It doesn't on the way down from the air ship, or whoever flies beside him would be
    /// elsewhere here, and land elsewhere.
    /// </summary>
    internal bool IsAhead => charData.isMyPlayer && GetCurStateID() is not (GameEnum.CharState.Char_Dead or GameEnum.CharState.Char_AirShip)
        && charData.currentBaseAction is not (GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow);

    public override void OnMove(V3 dic, bool justOneMove)
    {
        bool server = GameSettings.IsServerPort;
        if (server && !charData.Is_AI && BattleManager.Instance?.BattlePhase == BattlePhase.Battle)
            BattleData.Instance.AddMoveDistance(charData.PvpId, dic);
        if (GameSettings.isMultiplayer && !server && GameSettings.Instance.UseNetSyncState && !IsSteeredHere)
            return;
        onSmoothMove(dic, justOneMove);
        endMoveflagsEvent();
    }

    public virtual void onSmoothMove(V3 dic, bool justOneMove)
    {
        if (characterController == null)
        {
            base.OnMove(dic, justOneMove);
            return;
        }
        if (justOneMove || !charData.Is_AI || GetCurStateID() == GameEnum.CharState.Char_Swimming || !SweepAhead(dic))
            MoveCapsule(dic);
    }

    /// <summary>
    /// Sweeps the capsule several logic steps ahead and notes the share of one step.
    /// False when the character landed on the way; it has then moved by one step only.
    /// </summary>
    public virtual bool characterControllerMove(V3 dic)
    {
        if (characterController == null)
            return true;
        lastPos = nodeTrans.Position;
        moveflags = characterController.Move(dic * PreMoveCount);
        endPos = FineEndPos = nodeTrans.Position;
        oneMoveDic = (endPos - lastPos) / PreMoveCount;
        if (!GetMovePart().IsJumping() || !characterController.Grounded)
            return true;
        nodeTrans.Position = lastPos;
        MoveCapsule(dic);
        moveCount = PreMoveCount;
        return false;
    }

    /// <summary>Stands ready to move, with nothing left of any move before.</summary>
    protected void InitMoves()
    {
        ForgetMoves();
        MovePart move = GetMovePart();
        move.Init();
        move.useGravityPower = move.isRotateLessSpeed = true;
        move.movePoint = 10000;
        move.rotateSpeed = charData.RotateSpeed;
        move.GravityPower = charData.GravityPower;
        initCharacterController();
    }

    /// <summary>
    /// His own device has shown this character ahead. Who dies or leaves the air ship falls alike everywhere, so nothing may be left of how he moved there.
    /// </summary>
    internal void GiveUpLead()
    {
        GetSkillPart().stopFrameOver(true, true);
        charData.isDashing = false;
        InitMoves();
        grounded = needFall = false;
        // Only a move tells the capsule whether it stands.
        characterController.Move(new V3(0, -Touch, 0));
    }

    public override void resetOneMoveDic() => oneMoveDic = default;

    public virtual void endMoveflagsEvent()
    {
        if (moveflags != 0)
            GetEvent().send(CharEvent.Move_Collide, moveflags);
    }

    /// <summary>No sweeps ahead for four seconds.</summary>
    public void KAzhuMoveCount() => moveCount = 4 * GameSettings.Instance.FixFrameRate;

    void MoveCapsule(V3 dic)
    {
        moveflags = characterController.Move(dic);
        // In thousandths, as places travel: a person's own device and all others then go on from the very same place.
        if (!charData.Is_AI && nodeTrans.Parent is null)
            nodeTrans.Position = MathHelper.VectorIToVectorF(MathHelper.VectorFToVectorI(nodeTrans.Position));
        FineEndPos = endPos = default;
        lastPos = nodeTrans.Position;
        endMoveflagsEvent();
    }

    // True when the step has been taken along a sweep.
    bool SweepAhead(V3 dic)
    {
        MovePart move = GetMovePart();
        if (moveCount > 0 || move.useYspeed || move.IsJumping())
        {
            if (moveCount > 0 && !move.useYspeed && !move.IsJumping())
                moveCount--;
            return false;
        }
        float step = SimMath.Length(dic);
        // After a stop nothing is left of the old sweep, even when the next step is the same.
        bool anew = dic != lastDic || endPos == default || oneMoveDic == default
            || SimMath.Distance(endPos, nodeTrans.Position) <= step + 0.1f;
        if (!anew)
        {
            nodeTrans.Position += oneMoveDic;
            return true;
        }
        lastDic = dic;
        if (!characterControllerMove(dic))
            return true;
        bool free = SimMath.Distance(lastPos, endPos) > step;
        nodeTrans.Position = lastPos;
        if (free)
            nodeTrans.Position += oneMoveDic;
        return free;
    }

    void ForgetMoves()
    {
        resetOneMoveDic();
        endPos = FineEndPos = lastPos = lastDic = default;
        moveCount = 0;
        moveflags = 0;
        syncLeepIsJumping = false;
        correctionLeft = correctionTime = 0;
        correction = correctionRest = default;
        findendPoint = findPathDirPos = default;
        fullPathFind = findPathAddEndPoint = false;
        tarList.Clear();
    }
}
