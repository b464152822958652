namespace LastCamp.Game.Actions.Library;

/// <summary>Staying afloat: no gravity, the body eased to a height at the surface, ripples round it.</summary>
public abstract class SwimmingAction : PlayerAction
{
    const float Slow = 0.65f;
    const float AboveWater = 0.02f;

    EffectBase? bodyEffect;

    protected float offsetY;

    protected SwimmingAction(Stick listens) : base(listens) => isLoop = true;

    protected void Float(bool along)
    {
        Mover.useYspeed = false;
        Mover.useGravityPower = false;
        offsetY = player.AssistComponet.GetWaterPositionY(along);
    }

    protected void SetSwimSpeed(float gait)
    {
        obj!.moveSpeed = gait;
        Mover.speed = gait * Slow;
    }

    protected void ShowRipples(int effectId, bool attached)
    {
        if (bodyEffect is not null)
            return;
        bodyEffect = ObjManager.Instance.CreatEffectById(effectId, null, GameEnum.EffectType.Effect, true);
        if (bodyEffect is null)
            return;
        bodyEffect.SeeDic = 100;
        if (attached)
            bodyEffect.SetParent(player.nodeTrans, true);
        bodyEffect.nodeTrans.Position = AtSurface;
        bodyEffect.checkInView();
    }

    V3 AtSurface
    {
        get
        {
            V3 at = player.nodeTrans.Position;
            return new V3(at.X, player.AssistComponet.CurrentWaterPosY + AboveWater, at.Z);
        }
    }

    protected void EaseHeight()
    {
        V3 at = player.nodeTrans.Position;
        if (at.Y == offsetY)
            return;
        float height = SimMath.Lerp(at.Y, offsetY, ObjManager.CurrentTweenDeltaTime * 30);
        // A steep bank rises faster than the water gets shallow: whoever were pulled down there would swim into the land.
        V3 above = at with { Y = MathF.Max(at.Y, height) + Data.BodyHeight };
        if (Physics.Ray(above, new V3(0, -1, 0), out Hit ground, Data.BodyHeight * 2, LayerHelper.GetGroundLayerMask()) && ground.Point.Y > height)
            height = ground.Point.Y;
        player.nodeTrans.Position = at with { Y = height };
    }

    protected void MoveRipples()
    {
        if (bodyEffect is null)
            return;
        V3 surface = AtSurface;
        if (bodyEffect.nodeTrans.Position.Y != surface.Y)
            bodyEffect.nodeTrans.Position = surface;
    }

    void EndRipples()
    {
        bodyEffect?.Dead();
        bodyEffect = null;
    }

    public override void executeSwichAction()
    {
        if (player.GetSkillPart().NextBaseActionName is not (nameof(Swimming) or nameof(SwimmingMove) or nameof(SwimmingSlowMove)))
        {
            Mover.useYspeed = true;
            Mover.useGravityPower = true;
        }
        EndRipples();
    }

    public override void onRecycle()
    {
        EndRipples();
        base.onRecycle();
    }
}
