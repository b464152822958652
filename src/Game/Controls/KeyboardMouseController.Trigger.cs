namespace LastCamp.Game.Controls;

// The mouse buttons and what takes the hands off them for a while: reloading, another weapon, a menu.
public sealed partial class KeyboardMouseController
{
    /// <summary>The logic frame before the last pull of the trigger.</summary>
    int pulledAt, roundsAtPull;

    /// <summary>The logic frame before the sight was last asked for, and before a reload was.</summary>
    int aimedAt, reloadedAt;

    /// <summary>The button was pressed for the fighter and is still held.</summary>
    bool pulls;

    /// <summary>He is to let go of the trigger.</summary>
    bool letsGo;

    /// <summary>What is wound up, or the hook, is not to be thrown.</summary>
    bool keepsThrow, keepsHook;

    void ReadMouseButtons(Player? player, CmdPart cmd)
    {
        if (!stopMouse && (PlayerKey.Aim.IsPressed() || WantsSightBack(player)))
        {
            cmd.On_Aimming(1);
            aimedAt = ObjManager.CurrRenderFrameId;
        }
        else if (PlayerKey.Aim.IsReleased())
            cmd.On_Aimming(0);
        ReadTrigger(player, cmd);
    }

    /// <summary>Reloading and changing weapons take the sight down, though the button may still be held. Asking once a logic frame is enough.</summary>
    bool WantsSightBack(Player? player) =>
        PlayerKey.Aim.IsHeld() && aimedAt != ObjManager.CurrRenderFrameId
        && player is { charData: { Btn_Aim: false, currentUpLayerAction: GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.Aiming } }
        && IsFree(player) && player.weaponSystem.getActiveGun() is not null;

    /// <summary>So do they, and ladders, make him let go of the trigger. A gun that fires when it is let go waits for another press.</summary>
    bool WantsTriggerBack(Player? player) =>
        pulls && !letsGo && pulledAt != ObjManager.CurrRenderFrameId && reloadedAt != ObjManager.CurrRenderFrameId && !waiting.ContainsKey(PlayerKey.Reload)
        && player is { charData: { HoldsTrigger: false, currentUpLayerAction: GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.ScopeAiming } }
        && IsFree(player) && !player.weaponSystem.hasGrenade() && player.weaponSystem.getActiveGun()?.FiresWhenLetGo != true;

    static bool IsFree(Player player) => player.charData is { isBeginNoCtrl: false, Btn_CGwp: false };

    // Rules run less often than pictures: the shortest click lasts until its shot has fallen.
    void ReadTrigger(Player? player, CmdPart cmd)
    {
        pulls &= PlayerKey.Fire.IsHeld();
        if (player is not null && IsOnHisWay(player))
        {
            // He lets go of the trigger, and has it back when he is there.
            pulls |= !stopMouse && PlayerKey.Fire.IsPressed();
            letsGo = false;
            if (!player.charData.HoldsTrigger || pulledAt == ObjManager.CurrRenderFrameId)
                return;
            pulledAt = ObjManager.CurrRenderFrameId;
            cmd.On_Attack(0, 0);
            return;
        }
        if (!stopMouse && (PlayerKey.Fire.IsPressed() || WantsTriggerBack(player)))
        {
            cmd.On_Attack(1, 0);
            pulledAt = ObjManager.CurrRenderFrameId;
            roundsAtPull = player?.weaponSystem.getActiveGun()?.RoundsFired ?? 0;
            pulls = true;
            letsGo = keepsThrow = false;
            ForgetCare();
        }
        letsGo |= PlayerKey.Fire.IsReleased();
        if (!letsGo || pulledAt == ObjManager.CurrRenderFrameId || player is not null && (IsAboutToFire(player) || keepsThrow && IsThrowing(player)))
            return;
        letsGo = keepsThrow = false;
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
    bool LetsFly(Player player) => !PlayerKey.Fire.IsHeld() && !keepsThrow && IsThrowing(player);

    /// <summary>Who asks for it while he fires, or while his hands are busy, reloads as soon as they are free.</summary>
    void ReadReload(Player player, Gun gun, CmdPart cmd)
    {
        if (Asks(PlayerKey.Reload) && pulls && gun.gunD.CanReload())
            letsGo = true;
        if (!IsDue(PlayerKey.Reload, letsGo || !MayBegin(player, GameEnum.ActionLabel.Reloading)))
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
        bool throws = pulls && !letsGo && IsThrowing(player), holdsHook = HoldsHook(player);
        if (throws || holdsHook)
            player.GetCmdPart().On_KeyState(GameEnum.KeyInput.CancelAction, 1, 0);
        keepsThrow |= throws;
        keepsHook |= holdsHook;
        letsGo |= pulls;
        pulls = false;
    }
}
