namespace LastCamp.Game.Objects;

/// <summary>
/// What a character that has its hands free does with its player's commands, on foot or in water: aim, fire, change weapons,
/// use items and skills. The states that derive from it say what differs.
/// </summary>
public abstract partial class CommandState(StateMachine<Character> machine, int id) : CharacterState(machine, id)
{
    const float ReloadCheckSeconds = 1;

    float chekTime;

    /// <summary>Seconds since the last look whether the gun wants reloading.</summary>
    protected float SinceCheck => chekTime;

    protected bool TooFar => Data.isToFarNoSync;

    protected void RestartCheck() => chekTime = 0;

    public override void Forget() => RestartCheck();

    /// <summary>Lets the weapon holder reload an empty gun by itself, once a second.</summary>
    protected void CheckReload()
    {
        if (chekTime < ReloadCheckSeconds)
            return;
        chekTime = 0;
        if (Owner is { } player && player.weaponSystem)
            player.weaponSystem.checkNeedReload();
    }

    /// <summary>A weapon that was chosen while a blow, or drawing another one, kept the hands busy is taken afterwards.</summary>
    protected void TakeChosenWeapon()
    {
        if (!Data.Btn_CGwp || Data.currentBaseActionType == GameEnum.ActionType.Skill || TooFar)
            return;
        Data.selectWp = LeftOf(Data.selectWp);
        bool fires = IsLate && Data.HoldsTrigger && Owner is { IsAhead: false };
        Act(GameEnum.ActionLabel.ChangeWeapon);
        // On his own device the blow that was broken off here led on to the gun, which fires as long as he holds the trigger.
        if (fires && !Data.Btn_CGwp && Owner!.weaponSystem.getActiveGun() is { FiresWhenLetGo: false })
            Data.Btn_Fire = true;
    }

    /// <summary>Whoever asks for a gun that he has let go of, which his own device doesn't know yet, has his blade in hand as soon as it does.</summary>
    int LeftOf(int slot) => slot is not (1 or 2) || Owner?.weaponSystem.hasWeaponByPos(slot) == true ? slot : WeaponSystem.MeleePos;

    /// <summary>A sight whose button is held since then comes up, too.</summary>
    protected void RaiseSight()
    {
        if (Data is { Btn_Aim: true, hideAimBtn: false, hideWeaponBtn: false, currentUpLayerAction: GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.Aiming }
            && Data.currentBaseActionType != GameEnum.ActionType.Skill && !TooFar && Owner is { } player && MayRaiseSight(player.weaponSystem))
            Act(GameEnum.ActionLabel.ScopeAiming);
    }

    bool MayRaiseSight(WeaponSystem weapons) => MayAim && !weapons.hasGrenade() && weapons.getActiveGun() is not null;

    protected void CountCheck() => chekTime += GameSettings.Instance.fixDeltaTime;

    public override void OnEvent(string nEventID, CmdEvtBase evtBase)
    {
        if (Owner is not { } player)
            return;
        switch (evtBase)
        {
            case CmdEvt_Aimming aim when !TooFar:
                OnAimButton(player, aim.isDown);
                break;
            case CmdEvt_Attack attack when !TooFar:
                OnFireButton(player, attack.isDown, attack.isLeftDown);
                break;
            case CmdEvt_Jump when !TooFar:
                OnJump();
                break;
            case CmdEvt_KeyState key:
                OnKey(player, key);
                break;
        }
    }

