namespace LastCamp.Game.Controls;

public sealed partial class KeyboardMouseController
{
    const int TestBuff = 100031, TestItem = 204010001;

    // Logic frames for which hands are busy
    const int LongestSkill = 15, UsualReload = 45;

    static bool IsBattleRoyale => GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;
    static bool IsTraining => GameSettings.IsSingleMode && GameSettings.Instance.modeType == GameEnum.BattleModeType.TrainingMode;

    void ReadKeys(Character c)
    {
        CmdPart cmd = c.GetCmdPart();
        Player? player = c as Player;
        int state = c.GetCurStateID();

        if (PlayerKey.FreeMouse.IsPressed())
            UnLockMouse(!stopMouse);
        if (Asks(PlayerKey.Jump))
            cmd.On_Jump(1);
        // A key for trying out a buff: content that is shipped has no such row, and a battle server lets nobody choose his buffs.
        if (Input.Pressed(Key.C) && GameSettings.IsSingleMode && ExcelData.Buff.ContainsKey(TestBuff))
            cmd.On_KeyState(GameEnum.KeyInput.RavlenChoose, TestBuff, 0);
        if (Asks(PlayerKey.Crouch))
            cmd.On_KeyStateClientFirst(GameEnum.KeyInput.Squat, 0, 0);
        if (player is not null)
            ReadWeaponKeys(player, cmd, state);
        ReadMouseButtons(player, cmd);
        ReadSkillKeys(c, cmd);
        if (IsBattleRoyale)
            ReadBattleRoyaleKeys(player, cmd, HasFreeHands(state));
        if (IsBattleRoyale || GameSettings.Instance.modeType == GameEnum.BattleModeType.TeachMode)
            ReadItemKeys(player);
        if (Asks(PlayerKey.LiftUpOnly))
            player?.StartRescue();
        if (Asks(PlayerKey.ThrowLow))
            player?.SwitchGrenadeMode();
        if (Asks(PlayerKey.LeaveLeader))
            cmd.On_KeyState(GameEnum.KeyInput.BreakFollowing, 0, 0);
        if (Asks(PlayerKey.Mark))
            c.GetSignPart().FireSign(GameEnum.SignType.Normal);
        if (GameSettings.IsSingleMode && IsBattleRoyale && GameSettings.Instance.isDebugModel)
            ReadHelperKeys(c);
    }

    /// <summary>Whether the fighter is to do something new. In a menu its keys are the menu's, but what was held before can be let go.</summary>
    bool Asks(PlayerKey key) => !inMenu && key.IsPressed();

    static bool HasFreeHands(int state) => state is not (GameEnum.CharState.Char_Ladder or GameEnum.CharState.Char_WallRun or GameEnum.CharState.Char_AirShip);

    static void ReadMenuKeys(Character c)
    {
        if (PlayerKey.Map.IsPressed())
            EventCenter.sendForLua(SystemEvent.ON_OPEN_MINI_MAP);
        if (!HasFreeHands(c.GetCurStateID()))
            return;
        CmdPart cmd = c.GetCmdPart();
        if (PlayerKey.Ravlen.IsPressed())
            cmd.On_KeyState(GameEnum.KeyInput.OpenRavlenShow, 0, 0);
        if (!IsBattleRoyale)
            return;
        if (PlayerKey.Bag.IsPressed())
            cmd.On_KeyStateClientFirst(GameEnum.KeyInput.OpenBag, 0, 0);
        if (PlayerKey.Shop.IsPressed())
            cmd.On_KeyState(GameEnum.KeyInput.OpenSteryStore, 0, 0);
    }

    void ReadWeaponKeys(Player player, CmdPart cmd, int state)
    {
        bool melee = player.weaponSystem.UseActivePos == WeaponSystem.MeleePos;
        if (state == GameEnum.CharState.Char_AirShip)
        {
            if (Asks(PlayerKey.LeaveShip) && ParachutingManager.Instance is { Parachutable: true })
                cmd.On_KeyState(GameEnum.KeyInput.Parachuting, 0, 0);
        }
        else if (IsDue(PlayerKey.Strike, LetsFly(player) || (!melee && !MayDraw(player))))
        {
            if (melee)
                cmd.On_Attack(1, 0);
            else
                cmd.On_KeyStateClientFirst(GameEnum.KeyInput.CgWeapon, WeaponSystem.MeleePos, 1);
            strikes = true;
        }
        else if (strikes && !PlayerKey.Strike.IsHeld())
        {
            strikes = false;
            // He may hold a gun again by now, which would fire on.
            if (!trigger.Wanted)
                cmd.On_Attack(0, 0);
        }

        if (IsDue(PlayerKey.OtherWeapon, LetsFly(player)) && player.weaponSystem.hasGun())
            Select(player, cmd, 0);
        if (IsDue(PlayerKey.Gun, LetsFly(player)))
            Select(player, cmd, 1);
        if (IsDue(PlayerKey.Blade, LetsFly(player)))
            Select(player, cmd, WeaponSystem.MeleePos);
        // Beside a downed mate nothing can be picked up, so the key lifts him.
        if (player.needRescueTeammate)
        {
            waiting.Remove(PlayerKey.PickUp);
            if (Asks(PlayerKey.LiftUp))
                player.StartRescue();
        }
        else
        {
            // During a blow he sees nothing that he could take.
            Item? item = Asks(PlayerKey.PickUp) || waiting.ContainsKey(PlayerKey.PickUp) ? player.getNearCanPickUpItem() : null;
            if (IsDue(PlayerKey.PickUp, item is null) && item is not null)
            {
                item.TryTikeFrame = ObjManager.CurrRenderFrameId;
                cmd.On_KeyState(GameEnum.KeyInput.PickUp, item.getItemPvpId(), 0);
            }
        }
        ReadReload(player, cmd);
    }

