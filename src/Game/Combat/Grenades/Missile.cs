namespace LastCamp.Game.Combat;

/// <summary>
/// A grenade that has left the stack: held in a hand, then flying. Its blast is told to everybody by a command of the thrower,
/// and only whoever decides the battle works out the damage.
/// </summary>
public class Missile : SyncObj
{
    const float SeenFrom = 200;

    /// <summary>Seconds after which a burst missile goes even when no word of its thrower comes, who may have died or left.</summary>
    protected const float LongestWait = 5;

    /// <summary>Seconds until it goes off, once its fuse burns.</summary>
    protected float bombTime;

    /// <summary>Whether the fuse burns.</summary>
    protected bool startTiming;

    /// <summary>What the table says of it; the stack it came from may be used up before it lands.</summary>
    protected ExcelData.GrenadeItem? row;

    protected int ItemId;

    Grenade? _grenade; // only until it is thrown
    bool isShooting;
    EffectBase? trailEffect;
    MotionPart? motionPart;

    public Missile() => charType = GameEnum.ObjType.Missile;

    /// <summary>Logic frames for which its fuse still burns, from the first touch on.</summary>
    internal int FuseLeft => (int)(Math.Max(0, bombTime) / GameSettings.Instance.fixDeltaTime);

    /// <summary>Its thrower's device is not believed when it bursts, so the server says it.</summary>
    internal bool BurstsAlone { get; set; }

    public bool Shooting => isShooting;
    /// <summary>It still belongs to a stack in somebody's hand.</summary>
    internal bool InHand => _grenade is not null;

    public bool HasOwner() => row is not null;
    public MotionPart GetMotionPart() => motionPart ??= new MotionPart(this);

    public override void initData()
    {
        base.initData();
        SeeDic = SeenFrom;
        isShooting = false;
    }

    public void SetOwner(Grenade? grenade)
    {
        if (grenade is null || HasOwner())
            return;
        _grenade = grenade;
        row = grenade.grenadeData;
        ItemId = grenade.getItemId();
    }

    // The node hangs in a hand, so showing it must not move it out into the world.
    public override void ShowGameObj() => nodeTrans.Active = true;
    public override void HideGameObj() => nodeTrans.Active = false;

    public virtual void Fire(V3 origin, V3 vec, float radius)
    {
        if (row is null)
            return;
        isShooting = true;
        startTiming = BurstsAlone = false;
        JoinOwner(_grenade?.getOwner());
        nodeTrans.SetParent(null);
        nodeTrans.Active = true;
        nodeTrans.Position = origin;
        ShownAt.SetOut(ObjManager.CurrRenderFrameId);
        bombTime = row.GrenadeTiming / 1000f;
        MotionPart motion = GetMotionPart();
        Listen(motion);
        motion.Init(SyncOwner);
        motion.velocity = vec;
        motion.needGrounded = row.GroundedBomb;
        motion.StartMotion(origin, row.HitMaxCount, row.BounceAttenuation, radius, _grenade?.GetAccelerate() ?? 1);
        _grenade = null;
        if (row.ThrowSoundId != 0 && SyncOwner is { } owner)
            SoundManager.PlaySound(row.ThrowSoundId, owner.GetAudioGameObj(), owner.isCamTarget());
    }

    /// <summary>Goes on with a flight that began on other peers.</summary>
    internal void FlyOn() => Listen(GetMotionPart());

    /// <summary>Sets what the flight starts in this kind of missile.</summary>
    protected virtual void Listen(MotionPart flight) { }

    /// <summary>Bursts, as everybody sees it on their own.</summary>
    public virtual void Bomb() => isShooting = false;

    /// <summary>Tells everybody to work out the blast and to remove the missile.</summary>
    public virtual void DamageDeadSend()
    {
        autoDestroy(LongestWait);
        if (BurstsAlone)
            SyncOwner?.GetCmdPart().On_SyncObjID(SyncID, trans.Position, (int)GameEnum.MissileType.SyncPosBombDead, 1, 0, 0, 0, 0, isServerSync: true);
        else
            Sync_Send((int)GameEnum.MissileType.SyncPosBombDead, 1, 0, 0, 0, 0);
    }

    public override void Update()
    {
        base.Update();
        motionPart?.Update();
        if (!startTiming)
            return;
        bombTime -= GameSettings.Instance.fixDeltaTime;
        if (bombTime >= 0)
            return;
        startTiming = false;
        Bomb();
    }

    public override void Sync_Cmd(int type, int value2, int value3, int value4, int value5, int value6)
    {
        // It bursts once, however often its thrower's device says so before it is put away.
        if (isRecycleState || type != (int)GameEnum.MissileType.SyncPosBombDead || value2 != 1)
            return;
        if (row is { Damage: >= 1 } && (!GameSettings.isMultiplayer || GameSettings.IsServerPort))
            HurtAround();
        Dead();
    }

