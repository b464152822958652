namespace LastCamp.Game.Objects;

public partial class Character
{
    public SkillPart GetSkillPart()
    {
        if (skillPart is null)
        {
            skillPart = new SkillPart();
            skillPart.Init(this);
        }
        return skillPart;
    }

    public BuffPart GetBuffPart()
    {
        if (buffPart is null)
        {
            buffPart = new BuffPart();
            buffPart.Init(this);
        }
        return buffPart;
    }

    public bool hasBuffPart() => buffPart is not null;

    public CmdPart GetCmdPart()
    {
        if (cmdPart is null)
        {
            cmdPart = new CmdPart();
            cmdPart.Init(this as Player);
        }
        return cmdPart;
    }

    public RavlenPart GetRavlenPart()
    {
        if (ravlenPart is null)
        {
            ravlenPart = new RavlenPart();
            ravlenPart.Init(this);
        }
        return ravlenPart;
    }

    public bool hasRavlenPart() => ravlenPart is not null;

    public SignPart GetSignPart()
    {
        if (signPart is null)
        {
            signPart = new SignPart();
            signPart.Init(this);
        }
        return signPart;
    }

    public virtual LinkJudgePart GetLinkJudgePart()
    {
        if (linkJudgePart is null)
        {
            linkJudgePart = new LinkJudgePart();
            linkJudgePart.Init(this, judgeDead);
        }
        return linkJudgePart;
    }

    public bool hasLinkJudgePart() => linkJudgePart is not null;
    public SteryShopPart GetSteryShopPart()
    {
        if (steryShopPart is null)
        {
            steryShopPart = new SteryShopPart();
            steryShopPart.Init(this);
        }
        return steryShopPart;
    }
    public NetSyncPart GetNetSyncPart() => netSyncPart ??= new NetSyncPart(this);
    public AniPart GetAniUpPart() => aniUpPart ??= Layer(ref spareUp, 1);
    public AniPart GetAniAddPart() => aniAddPart ??= Layer(ref spareAdd, 2);

    public override bool hasAni(int layer) => layer switch
    {
        0 => BaseAniIfAny is not null,
        1 => aniUpPart is not null,
        2 => aniAddPart is not null,
        _ => false,
    };

    public override void pauseAni(int layer) => getAniPartByLayer(layer)?.pause();
    public override void resumeAni(int layer) => getAniPartByLayer(layer)?.resume();

    public override AniPart? getAniPartByLayer(int layer) => layer switch
    {
        0 => GetAniBasePart(),
        1 => GetAniUpPart(),
        2 => GetAniAddPart(),
        _ => null,
    };

    public override void setAniSpeed(float speed, int layer) => getAniPartByLayer(layer)?.GetAnimator()?.Set(AniPart.AniSpeedId(layer), speed);

    AniPart Layer(ref AniPart? spare, int layer)
    {
        spare ??= new AniPart();
        spare.Init(this, layer);
        return spare;
    }
}