    void Select(Player player, CmdPart cmd, int pos)
    {
        ForgetCare();
        cmd.On_KeyStateClientFirst(GameEnum.KeyInput.CgWeapon, player.getWeaponOnSelect(pos), 0);
    }

    static bool MayDraw(Player player) =>
        player.charData.currentBaseActionType != GameEnum.ActionType.Skill && player.GetSkillPart().chkCancelLvActionSkill(GameEnum.ActionLabel.ChangeWeapon);

    void ReadSkillKeys(Character c, CmdPart cmd)
    {
        SkillPart skills = c.GetSkillPart();
        if (IsDue(PlayerKey.Skill, HasToWait(skills, skills.ActiveSkill)))
        {
            if (IsTraining)
                skills.ActiveSkill?.Reset();
            cmd.On_KeyStateClientFirst(GameEnum.KeyInput.Skill_1, 1, 0);
        }
        else if (PlayerKey.Skill.IsReleased())
        {
            cmd.On_KeyStateClientFirst(GameEnum.KeyInput.Skill_1, 0, 0);
        }
        if (IsDue(PlayerKey.Ultimate, HasToWait(skills, skills.UltimateSkill)))
        {
            if (IsTraining)
                skills.ChargeUltimateSkill();
            cmd.On_KeyStateClientFirst(GameEnum.KeyInput.Skill_2, 1, 0);
        }
        else if (PlayerKey.Ultimate.IsReleased())
        {
            cmd.On_KeyStateClientFirst(GameEnum.KeyInput.Skill_2, 0, 0);
        }
        if (Asks(PlayerKey.LookAround))
            cmd.On_KeyStateClientFirst(GameEnum.KeyInput.Freelook, 1, 0);
        else if (PlayerKey.LookAround.IsReleased())
            cmd.On_KeyStateClientFirst(GameEnum.KeyInput.Freelook, 0, 0);
    }

    /// <summary>The hands are busy, or will be as soon as the next frame carries out another key.</summary>
    static bool HasToWait(SkillPart skills, ISkill? skill) => skill is not null
        && (!skills.chkCancelLvActionSkill(skill.SkillActionLabel()) || SyncClientGameFrame.Instance?.AsksKeys == true);

    /// <summary>Whether this is to begin now. What is asked for while the hands are busy waits for them, unless that takes long.</summary>
    bool IsDue(PlayerKey key, bool isBusy, int patience = LongestSkill)
    {
        int now = ObjManager.CurrRenderFrameId;
        if (Asks(key))
            waiting[key] = now;
        if (!waiting.TryGetValue(key, out int askedAt) || (isBusy && now - askedAt < patience))
            return false;
        waiting.Remove(key);
        return true;
    }

    void ReadItemKeys(Player? player)
    {
        // A blow takes the whole body.
        bool isBusy = player is not null
            && (player.charData.currentBaseActionType == GameEnum.ActionType.Skill || LetsFly(player) || !MayBegin(player, GameEnum.ActionLabel.UseItem));
        if (IsDue(PlayerKey.Heal, isBusy, UsualReload))
            EventCenter.sendForLua(SystemEvent.ON_PRESS_USE_ITEM, true);
        if (IsDue(PlayerKey.Mend, isBusy, UsualReload))
            EventCenter.sendForLua(SystemEvent.ON_PRESS_USE_ITEM, false);
    }

    void ReadBattleRoyaleKeys(Player? player, CmdPart cmd, bool handsFree)
    {
        if (Asks(PlayerKey.Drop) && player?.weaponSystem.getActiveGun() is { } gun)
            cmd.On_KeyState(GameEnum.KeyInput.DropItem, 0, gun.getItemPvpId());
        if (player is not null && IsDue(PlayerKey.SecondGun, LetsFly(player)))
            Select(player, cmd, 2);
        hook.Wanted &= PlayerKey.Hook.IsHeld() && player?.CanPayHook() == true && player.charData.currentUpLayerAction != GameEnum.ActionLabel.UseGrapple;
        // Whoever holds the key while he gets up has the hook in hand as soon as he stands.
        if (Asks(PlayerKey.Hook) && handsFree || hook is { Wanted: true, IsAsked: false })
        {
            player?.GrapplingUse(isSkill: false);
            hook.Ask();
        }
        // The key may be up again before a logic frame has brought the hook.
        hook.Keeps &= HoldsHook(player);
        hook.Ends = !hook.Keeps && (hook.Ends || PlayerKey.Hook.IsReleased());
        if (!hook.Ends || !HoldsHook(player))
            return;
        hook.Ends = false;
        player!.GrapplingBegin();
    }

    static bool HoldsHook(Player? player) => player?.charData is { isGrapplingSkill: false, currentUpLayerAction: GameEnum.ActionLabel.UseGrapple };

    /// <summary>Whoever tries out the island alone may call for things.</summary>
    static void ReadHelperKeys(Character c)
    {
        V3 at = c.trans.Position;
        if (Input.Pressed(Key.H))
            AirDropManager.Instance?.CreatAirBox(new V3(at.X, 200, at.Z));
        if (!Input.Pressed(Key.RightCtrl) || ObjManager.Instance.CreatItemById(TestItem) is not { } item)
            return;
        V3 seen = CameraManager.Instance!.target?.trans.Position ?? at;
        item.trans.SetLocal(seen + new V3(2.5f, 0.7f, 0), Q.Identity);
        item.SetVisible(true);
        item.OnGround();
    }
}
