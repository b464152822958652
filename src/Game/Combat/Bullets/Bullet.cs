namespace LastCamp.Game.Combat;

/// <summary>
/// One shot on its way. It is aimed once, along the shooter's eye, then flies straight and tests in each logic frame what it has passed.
/// Every peer flies it; whom it hurts is reported by the shooter's own program, or for a bot by the battle server.
/// </summary>
[AutoRegistLua]
public partial class Bullet : ObjBase
{
    internal const float UsualRange = 500;

    public int attackPvpID;

    /// <summary>Metres it flies at most.</summary>
    public float maxDic = UsualRange;

    // Effects by what is hit
    public int bodyShieldHitEffectId;
    public int bodyBeGodHitEffectId;
    public int bodyHitEffectId;
    public int metalHitEffectId;
    public int shieldHitEffectId;
    public int sandHitEffectId;
    public int snowHitEffectId;
    public int stoneHitEffectId;
    public int woodHitEffectId;
    public int grassHitEffectId;
    public int iceHitEffectId;
    public int waterHitEffectId;
    public int glassHitEffectId;
    public int treeLeafHitEffectId;

    /// <summary>The skill that fired it; 0 for a gun's bullet.</summary>
    public int skillActionId;

    /// <summary>Replaces the sounds of all surfaces; 0 for none.</summary>
    public int specialHitSoundId;

    /// <summary>The skill explodes where the bullet stops.</summary>
    public bool isBoomBullet;

    public int HitLayerMask;

    protected readonly Hit[] fireRayHits = new Hit[GameHelper.MaxGunHitCount];
    protected Ray fireRay;
    protected Player? _owner;
    protected Gun? _gun;
    protected float _moveDic, _syncDic;

    public Bullet()
    {
        charType = GameEnum.ObjType.Bullet;
        UseDefaultEffects();
    }

    /// <summary>The point it was aimed at.</summary>
    public V3 TargetPoint { get; private set; }

    /// <summary>Where its flight will end, far behind <see cref="TargetPoint"/> when it passes somebody.</summary>
    public V3 EndPoint { get; private set; }

    public override void initData()
    {
        base.initData();
        isBoomBullet = false;
        UseDefaultEffects();
        MovePart move = GetMovePart();
        move.useYspeed = true;
        move.rotateSpeed = 0;
        move.faceToRotation = false;
        move.useGravityPower = false;
        specialHitSoundId = 0;
        HitLayerMask = LayerHelper.GetHitLayerMask();
    }

    void UseDefaultEffects()
    {
        bodyShieldHitEffectId = 2618;
        bodyBeGodHitEffectId = 3010;
        bodyHitEffectId = 3002;
        metalHitEffectId = 3001;
        shieldHitEffectId = 1009003;
        sandHitEffectId = 3006;
        snowHitEffectId = 3007;
        stoneHitEffectId = 3008;
        woodHitEffectId = 3003;
        grassHitEffectId = 3000;
        iceHitEffectId = 3005;
        waterHitEffectId = 3004;
        glassHitEffectId = 3009;
        treeLeafHitEffectId = 3011;
    }

    /// <summary>Makes it a gun's bullet: it starts at the muzzle, or at the eye of whoever looks through a scope.</summary>
    public void setOwner(Gun? gun)
    {
        if (gun?.ownerPlayer is not { } holder)
            return;
        _owner = holder;
        _gun = gun;
        objData.ownerPvpID = holder.charData.PvpId;
        objData.ownerskillActionId = 0;
        setMaxDic(gun.getMaxDic());
        Node eye = holder.cameraCtrl.Node;
        // The rules' hand keeps its pose; the gun in it points where its holder looks.
        nodeTrans.Position = holder.charData.isScopeAiming ? eye.Position
            : holder.getBodyTransform(HumanBone.RightHand).Position + eye.Rotation * gun.gunD.muzzlePos;
        moveSpeed = gun.gunD.BulletSpeed;
    }

    /// <summary>Makes it the bullet of the skill in <see cref="skillActionId"/>.</summary>
    public virtual void setOwner(Player? player, float moveSpeed)
    {
        if (player is null)
            return;
        _owner = player;
        objData.ownerPvpID = player.charData.PvpId;
        objData.ownerskillActionId = skillActionId;
        isBoomBullet |= skillActionId != 0 && ExcelData.Skill.Find(skillActionId) is { HitBoomSkillId: not 0 };
        this.moveSpeed = moveSpeed;
    }

    public void setMaxDic(float maxDic)
    {
        if (maxDic > 0)
            this.maxDic = maxDic;
    }

    /// <summary>Shows one effect on bodies and another on everything else.</summary>
    public void setSpBullet(int otherhitId, int bodyHitId)
    {
        bodyHitEffectId = bodyHitId;
        metalHitEffectId = sandHitEffectId = snowHitEffectId = stoneHitEffectId = woodHitEffectId = grassHitEffectId
            = iceHitEffectId = waterHitEffectId = glassHitEffectId = treeLeafHitEffectId = otherhitId;
    }

    public override void onGet()
    {
        maxDic = UsualRange;
        _moveDic = _syncDic = 0;
        base.onGet();
    }

    public override void onRecycle()
    {
        Forget();
        base.onRecycle();
    }

    public override void onRelease()
    {
        Forget();
        base.onRelease();
    }

    void Forget()
    {
        _owner = null;
        _gun = null;
        skillActionId = 0;
    }
}
