namespace LastCamp.Game.Actions.Library;

/// <summary>Working the bolt after a shot. The argument tells whether the shot was fired through the scope.</summary>
public sealed class PullingPlug : PlayerAction
{
    float completeTime;
    bool isScopeAiming;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        completeTime = MathF.Max(0.1f, 0.4f * Data.GetGunProp(GameEnum.GunBuffPropType.ReloadSpeed, GameEnum.Weapon_GunType.SR));
        isScopeAiming = args[0].Bool;
        Arms.Play("PullPlug_AWP", 0, 0.8f, 2, 0, 1, true, false);
        if (Weapons.getActiveGun() is { } gun)
            SoundManager.PlayBolt(gun);
    }

    internal override int FramesLeft => (int)(completeTime / Step) + 1;

    public override void Update()
    {
        base.Update();
        completeTime -= Step;
        if (completeTime <= 0)
            Start(isScopeAiming && (Data.Btn_Fire || Data.Btn_Aim) ? nameof(ScopeAiming) : nameof(UpIdle));
    }
}
