namespace LastCamp.Game.Actions.Library;

/// <summary>
/// A swing of the sword combo: a lunge, a window in which the held button leads to the next swing, and a later one in
/// which the stick may take over. Its moments are counted at 30 frames a second, like the hit windows.
/// </summary>
public abstract class ComboSwing : SwordSwing
{
    readonly float pace;
    readonly int effectId;
    readonly int stop;

    protected ComboSwing(float length, float pace, int stop, int effectId) : base(length)
    {
        totalFrame = FramesNear(length);
        this.pace = pace;
        this.stop = At(stop);
        this.effectId = effectId;
    }

    /// <summary>The moment from which a held button leads on, and the swing it leads to.</summary>
    protected (int From, string? Next) chain;

    /// <summary>The moment from which the stick takes over.</summary>
    protected int free;

    protected static int At(int moment) => (int)MathF.Ceiling(moment / GameSettings.Instance.FrameSpeedRate);

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        StopMove(jumpToo: false);
        Watch();
        Start(nameof(UpIdle));
        Lunge();
        Swing();
        Trail();
    }

    protected void Lunge()
    {
        obj!.moveSpeed = pace;
        Mover.StartMove(Data.dirPos != default ? Data.dirPos : player.nodeTrans.Forward, true);
    }

    protected void Trail()
    {
        if (ObjManager.Instance.CreatEffectById(effectId, null, GameEnum.EffectType.Effect, true) is not { } trail)
            return;
        player.GetLinkJudgePart().addLinker(BattlePool.get<Linker_EfParentAction>(nameof(Linker_EfParentAction)).initData(player, trail, true, HumanBone.Chest, name));
        trail.nodeTrans.LocalPosition = default;
        trail.checkInView();
    }

    public override void Update()
    {
        base.Update();
        if (currentFrameInt == stop)
            StopMove(jumpToo: false);
        if (!LeadsOn())
            EndWhenOver();
    }

    /// <summary>True when something else has taken over.</summary>
    protected virtual bool LeadsOn()
    {
        if (currentFrameInt < chain.From)
            return false;
        if (currentFrameInt == chain.From)
            GiveWay();
        if (!Weapons.hasActiveMelee() && !Weapons.hasSkillMelee())
        {
            // He has taken a gun meanwhile.
            GiveWay();
            Player who = player;
            return who.checkCanMove() || who.Act(nameof(Stand));
        }
        if (Data.Btn_Fire)
        {
            GiveWay();
            Start(chain.Next!);
            return true;
        }
        if (currentFrameInt < free)
            return false;
        GiveWay();
        return player.checkCanMove();
    }
}
