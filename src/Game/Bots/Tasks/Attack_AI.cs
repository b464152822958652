namespace LastCamp.Game.Bots;

/// <summary>Follows the enemy with the gun, fires when the aim is good, and handles the trigger as the gun wants it.</summary>
public sealed class Attack_AI : BotTask
{
    enum attackState
    {
        closeTarget = 0, beginFireWaitTime = 1, Firing = 2, stopFire = 3,
    }

    const float SniperAngle = 5, AtFeet = 15, AtWall = 20;

    /// <summary>Seconds that a finger rests between two bursts, and the distance from which on they are shortest.</summary>
    const float ShortRest = 0.12f, LongRest = 0.3f, Far = 25;

    const int ShortestBurst = 3;

    public float attackAngle = 10; // how far off the aim may be
    public float attackScopeAimingAngle = 11;
    public float ScopeAimingDic = 12; // from here on the bot aims with its sights
    public Shared AtkWaitSpeed = new(1.8f), AtkSpeed = new(1.5f), AtkMoveSpeed = new(3);
    public float noTargetTime = 1; // how long the enemy may be out of sight
    public float atkRayTestTime = 0.75f;
    public float atkWaitTime = 0.25f; // from good aim to the first shot
    public Shared Burst; // rounds at most before the finger rests, and it rests when nobody is in sight; 0 to hold the trigger all the while

    attackState state;
    GameEnum.Weapon_GunType weapon_GunType;
    bool rightBtn;
    int attackFrame, burstEnds;
    float untilRay, untilFire, untilLost, untilBurst, fired;

    static int Now => ObjManager.CurrRenderFrameId;

    /// <summary>These fire once for each press.</summary>
    bool IsSniper => weapon_GunType is GameEnum.Weapon_GunType.SR or GameEnum.Weapon_GunType.DMR;

    protected override void OnTaskStart()
    {
        rightBtn = false;
        untilLost = fired = 0;
        state = attackState.closeTarget;
        untilRay = atkRayTestTime;
        untilFire = atkWaitTime;
        weapon_GunType = GameEnum.Weapon_GunType.AR;
        if (Bot is not { } bot)
            return;
        bot.charData.currentPatrolPos = null;
        if (bot.weaponSystem.getActiveGun() is { } gun)
            weapon_GunType = gun.getGunType();
        Follow(bot, AtkMoveSpeed);
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        if (bot.FocusTarget is not { } enemy)
            return TaskResult.Success;
        if (bot.weaponSystem.getBlockedAim() && Faces(bot, enemy)) // else he has to turn first
            return TaskResult.Failure;
        Gun? gun = bot.weaponSystem.getActiveGun();
        if (SenseTask.GunRange(gun, nameof(Attack_AI)) is not { } range)
            return TaskResult.Failure;

        V3 eye = bot.cameraCtrl.Node.Position, chest = enemy.RuleBone(HumanBone.UpperChest);
        if (untilLost > 0)
            untilLost -= Step;
        if (IsLost(bot, enemy, eye, chest, range))
            return TaskResult.Failure;

        if (state is attackState.closeTarget or attackState.stopFire && IsReady(bot, gun) && SimMath.Angle(bot.cameraCtrl.Node.Forward, chest - eye) <= FireAngle(bot) * CameraCtrl.Nearness(bot, chest))
        {
            state = attackState.beginFireWaitTime;
            untilFire = atkWaitTime;
            if (bot.getBodyDic(chest, enemy.charData.Radius, true) >= ScopeAimingDic)
                bot.GetCmdPart().On_Aimming(1);
            Follow(bot, AtkWaitSpeed);
        }
        if (state == attackState.beginFireWaitTime)
        {
            untilFire -= Step;
            if (untilFire <= 0)
            {
                untilFire = atkWaitTime;
                Follow(bot, AtkSpeed);
                atkBtn(bot, true);
                state = attackState.Firing;
                untilBurst = Step;
            }
        }
        if (state == attackState.Firing)
            Fire(bot, gun, enemy);
        return TaskResult.Running;
    }

    protected override void OnTaskEnd()
    {
        if (Bot is not { } bot)
            return;
        stopFire(bot);
        bot.CameraFocusChangeType(Get(AtkMoveSpeed), GameEnum.CameraFocusType.Null, false);
    }

    protected override void OnTaskReset() { }

    void Follow(Player bot, in Shared speed) => bot.CameraFocusChangeType(Get(speed), GameEnum.CameraFocusType.PlayTargetUpChest, false);