    /// <summary>Keys that work on foot and in water alike.</summary>
    protected virtual void OnKey(Player player, CmdEvt_KeyState key)
    {
        switch (key.keyType)
        {
            case GameEnum.KeyInput.PickUp when key.value1 != 0:
                OnPickUp_Item(player, key.value1, key.value2 == 1);
                break;
            case GameEnum.KeyInput.DropItem when GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale:
                OnDropItem(player, key.value1, key.value2);
                break;
            case GameEnum.KeyInput.CgWeapon:
                // Before a round one may choose a weapon, but not strike with it: the trigger would stay pulled.
                OnSelectWeapon(player, key.value1, key.value2 == 1 && !Data.isBeginNoCtrl);
                break;
            case GameEnum.KeyInput.OpenBattleBox:
                OnOpenBattleBox(player, key.value1);
                break;
            case var _ when TooFar:
                break;
            case GameEnum.KeyInput.Reload:
                OnReload(player);
                break;
            case GameEnum.KeyInput.Rescue:
                OnRescueHandler(key.value1);
                break;
            case GameEnum.KeyInput.Skill_1 when key is { value1: 1, value2: not CmdEvt_KeyState.NotReady }:
                UseSkill();
                break;
            case GameEnum.KeyInput.Skill_2 when key is { value1: 1, value2: not CmdEvt_KeyState.NotReady }:
                UseUltimateSkill();
                break;
            case GameEnum.KeyInput.Grappling:
                OnGrapplingHandler(key.value1);
                break;
            case GameEnum.KeyInput.UseItem:
                OnUseItemHandler(player, key.value1, key.value2);
                break;
            case GameEnum.KeyInput.OpenBag:
                TellWatcher(SystemEvent.ON_OPEN_BAG);
                break;
            case GameEnum.KeyInput.OpenRavlenShow:
                TellWatcher(SystemEvent.ON_OPEN_RAVLEN_BUFF);
                break;
        }
    }

    protected abstract void OnJump();

    /// <summary>Whether he has ground under his feet, on which he could kneel beside a mate.</summary>
    internal virtual bool Stands => true;

    /// <summary>Nobody does so in a jump. It would end there, in the air.</summary>
    internal bool MayKneel => Stands && Data.currentBaseAction is not (GameEnum.ActionLabel.Jump or GameEnum.ActionLabel.DoubleJump);

    /// <summary>Makes ready for something that needs the hands: a fast swimmer slows down.</summary>
    protected virtual void FreeHands() { }

    /// <summary>Makes ready for a skill: who crouches stands up.</summary>
    protected virtual void StandUp() { }

    /// <summary>Whether the present movement lets the character raise its scope.</summary>
    protected virtual bool MayAim => !IsTumbling;

    /// <summary>A roll or a pull by the hook has hold of the whole body.</summary>
    protected bool IsTumbling => Data.currentBaseAction is GameEnum.ActionLabel.Roll or GameEnum.ActionLabel.Grappling;

    /// <summary>A person's keys come some frames after he has pressed them. What he did before may still go on here, though it is over on his own device.</summary>
    protected bool IsLate => GameSettings.isMultiplayer && !Data.Is_AI;

    /// <summary>Whether choosing this slot changes anything. Whoever bandages himself wants the weapon back that he has put away for that.</summary>
    bool WantsChange(WeaponSystem weapons, int select) => weapons.hasSkillWeapon() || weapons.hasGrenade() || select != weapons.UseActivePos
        || (!Data.Is_AI && Data.currentUpLayerAction == GameEnum.ActionLabel.UseItem);

    void OnAimButton(Player player, bool isDown)
    {
        Data.Btn_Aim = isDown;
        WeaponSystem weapons = player.weaponSystem;
        if (weapons.getActiveGun() is not { } gun)
            return;
        if (isDown)
        {
            if (MayRaiseSight(weapons)
                && Data.currentUpLayerAction is not (GameEnum.ActionLabel.ScopeAiming or GameEnum.ActionLabel.Reloading or GameEnum.ActionLabel.PullingPlug))
                Act(GameEnum.ActionLabel.ScopeAiming);
            return;
        }
        if (Data.aimState != GameEnum.AimState.AimingFinish || !Data.Btn_Fire || Data.currentUpLayerAction != GameEnum.ActionLabel.ScopeAiming)
            return;
        if (!gun.FiresWhenLetGo)
        {
            ActAnyway(GameEnum.ActionLabel.Aiming);
            return;
        }
        gun.StopFire();
        Data.Btn_LeftFire = Data.Btn_Fire = false;
        ActAnyway(GameEnum.ActionLabel.UpIdle);
    }