    void HurtAround()
    {
        int attacker = SyncOwner?.charData.PvpId ?? 0;
        float reach = getDamageRadius();
        List<Player> players = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            Player player = players[i];
            if (!CanBeHurt(player))
                continue;
            float distance = SimMath.Distance(nodeTrans.Position, player.nodeTrans.Position);
            if (distance >= reach || (Hidden(player, HumanBone.Spine) && Hidden(player, HumanBone.Head)))
                continue;
            DamageHelper.Battle_DefaultMode_GrenadeDamage((int)MathF.Ceiling(GetDamageResult(distance)), attacker, player, ItemId);
        }
    }

    protected static bool CanBeHurt(Player player) =>
        !player.isRecycleState && !player.charData.beGod && player.GetCurStateID() != GameEnum.CharState.Char_Dead;

    bool Hidden(Player player, HumanBone bone) =>
        PhysicsHelper.Linecast(nodeTrans.Position, player.RuleBone(bone), LayerHelper.GetGrenadeBarrierLayerMask());

    public virtual float getDamageRadius() => (row?.DamageRadius ?? 0) * OwnerReach;

    /// <summary>Buffs of the thrower widen the blast.</summary>
    protected float OwnerReach => SyncOwner is { } owner ? 1 + owner.charData.BombRadiusPer / 10000f : 1;

    /// <summary>What the blast does at a distance: nearly all close by, next to nothing from the middle on.</summary>
    public virtual float GetDamageResult(float distance)
    {
        if (row is null)
            return 0;
        float b = distance / (getDamageRadius() / 11);
        float percent = b switch
        {
            <= 3.7f => 100 - 25 * SimMath.Pow(b, 0.9f),
            <= 8.7f => 25 - 2 * SimMath.Pow(b, 0.95f),
            <= 10 => 97 - 24 * SimMath.Pow(b, 0.6f),
            _ => 16.5f - 1.5f * b,
        };
        return percent * row.Damage / 100;
    }

    protected void ShowTrail()
    {
        if (GameSettings.IsServerPort || row is null || SyncOwner is not { } owner)
            return;
        int id = CameraManager.Instance?.targetCamp == owner.charData.camp ? row.TailEffectId : row.TailEnemyEffectId;
        EndTrail();
        if (id == 0)
            return;
        trailEffect = ObjManager.Instance.CreatEffectById(id, null, GameEnum.EffectType.Effect, false);
        trailEffect.SetParent(nodeTrans, true);
        if (owner.isCamTarget())
            trailEffect.initView("");
        trailEffect.ShowEffect();
    }

    protected void EndTrail()
    {
        trailEffect?.recycleSelfImm();
        trailEffect = null;
    }

    /// <summary>The bang, and what it leaves behind.</summary>
    protected void ShowBlast()
    {
        isShooting = false;
        GetMotionPart().StopMotion();
        if (row is null)
            return;
        V3 at = nodeTrans.Position;
        ObjManager objects = ObjManager.Instance;
        if (row.BombEffectId != 0 && !GameSettings.IsServerPort)
        {
            EffectBase blast = objects.CreatEffectById(row.BombEffectId, null, GameEnum.EffectType.Effect, true);
            blast.nodeTrans.Position = at;
            blast.nodeTrans.LocalScale = new V3(OwnerReach, OwnerReach, OwnerReach);
            blast.checkInView();
            if (row.BombEffectDeadTime > 0)
                blast.autoDestroy(row.BombEffectDeadTime);
            if (row.BlastSoundId != 0)
                SoundManager.PlaySound(row.BlastSoundId, blast.nodeTrans, SyncOwner?.isCamTarget() ?? false);
        }
        if (row.BoomCreatSpecialObjId != 0 && objects.CreateSpecialObjById(row.BoomCreatSpecialObjId, null, 0, true, false) is { } left)
        {
            if (SyncOwner is { } owner)
                left.setOwner(owner);
            left.nodeTrans.Position = at;
        }
        if (row.HitBoomShockId != 0)
            ShockEffectSystem.shockById(row.HitBoomShockId, at, null);
    }

    public override void onRecycle()
    {
        EndTrail();
        motionPart?.OnRecycle();
        row = null;
        _grenade = null;
        isShooting = false;
        startTiming = false;
        base.onRecycle();
        removeViewObj();
        nodeTrans.SetParent(ObjManager.Instance.poolNode);
    }

    public override void onRelease()
    {
        EndTrail();
        motionPart?.OnRelease();
        motionPart = null;
        row = null;
        _grenade = null;
        base.onRelease();
    }
}
