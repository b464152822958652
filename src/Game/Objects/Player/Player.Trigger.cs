/*
 * Turns the fire and aim buttons and the grenade switch into actions of the arms or the whole
 * body. onFireBtn notes both fire buttons in charData, then takes one branch: an override action,
 * a grenade, a gun through Aim, or a blow through Strike. checkAimFireBtn and
 * checkContinueAimFireBtn read those notes later and pick an aim through HeldAim. Nearly every
 * start is first compared with the action that is running, so a held button does not begin the
 * same action again.
 */
namespace LastCamp.Game.Objects;

// What his hands do with it.
public partial class Player
{
    /// <summary>The button that <see cref="CharData.overrideActionDic"/> can give another action.</summary>
    const int FireButton = 1;

    /// <summary>Changes between throwing high and low, unless the grenade is already leaving the hand.</summary>
    public void SwitchGrenadeMode()
    {
        // Only a UseGrenade action that is Ready lets the change through while the grenade is in
        // use; with another action on the arms there is nothing to wait for.
        if (charData.currentUpLayerAction == GameEnum.ActionLabel.UseGrenade
            && GetSkillPart().getCurrentAction(GameEnum.ActionLabel.UseGrenade) is not UseGrenade { Ready: true })
            return;
        // Sends the wanted mode, not a toggle: 1 asks for low, 0 for high. The flag itself is not
        // written here.
        GetCmdPart().On_KeyState(GameEnum.KeyInput.SwitchGrenadeMode, charData.GrenadeLowMode ? 0 : 1, 0);
    }

    /// <summary>The two fire buttons, by what is in hand.</summary>
    public void onFireBtn(bool isDown, bool isLeftDown, bool once)
    {
        // Noted before any early return, so that the aim checks know what is held even if this
        // press starts nothing.
        charData.Btn_LeftFire = isLeftDown;
        charData.Btn_Fire = isDown;
        if (charData.hideWeaponBtn || charData.isFreelook)
            return;
        if (!GameSettings.IsServerPort && GameSettings.Instance.UseNetSyncState && charData.Is_AI && weaponSystem.UseActivePos == WeaponSystem.MeleePos && weaponSystem.hasGun())
            PutGunBack();

        bool down = isDown || isLeftDown;
        // An override takes both buttons away from the weapon: it returns on a release too, and
        // when the skill check refuses the label.
        if (charData.overrideActionDic.TryGetValue(FireButton, out int action))
        {
            string label = ActionManager.instance.getActionLabelById(action);
            if (down && GetSkillPart().chkCancelLvActionSkill(label))
                ActAnyway(label);
            return;
        }
        if (charData.currentBaseAction == GameEnum.ActionLabel.Roll)
            return;

        // Asked before the gun, because getActiveGun can still give the one on the back while a
        // grenade is in hand.
        if (weaponSystem.hasGrenade())
        {
            if (down && charData.currentUpLayerAction != GameEnum.ActionLabel.UseGrenade)
                Act(GameEnum.ActionLabel.UseGrenade);
        }
        else if (weaponSystem.getActiveGun() is { } gun)
        {
            // The empty click is heard only for the watched player; aiming goes on below with an
            // empty magazine as well.
            if (down && gun.gunD.CurrentMagzine < 1 && isCamTarget())
                SoundManager.PlayDryFire(gun);
            if (down && charData.currentUpLayerAction != GameEnum.ActionLabel.Reloading)
                Aim(gun, isDown);
        }
        else if (down && (weaponSystem.hasActiveMelee() || weaponSystem.hasSkillMelee()))
        {
            if (Crouches)
                ChangeState(GameEnum.CharState.Char_Idle, null, true);
            Strike();
        }
        if (once)
            charData.Btn_Fire = false;
    }

    /// <summary>
    /// ChangeWeapon clears Btn_Fire, Btn_LeftFire and Btn_Aim, so afterwards the press lives on
    /// only in the arguments of onFireBtn.
    /// </summary>
    void PutGunBack()
    {
        if (charData.selectWp is 1 or 2 && GetCurStateID() == GameEnum.CharState.Char_Idle)
        {
            ActAnyway(GameEnum.ActionLabel.UpIdle);
            ChangeWeapon();
            DebugLog.LogError("A player strikes with bare fists");
        }
    }

    void Aim(Gun gun, bool isDown)
    {
        string running = charData.currentUpLayerAction;
        bool scope = charData.GetFireMode(gun.getGunType()) == GameEnum.FireMode.ScopeFire;
        // In ScopeFire mode Btn_Fire's button opens the scope, while the left one alone gives
        // plain Aiming. A shown aim button that is held opens it in every mode.
        if ((scope && isDown) || (charData.Btn_Aim && !charData.hideAimBtn))
        {
            if (running != GameEnum.ActionLabel.ScopeAiming)
                Act(GameEnum.ActionLabel.ScopeAiming);
        }
        else if (running is not (GameEnum.ActionLabel.Aiming or GameEnum.ActionLabel.ScopeAiming)
            || (running == GameEnum.ActionLabel.Aiming && charData.aimState == GameEnum.AimState.Null))
        {
            // Also starts Aiming anew when it is running but aimState has fallen back to Null. A
            // running ScopeAiming is left alone.
            Act(GameEnum.ActionLabel.Aiming);
        }
    }