    void OnFireButton(Player player, bool isDown, bool isLeftDown)
    {
        // A shot abandons the revive.
        if ((isDown || isLeftDown) && Data.currentBaseAction == GameEnum.ActionLabel.Rescue)
            ActAnyway(GameEnum.ActionLabel.Stand);
        player.onFireBtn(isDown, isLeftDown, false);
    }

    void OnSelectWeapon(Player player, int select, bool immAtk)
    {
        WeaponSystem weapons = player.weaponSystem;
        // The gun may be gone by now, or the blade in hand already with which he strikes.
        if (LeftOf(select) != select && !IsLate)
            return;
        select = LeftOf(select);
        bool changes = (immAtk && IsLate) || WantsChange(weapons, select);
        // What the hands are too busy for is done afterwards, here and where they are free sooner.
        Data.Btn_CGwp = changes;
        if (immAtk && select != WeaponSystem.MeleePos)
            Data.Btn_Fire = true;
        Data.selectWp = select;
        if (TooFar)
        {
            player.ChangeWeapon();
            return;
        }
        if (!changes || (!Data.m_IsUIchar && Data.currentBaseActionType == GameEnum.ActionType.Skill))
            return;
        if (weapons.hasSkillWeapon())
        {
            Act(GameEnum.ActionLabel.ChangeWeapon);
            return;
        }
        FreeHands();
        Act(GameEnum.ActionLabel.ChangeWeapon);
        if (immAtk)
            player.onFireBtn(true, false, false);
    }

    void OnReload(Player player)
    {
        if (!CanReload(player))
            return;
        FreeHands();
        Act(GameEnum.ActionLabel.Reloading);
    }

    /// <summary>Whether the key to reload does anything now.</summary>
    internal bool CanReload(Player player) => Data.currentUpLayerAction != GameEnum.ActionLabel.Reloading && !player.weaponSystem.hasGrenade()
        && player.weaponSystem.getActiveGun()?.gunD.CanReload() == true && player.GetSkillPart().chkCancelLvActionSkill(GameEnum.ActionLabel.Reloading);

    void OnRescueHandler(int pvpId)
    {
        if (pvpId == Data.PvpId || !MayKneel || ObjManager.Instance.GetCharacterByPvpId(pvpId) is not { } mate)
            return;
        Data.LiftedPvpId = pvpId;
        Data.LiftSeconds = (mate.charData.GetRescueItem()?.RescueTime ?? 0) * Data.GetActionCostTimeRate((int)GameEnum.BaseActionId.Rescue);
        Act(GameEnum.ActionLabel.Rescue);
    }

    void UseSkill()
    {
        Skill? skill = Char.GetSkillPart().ActiveSkill;
        if (skill?.skillitem is not { } row || Data.currentBaseAction == row.ActionLabel)
        {
            DebugLog.LogWarning(skill is null ? "There is no skill to use" : "The skill can't begin now, during", Data.currentBaseAction);
            return;
        }
        if (!skill.chkCanUseSKill())
            return;
        StandUp();
        skill.UseSkill();
    }

    void UseUltimateSkill()
    {
        if (Char.GetSkillPart().UltimateSkill is not { } skill || Data.currentBaseAction == skill.SkillActionLabel() || !skill.chkCanUseSKill())
            return;
        StandUp();
        skill.UseSkill();
        EventCenter.sendForLua(SystemEvent.ON_StartUsingUltimateSkill);
    }

    void OnGrapplingHandler(int value)
    {
        if (IsTumbling)
            return;
        bool holdsHook = Data.currentUpLayerAction == GameEnum.ActionLabel.UseGrapple;
        if (value == 0)
        {
            Data.HookFlies = false;
            if (!holdsHook)
                Act(GameEnum.ActionLabel.UseGrapple);
        }
        else if (holdsHook)
        {
            Data.HookFlies = true;
        }
        else
        {
            // He has thrown it on his own device.
            SyncServerGameFrame.Instance?.TellBag(Data.PvpId);
        }
    }

    /// <summary>Opens something on the screen of whoever watches the character.</summary>
    protected void TellWatcher(string name)
    {
        if (Char.isCamTarget())
            EventCenter.sendForLua(name);
    }
}
