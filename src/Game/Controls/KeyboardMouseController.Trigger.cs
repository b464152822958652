namespace LastCamp.Game.Controls;

// The mouse buttons and what takes the hands off them for a while: reloading, another weapon, a menu.
public sealed partial class KeyboardMouseController
{
    HeldKey trigger, sight, hook;

    /// <summary>When he pulled, in logic frames and in the gun's rounds.</summary>
    int pulledAt, roundsAtPull;

    int reloadedAt;

    void ReadMouseButtons(Player? player, CmdPart cmd)
    {
        if (!stopMouse && (PlayerKey.Aim.IsPressed() || WantsSightBack(player)))
        {
            cmd.On_Aimming(1);
            sight.Ask();
        }
        else if (PlayerKey.Aim.IsReleased())
            cmd.On_Aimming(0);
        ReadTrigger(player, cmd);
    }

    /// <summary>Reloading and changing weapons take the sight down, though the button may still be held. Asking once a logic frame is enough.</summary>
    bool WantsSightBack(Player? player) =>
        PlayerKey.Aim.IsHeld() && !sight.IsAsked
        && player is { charData: { Btn_Aim: false, currentUpLayerAction: GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.Aiming } }
        && IsFree(player) && player.weaponSystem.getActiveGun() is not null;

    /// <summary>So do they, and ladders, make him let go of the trigger. A gun that fires when it is let go waits for another press.</summary>
    bool WantsTriggerBack(Player? player) =>
        trigger is { Wanted: true, Ends: false, IsAsked: false } && reloadedAt != ObjManager.CurrRenderFrameId && !waiting.ContainsKey(PlayerKey.Reload)
        && player is { charData: { HoldsTrigger: false, currentUpLayerAction: GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.ScopeAiming } }
        && IsFree(player) && !player.weaponSystem.hasGrenade() && player.weaponSystem.getActiveGun()?.FiresWhenLetGo != true;

    static bool IsFree(Player player) => player.charData is { isBeginNoCtrl: false, Btn_CGwp: false };

    // The shortest click lasts until its shot has fallen.
    void ReadTrigger(Player? player, CmdPart cmd)
    {
        bool isPulled = !stopMouse && PlayerKey.Fire.IsPressed();
        trigger.Wanted &= PlayerKey.Fire.IsHeld();
        if (player is not null && IsOnHisWay(player))
        {
            // He lets go of the trigger, and has it back when he is there.
            trigger.Wanted |= isPulled;
            trigger.Ends = false;
            if (!player.charData.HoldsTrigger || trigger.IsAsked)
                return;
            trigger.Pause();
            cmd.On_Attack(0, 0);
            return;
        }
        if (isPulled || WantsTriggerBack(player))
        {
            cmd.On_Attack(1, 0);
            trigger.Ask();
            (pulledAt, roundsAtPull) = (ObjManager.CurrRenderFrameId, player?.weaponSystem.getActiveGun()?.RoundsFired ?? 0);
            ForgetCare();
        }
        trigger.Ends |= PlayerKey.Fire.IsReleased();
        if (!trigger.Ends || trigger.IsAsked || player is not null && (IsAboutToFire(player) || trigger.Keeps && IsThrowing(player)))
            return;
        trigger.Ends = trigger.Keeps = false;
        cmd.On_Attack(0, 0);
    }

    /// <summary>The gun is still on its way up, or not ready again since the last shot.</summary>
    bool IsAboutToFire(Player player)
    {
        const int Patience = 4; // logic frames; slower guns want the trigger held
        if (player.weaponSystem.getActiveGun() is not { } gun)
            return false;
        if (gun.ShownAhead)
            return true;
        if (gun.onFire || gun.RoundsFired != roundsAtPull || gun.gunD.CurrentMagzine < 1)
            return false;
        return player.charData is { aimState: GameEnum.AimState.Aiming } || ObjManager.CurrRenderFrameId - pulledAt < Patience
            && player.charData.currentUpLayerAction is GameEnum.ActionLabel.Aiming or GameEnum.ActionLabel.ScopeAiming or GameEnum.ActionLabel.Reloading;
    }

    /// <summary>On a ladder, along a wall or in the sky nobody can fire.</summary>
    static bool IsOnHisWay(Player player) =>
        !HasFreeHands(player.GetCurStateID()) || player.charData.currentBaseAction is GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow;

    static bool IsThrowing(Player player) => player.charData.currentUpLayerAction == GameEnum.ActionLabel.UseGrenade;

    /// <summary>He has let go, but the grenade is still in his hand: what he asks for next would keep it there.</summary>
    bool LetsFly(Player player) => !PlayerKey.Fire.IsHeld() && !trigger.Keeps && IsThrowing(player);

    /// <summary>Who asks for it while he fires, or while his hands are busy, reloads as soon as they are free.</summary>
    void ReadReload(Player player, CmdPart cmd)
    {
        Gun? gun = player.weaponSystem.GetGunOnHand();
        if (Asks(PlayerKey.Reload) && trigger.Wanted && gun?.gunD.CanReload() == true)
            trigger.Ends = true;
        // He may be about to take his gun in hand again.
        if (!IsDue(PlayerKey.Reload, gun is null || trigger.Ends || !MayBegin(player, GameEnum.ActionLabel.Reloading)) || gun is null)
            return;
        reloadedAt = ObjManager.CurrRenderFrameId;
        cmd.On_KeyStateClientFirst(GameEnum.KeyInput.Reload, 0, 0);
    }

    /// <summary>His hands are free for it, or at it already.</summary>
    static bool MayBegin(Player player, string label) =>
        player.GetFSM()?.GetCurState() is CommandState && (player.charData.currentUpLayerAction == label || player.GetSkillPart().chkCancelLvActionSkill(label));

    /// <summary>Who fires, or takes another weapon, no longer wants to reload or to bandage himself.</summary>
    void ForgetCare()
    {
        waiting.Remove(PlayerKey.Reload);
        waiting.Remove(PlayerKey.Heal);
        waiting.Remove(PlayerKey.Mend);
    }

    /// <summary>Behind a menu or another window nobody fires on, what is wound up stays in the hand, and the hook is put away.</summary>
    void RestHands()
    {
        if (_character is not Player player)
            return;
        bool throws = trigger is { Wanted: true, Ends: false } && IsThrowing(player), holdsHook = HoldsHook(player);
        if (throws || holdsHook)
            player.GetCmdPart().On_KeyState(GameEnum.KeyInput.CancelAction, 1, 0);
        trigger.Rest(throws);
        hook.Rest(holdsHook);
    }
}
