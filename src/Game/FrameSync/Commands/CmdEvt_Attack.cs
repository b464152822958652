namespace LastCamp.Game.FrameSync;

/// <summary>The two fire buttons.</summary>
public sealed class CmdEvt_Attack() : CmdEvt<CmdEvt_Attack>(SynCmdType.Attack, CharEvent.On_Attack, predicted: true)
{
    public bool isDown;
    public bool isLeftDown;
    public int downClientFrame;
    public int upClientFrame;
    public int keepClientFrame;
    public int CurrentMagzine;
    public bool needCoverClientMyPlayer;

    /// <summary>What the player had in hand as he pulled; 0 where that doesn't matter, or was about to change.</summary>
    int held;

    // The raising side times the press here: applying a command overwrites the character's own copy.
    int pressed;

    internal CmdEvt_Attack Set(bool isDown, bool isLeftDown, int down, int up, int keep, int magazine, bool cover)
    {
        this.isDown = isDown;
        this.isLeftDown = isLeftDown;
        downClientFrame = down;
        upClientFrame = up;
        keepClientFrame = keep;
        CurrentMagzine = magazine;
        needCoverClientMyPlayer = cover;
        held = 0;
        return this;
    }

    public override bool Do_CmdEvent()
    {
        Player player = character!;
        CharData data = player.charData;
        data.PullsTrigger = false;
        if (data.isBeginNoCtrl)
            return false;
        if (isDown || isLeftDown)
            SyncServerGameFrame.Instance?.Claims.Pull(player);
        data.Btn_Fire = isDown;
        data.Btn_LeftFire = isLeftDown;
        data.btnCFireDownFrame = downClientFrame;
        data.btnCFireUpFrame = upClientFrame;
        data.btnCFireKeepFrame = keepClientFrame;
        if (!isDown && !isLeftDown && data.isMyPlayer)
            player.weaponSystem?.getActiveGun()?.TellCount();
        // A gun that he fires on his device may be gone on the server already. He would strike with his blade.
        return held == 0 || held == player.weaponSystem?.IdInHand || HasSwapped(player);
    }

    /// <summary>
    /// He has another gun in its place. On his device he gets it after he has pulled, and fires on with that. While he bends down for it, that follows by
    /// itself.
    /// </summary>
    bool HasSwapped(Player player) => player.charData.currentBaseAction != GameEnum.ActionLabel.PickUp && player.weaponSystem?.GetGunOnHand() is not null
        && ObjManager.Instance.GetWeaponByPvpId(held) is Gun replaced && replaced.ownerPlayer != player;

    public override BattleCmdMsg? creatCmd()
    {
        int now = ObjManager.CurrRenderFrameId;
        if (isDown || isLeftDown)
        {
            character!.charData.PullsTrigger = true;
            if (SyncClientGameFrame.Instance is { AsksHands: false })
                held = character.weaponSystem.IdInHand;
            if (pressed == 0)
            {
                pressed = now;
                upClientFrame = 0;
                keepClientFrame = 0;
            }
        }
        else
        {
            upClientFrame = now;
            keepClientFrame = pressed == 0 ? 0 : now - pressed;
        }
        downClientFrame = pressed;
        if (!isDown && !isLeftDown)
            pressed = 0;
        return base.creatCmd();
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref isDown);
        v.Next(ref isLeftDown);
        v.Next(ref downClientFrame);
        v.Next(ref upClientFrame);
        v.Next(ref keepClientFrame);
        v.Next(ref CurrentMagzine);
        v.Next(ref needCoverClientMyPlayer);
        v.Next(ref held);
    }
}

public sealed partial class CmdPart
{
    public void On_Attack(int isDown, int isLeftDown) => Raise(Input<CmdEvt_Attack>()?.Set(isDown == 1, isLeftDown == 1, 0, 0, 0, 0, false));

    public void Do_Attack(int clientFirstIdx, int isDown, int isLeftDown, int downClientFrame, int upClientFrame, int keepClientFrame, int CurrentMagzine, int needCoverClientMyPlayer) =>
        Apply(Open<CmdEvt_Attack>()?.Set(isDown == 1, isLeftDown == 1, downClientFrame, upClientFrame, keepClientFrame, CurrentMagzine, needCoverClientMyPlayer == 1), clientFirstIdx);
}