    void Strike()
    {
        // A skill's melee weapon goes before the ordinary one; with neither there is no blow.
        if ((weaponSystem.getSkillMelee() ?? weaponSystem.getMelee()) is not { } melee)
            return;
        DropItemUse();
        // In water the weapon's own labels are not asked: the blow is UpAttack, on the arms alone.
        if (charData.Swims)
        {
            // His legs keep him afloat. As on land, the blow begins while he draws the blade.
            if (charData.currentUpLayerAction is GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.ChangeWeapon)
                ActAnyway(GameEnum.ActionLabel.UpAttack);
            return;
        }
        string label = melee.meleeData.NormalAttackActionLabel;
        // The ray starts 0.4 above his position and is 2 long, so it reaches 1.6 below him. At 1.5
        // above ground he still strikes as on land; at 1.7 the air attack is taken.
        if (GetMovePart().jumping && IsNeedFall()
            && !Physics.Ray(trans.Position + new V3(0, 0.4f, 0), new V3(0, -1, 0), out _, 2, LayerHelper.GetGroundLayerMask()))
            label = melee.meleeData.NormalAirAttackActionLabel;
        // The label decides which layer must be free: UpAttack needs a Normal action on the arms,
        // all others one on the base layer.
        if (label == GameEnum.ActionLabel.UpAttack)
        {
            if (charData.currentUpLayerActionType == GameEnum.ActionType.Normal && charData.currentUpLayerAction != label)
                Act(label);
        }
        else if (charData.currentBaseActionType == GameEnum.ActionType.Normal && charData.currentBaseAction != label)
        {
            Act(label);
        }
    }

    /// <summary>Using an item ends with a jump or a blow, as it does with a shot.</summary>
    internal void DropItemUse()
    {
        if (charData.currentUpLayerAction == GameEnum.ActionLabel.UseItem)
            ActAnyway(GameEnum.ActionLabel.UpIdle);
    }

    /// <summary>Brings the arms in line with the buttons that are held.</summary>
    public void checkAimFireBtn()
    {
        if (weaponSystem.hasGrenade())
        {
            // The trigger throws it. The gun on the back would be aimed for ever, since it never fires.
            if (charData.currentUpLayerAction != GameEnum.ActionLabel.UseGrenade)
                Act(charData.Btn_Fire || charData.Btn_LeftFire ? GameEnum.ActionLabel.UseGrenade : GameEnum.ActionLabel.UpIdle);
        }
        else if (weaponSystem.getActiveGun() is { } gun)
        {
            // An aim that is already running stays, whatever is held. Otherwise no held button
            // means UpIdle.
            if (charData.currentUpLayerAction is not (GameEnum.ActionLabel.ScopeAiming or GameEnum.ActionLabel.Aiming))
                Act(HeldAim(gun, charData.Btn_Aim, scopeShown: true) ?? GameEnum.ActionLabel.UpIdle);
        }
        else
        {
            Act(GameEnum.ActionLabel.UpIdle);
        }
    }

    /// <summary>Aims on after an interruption, when a button is still held.</summary>
    public void checkContinueAimFireBtn()
    {
        if (weaponSystem.hasGrenade())
        {
            checkAimFireBtn();
            return;
        }
        if (weaponSystem.getActiveGun() is not { } gun)
        {
            Act(GameEnum.ActionLabel.UpIdle);
            return;
        }
        if (charData.hideWeaponBtn || !(charData.Btn_Aim || charData.Btn_Fire || charData.Btn_LeftFire))
            return;
        // The arms go back to UpIdle first, so the aim below starts from rest and not out of the
        // interrupted action.
        if (charData.currentUpLayerAction != GameEnum.ActionLabel.UpIdle)
            Act(GameEnum.ActionLabel.UpIdle);
        // A hidden aim button rules out the scope altogether: Btn_Fire in ScopeFire mode then
        // gives Aiming, and Btn_Aim alone leaves the arms idle.
        if (HeldAim(gun, charData.Btn_Aim && !charData.hideAimBtn, !charData.hideAimBtn) is { } label)
            Act(label);
    }

    /// <summary>
    /// The aim button wins over Btn_Fire, and that over Btn_LeftFire; null means that none of them
    /// asks for an aim.
    /// </summary>
    string? HeldAim(Gun gun, bool aims, bool scopeShown)
    {
        if (aims)
            return GameEnum.ActionLabel.ScopeAiming;
        if (charData.Btn_Fire)
            return scopeShown && charData.GetFireMode(gun.getGunType()) == GameEnum.FireMode.ScopeFire ? GameEnum.ActionLabel.ScopeAiming : GameEnum.ActionLabel.Aiming;
        return charData.Btn_LeftFire ? GameEnum.ActionLabel.Aiming : null;
    }
}
