namespace LastCamp.Game.FrameSync;

/// <summary>The two fire buttons.</summary>
public sealed class CmdEvt_Attack() : CmdEvt<CmdEvt_Attack>(SynCmdType.Attack, predicted: true)
{
    public bool isDown;
    public bool isLeftDown;
    public int downClientFrame;
    public int upClientFrame;
    public int keepClientFrame;
    public int CurrentMagzine;
    public bool needCoverClientMyPlayer;

    // The raising side times the press here: applying a command overwrites the character's own copy.
    int pressed;

    public override bool Do_CmdEvent()
    {
        Player player = character!;
        CharData data = player.charData;
        if (data.isBeginNoCtrl)
            return false;
        data.Btn_Fire = isDown;
        data.Btn_LeftFire = isLeftDown;
        data.btnCFireDownFrame = downClientFrame;
        data.btnCFireUpFrame = upClientFrame;
        data.btnCFireKeepFrame = keepClientFrame;
        if (!isDown && !isLeftDown && data.isMyPlayer && player.weaponSystem?.getActiveGun() is { } gun)
            player.GetCmdPart().On_KeyState(GameEnum.KeyInput.SyncBullet, gun.gunD.CurrentMagzine, 0);
        return true;
    }

    protected override void Encode(BattleCmdMsg m)
    {
        int now = ObjManager.CurrRenderFrameId;
        if (isDown || isLeftDown)
        {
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
        m.Value1 = Flag(isDown);
        m.Value2 = Flag(isLeftDown);
        m.Value3 = downClientFrame;
        m.Value4 = upClientFrame;
        m.Value5 = keepClientFrame;
        if (!isDown && !isLeftDown)
            pressed = 0;
    }
}
