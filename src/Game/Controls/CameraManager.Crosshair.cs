namespace LastCamp.Game.Controls;

// What the crosshair touches decides its colour, whose life is shown, and when a gun fires by itself.
public sealed partial class CameraManager
{
    const float maxDic = 1000, fireTime = 0.3f, stopfireTime = 0.6f;

    /// <summary>The enemy under the crosshair.</summary>
    public Character? lastHitter;

    GameEnum.LookType lookType = GameEnum.LookType.None;
    float currentTime;
    bool canSwitch;

    /// <summary>The trigger was pulled here, not by the player: no key will let it go.</summary>
    bool pressed;

    void LookAhead(Player watched)
    {
        Node eye = cam!.Node;
        Character? hitter = DamageHelper.RayGetCharacter_HitPoint_New(eye.Position, eye.Forward, maxDic, watched, -1);
        SetCrossHairColor(watched, hitter);
        if (GameSettings.Instance.modeType != GameEnum.BattleModeType.BattleRoyale)
            ShowHpBar(hitter is not null && hitter.charData.camp != watched.charData.camp ? hitter : null);
        AutoFireHandler(watched, DamageHelper.TempAutoFirePlayer);
    }

    void SetCrossHairColor(Player watched, Character? hitter)
    {
        bool none = watched.charData.currentUpLayerAction == GameEnum.ActionLabel.ScopeAiming || watched.weaponSystem?.getActiveWeapon() is not Gun;
        GameEnum.LookType look = none ? GameEnum.LookType.None
            : hitter is not null ? hitter.charData.camp == watched.charData.camp ? GameEnum.LookType.Team : GameEnum.LookType.Enemy
            : DamageHelper.Damageable is not null ? GameEnum.LookType.Enemy : GameEnum.LookType.None;
        if (look == lookType)
            return;
        lookType = look;
        EventCenter.sendForLua(SystemEvent.UI_ON_CROSS_COLOR_SHOW, (int)look);
    }

    /// <summary>Takes the aim off a body that goes back to its pool, since it may come out again as somebody else.</summary>
    public void Forget(Character gone)
    {
        if (ReferenceEquals(lastHitter, gone))
            ShowHpBar(null);
    }

    void ShowHpBar(Character? hitter)
    {
        if (ReferenceEquals(hitter, lastHitter))
            return;
        if (lastHitter is { charData: { } before })
            EventCenter.sendForLua(SystemEvent.UI_ON_RED_HP_SHOW, before, false);
        lastHitter = hitter;
        if (hitter is not null)
            EventCenter.sendForLua(SystemEvent.UI_ON_RED_HP_SHOW, hitter.charData, true);
    }

    void AutoFireHandler(Player watched, Player? hitter)
    {
        Weapon? weapon = watched.weaponSystem?.getActiveWeapon();
        if (!watched.charData.isMyPlayer || !CanFire(watched))
            return;
        if (FireModeOf(watched, weapon) != GameEnum.FireMode.AutoFire)
        {
            if (pressed)
                Release(watched);
            return;
        }
        bool held = watched.charData.Btn_Fire, inHand = weapon?.itemData is { ItemOnHand: true };
        Node? aimed = hitter?.trans ?? (DamageHelper.Damageable as Component)?.Node;
        if (currentTime > 0)
        {
            if (held && aimed is not null && weapon is Gun holding && inHand)
            {
                if (CanPressAgain(watched, holding))
                    Press(watched);
                currentTime = stopfireTime;
                return;
            }
            currentTime -= Time.UnscaledDelta;
            if (currentTime > 0)
                return;
            canSwitch = true;
        }
        if (hitter is not null && hitter.charData.camp == watched.charData.camp)
            return;
        if (aimed is not null)
        {
            if (!canSwitch)
            {
                // A target must stay for a moment, or the gun would fire at whoever passes.
                currentTime = fireTime;
                return;
            }
            if (watched.charData.UltimateSkillCloseFrame != 0)
            {
                FireSkill(watched, aimed);
                return;
            }
            if (weapon is not null && inHand)
            {
                FireWeapon(watched, weapon, aimed, held);
                return;
            }
        }
        if (held)
            Release(watched);
    }

    void FireSkill(Player watched, Node aimed)
    {
        if (watched.charData.Btn_Fire)
            return;
        float range = ExcelData.Skill.Find(watched.charData.UltimateSkillId)?.SkillDistance ?? 0;
        if (range == 0 && watched.charData.overrideActionDic.TryGetValue(1, out int other))
            range = ExcelData.Skill.Find(other)?.SkillDistance ?? 0;
        if (range == 0 || range >= Away(watched, aimed))
            Press(watched);
    }

    void FireWeapon(Player watched, Weapon weapon, Node aimed, bool held)
    {
        float away = Away(watched, aimed);
        if (away > GetAutoFireRange(weapon))
        {
            if (held)
                Release(watched);
            return;
        }
        if (held)
            return;
        if (weapon is Gun)
            currentTime = stopfireTime;
        else if (ExcelData.MeleeWp.Find(weapon.getItemId()) is not { } melee || away > melee.AttackRange)
            return;
        Press(watched);
    }

    void Press(Player watched)
    {
        (canSwitch, pressed) = (false, true);
        watched.GetCmdPart().On_Attack(1, 0);
    }

    void Release(Player watched)
    {
        canSwitch = pressed = false;
        watched.GetCmdPart().On_Attack(0, 0);
    }

    static float Away(Player watched, Node aimed) => watched.getDic(aimed.Position, watched.charData.Radius, true, true);

    static GameEnum.FireMode FireModeOf(Player watched, Weapon? weapon) =>
        watched.charData.GetFireMode(weapon is Gun { gunD: not null } gun ? gun.getGunType() : default);

    static bool CanPressAgain(Player watched, Gun gun) =>
        watched.charData.aimState == GameEnum.AimState.Null && gun is { canStopFire: true, onFire: false }
        && watched.charData.currentUpLayerAction is not (GameEnum.ActionLabel.PullingPlug or GameEnum.ActionLabel.Reloading)
        && gun.gunD is { CurrentMagzine: > 0, FireType: GameEnum.FireType.SEMI };

    /// <summary>How near a target must be for the weapon to fire by itself.</summary>
    public float GetAutoFireRange(Weapon weapon) => weapon is Gun
        ? ExcelData.GunWp.Find(weapon.getItemId())?.WeaponDmgRange is [.., var last] ? last + 50 : 0
        : (ExcelData.MeleeWp.Find(weapon.getItemId())?.AttackRange ?? 0) + 1;

    public bool CanFire() => target is not null && CanFire(target);

    static bool CanFire(Player watched) =>
        !watched.IsDeadState() && watched.GetCurStateID() is not (GameEnum.CharState.Char_Ladder or GameEnum.CharState.Char_WallRun)
        && watched.charData.currentBaseActionType != GameEnum.ActionType.Skill && watched.charData.currentUpLayerActionType != GameEnum.ActionType.Skill
        && watched.weaponSystem?.ActiveGrenade is null;
}