    /// <summary>Looks now and then whether anybody to shoot at is still there.</summary>
    bool IsLost(Player bot, Character enemy, V3 eye, V3 chest, float range)
    {
        untilRay -= Step;
        if (untilRay > 0)
            return false;
        untilRay = atkRayTestTime;
        if (!IsSpared(bot, enemy) && DamageHelper.RayGetCharacter_HitPoint(eye, chest - eye, range, bot, bot.charData.camp) is not null)
        {
            untilLost = 0;
            return false;
        }
        if (untilLost == 0)
            untilLost = noTargetTime;
        return untilLost < 0;
    }

    /// <summary>Whoever lies downed is no danger any more. Bots leave him to his mates, unless he lies at their feet and none of them shoots back.</summary>
    static bool IsSpared(Player bot, Character enemy) => enemy.charData.serverDead == GameEnum.CharDeadState.NearDead
        && (SimMath.Distance(enemy.trans.Position, bot.trans.Position) > AtFeet || IsShotAtBy(bot, enemy.charData.camp));

    static bool IsShotAtBy(Player bot, int camp)
    {
        foreach ((int shooter, int _) in bot.charData.HurtDic)
        {
            if (ObjManager.Instance.GetCharacterByPvpId(shooter) is { charData.serverDead: GameEnum.CharDeadState.Live } mate && mate.charData.camp == camp && !mate.IsDeadState())
                return true;
        }
        return false;
    }

    static bool Faces(Player bot, Character enemy) =>
        SimMath.Angle(bot.cameraCtrl.Node.Forward with { Y = 0 }, (enemy.trans.Position - bot.trans.Position) with { Y = 0 }) < AtWall;

    static bool IsReady(Player bot, Gun? gun) =>
        gun is { gunD.CurrentMagzine: > 0 } && bot.charData.currentUpLayerAction is not (GameEnum.ActionLabel.Reloading or GameEnum.ActionLabel.ChangeWeapon);

    float FireAngle(Player bot) => !bot.charData.isScopeAiming ? attackAngle : IsSniper ? SniperAngle : attackScopeAimingAngle;

    void Fire(Player bot, Gun? gun, Character enemy)
    {
        int oneSecond = GameSettings.Instance.FixFrameRate;
        bool single = IsSniper || (weapon_GunType == GameEnum.Weapon_GunType.ShotGun && gun is { gunD.FireType: GameEnum.FireType.SEMI });
        bool rests = Get(Burst) > 0 && !single && Rests(bot, gun, enemy);
        if (rightBtn)
        {
            if (rests || (single && Now - attackFrame > oneSecond / TriggerRate(bot, enemy)))
                atkBtn(bot, false);
        }
        else if (!rests && gun is not null && gun.FireReady())
        {
            atkBtn(bot, true);
        }

        if (bot.GetSkillPart().ActiveSkill is { isActiving: true } skill && skill.isCanCancelSkill())
        {
            if (Now - attackFrame > oneSecond)
                stopFire(bot);
        }
        else if (bot.charData.currentUpLayerAction == GameEnum.ActionLabel.Reloading || bot.GetMovePart().jumpState == GameEnum.JumpState.JumpRise)
        {
            stopFire(bot);
        }
        else if (gun is { gunD: { CurrentMagzine: < 1, CurrentBackMagzine: < 1 } })
        {
            stopFire(bot);
        }
    }

    /// <summary>Whether the finger is off the trigger: between two bursts, which are shorter the farther away the enemy is, and while he is out of sight.</summary>
    bool Rests(Player bot, Gun? gun, Character enemy)
    {
        int rounds = gun?.gunD.CurrentMagzine ?? 0;
        if (untilLost != 0)
            return true;
        if (untilBurst > 0)
        {
            untilBurst -= Step;
            if (untilBurst > 0)
                return true;
            float far = SimMath.Clamp01(SimMath.Distance(bot.trans.Position, enemy.trans.Position) / Far);
            burstEnds = rounds - (int)SimMath.Lerp(Get(Burst), ShortestBurst, far) - RandomSeed.inst.Random(GameEnum.RandomType.AI, ShortestBurst);
        }
        if (rounds > burstEnds)
        {
            fired += Step;
            return false;
        }
        float rest = SimMath.Lerp(ShortRest, LongRest, RandomSeed.inst.GetRandom(GameEnum.RandomType.AI));
        untilBurst = (fired + rest) / TriggerRate(bot, enemy) - fired;
        fired = 0;
        return true;
    }

    static float TriggerRate(Player bot, Character enemy) => enemy is Player victim ? Restraint.TriggerRate(bot, victim) : 1;

    void atkBtn(Player bot, bool isOn)
    {
        bot.GetCmdPart().On_Attack(isOn ? 1 : 0, 0);
        rightBtn = isOn;
        attackFrame = Now;
    }

    void stopFire(Player bot)
    {
        atkBtn(bot, false);
        if (bot.charData.Btn_Aim)
            bot.GetCmdPart().On_Aimming(0);
        state = attackState.stopFire;
    }
}
