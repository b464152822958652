namespace LastCamp.Game.Objects;

public partial class Character
{
    // Nobody looks here.
    static V3 Parked => new(10000, 10000, 10000);

    public override void onGet()
    {
        if (skillPart is not null)
        {
            skillPart.Resume();
            skillPart.slowResume(1);
        }
        if (characterController != null)
            characterController.Enabled = true;
        charData = null!;
        dataNode = null!;
        groundInfo = default;
        base.onGet();
    }

    public override void recycleSelf()
    {
        linkJudgePart?.OnReset();
        base.recycleSelf();
    }

    public override void onRecycle()
    {
        Deafen();
        CameraManager.Instance?.Forget(this);
        SetDissolveAmount(0);
        CharId = 0;
        foreach (ISyncObj made in syncObjList.Values)
            made.OwnerLeft();
        syncObjList.Clear();
        if (charData != null)
        {
            charData.ctrlType = GameEnum.CtrlType.Null;
            charData.dirPos = default;
            charData.targetPosActionId = 0;
            charData.focusTarget = null;
        }
        ForgetMoves();
        skillPart?.Reset(true);
        skillPart?.ClearSkills();
        netSyncPart?.Release();
        netSyncPart = null;
        buffPart?.Reset();
        ravlenPart?.Reset();
        signPart?.Reset();
        cmdPart?.Reset();
        steryShopPart?.Init(this);
        linkJudgePart?.Init(this, judgeDead);
        if (m_FSM is not null && charData != null)
        {
            ChangeState(GameEnum.CharState.Char_Idle, null, false);
            m_FSM.Forget();
        }
        ctrl?.recycleSelf();
        ctrl = null;
        ForgetHits();
        StopLayer(ref aniUpPart);
        StopLayer(ref aniAddPart);
        base.onRecycle();
    }

    public override void onRelease()
    {
        bonePos = null;
        linkJudgePart?.Release();
        buffPart?.Release();
        ravlenPart?.Release();
        cmdPart?.Release();
        skillPart?.Release();
        (aniUpPart ?? spareUp)?.Release();
        (aniAddPart ?? spareAdd)?.Release();
        netSyncPart?.Release();
        signPart?.Reset();
        ctrl?.recycleSelf();
        m_FSM?.UnRegisterAllState();
        linkJudgePart = null;
        buffPart = null;
        ravlenPart = null;
        cmdPart = null;
        skillPart = null;
        aniUpPart = aniAddPart = spareUp = spareAdd = null;
        netSyncPart = null;
        signPart = null;
        steryShopPart = null;
        ctrl = null;
        m_FSM = null;
        syncObjList.Clear();
        AnimatorIKPart = null;
        animator = null;
        base.onRelease();
    }

    /// <summary>A character is never switched off, only brought in from where it was parked.</summary>
    public override void ShowGameObj()
    {
        nodeTrans.SetParent(null);
        if (animator)
            animator.Forget();
    }

    public override void HideGameObj()
    {
        if (nodeTrans == null)
            return;
        nodeTrans.Position = Parked;
        nodeTrans.SetParent(ObjManager.Instance.CharPoolNode);
        if (characterController != null)
            characterController.Enabled = false;
    }

    static void StopLayer(ref AniPart? layer)
    {
        layer?.stop();
        layer = null;
    }
}
