namespace LastCamp.Game.Actions.Library;

/// <summary>Resting hands; everything the upper body does returns to it.</summary>
public sealed class UpIdle : PlayerAction
{
    const int FramesBetweenChecks = 8;

    Gun? gun;
    int lastCheckBlockFrame;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        Arms.Play("UpIdle", 0, 0.1f, 1, 0.1f, 0, false, false);
        gun = Weapons.getActiveGun();
    }

    /// <summary>Looks now and then whether a wall blocks the gun: bots ask for it, and the viewer sees a sign.</summary>
    public override void Update()
    {
        base.Update();
        if (player.GetCurStateID() == GameEnum.CharState.Char_NearDeath)
            return;
        if (gun is null)
        {
            gun = Weapons.getActiveGun();
            return;
        }
        int now = ObjManager.CurrRenderFrameId;
        if (!gun.itemData.ItemOnHand)
        {
            gun = Weapons.getActiveGun();
        }
        else if (now >= lastCheckBlockFrame + FramesBetweenChecks)
        {
            Weapons.CheckforBlockedAim();
            lastCheckBlockFrame = now;
        }
    }

    public override void onRecycle()
    {
        gun = null;
        lastCheckBlockFrame = 0;
        base.onRecycle();
    }
}
