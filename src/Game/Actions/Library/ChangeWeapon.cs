/*
 * Swaps the weapon in hand and times the change. GotoFrame asks the player for the swap, derives
 * the length of the action from the weapon received, plays the arm clip and brings a moving player
 * to the new weapon's pace. Update waits for the end, then opens the action to cancelling and has
 * the aim and fire buttons checked again.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>Taking the weapon of another slot in hand.</summary>
public sealed class ChangeWeapon : PlayerAction
{
    const float Clip = 0.667f;

    public ChangeWeapon() => actionType = GameEnum.ActionType.Skill;

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        totalFrame = FramesNear(0.5f);
        if (Data.selectWp == 0)
            Data.selectWp = 1;
        Weapon? taken = player.ChangeWeapon();
        // Without a new weapon the length of about half a second set above stays, no clip plays
        // and the pace is left alone.
        if (taken is null)
            return;

        if (taken is Gun gun)
        {
            // From the sword to the gun goes twice as fast.
            int haste = gun.getGunType() is >= GameEnum.Weapon_GunType.AR and <= GameEnum.Weapon_GunType.ShotGun
                or GameEnum.Weapon_GunType.Pistol && Weapons.lastActivePos == 3 ? 2 : 1;
            // The switch time becomes whole frames: 0.6 seconds at a Step of 0.02 are 30 frames,
            // or 15 with a haste of 2.
            totalFrame = (int)MathF.Round(gun.gunD.SwitchWeaponTime / Step / haste);
            Show("ChangeGun", gun.gunD.SwitchWeaponTime / Clip / haste);
        }
        else
        {
            Show(taken.itemType == GameEnum.ItemType.Melee ? "ChangeMelee" : "ChangeGun", 1);
        }
        SetPlayerSpeed();
    }

    void Show(string clip, float rate)
    {
        if (Data.changWeaponNoAni)
            return;
        Arms.Play(clip, 0, Clip, rate, 0.15f, 0, false, false);
        SoundManager.PlayAt(player, clip == "ChangeMelee" ? GameSoundId.DrawBlade : GameSoundId.TakeGun);
    }

    /// <summary>Whoever is on the way goes on at the pace that the new weapon allows.</summary>
    public void SetPlayerSpeed()
    {
        if (!Mover.isMoving)
            return;
        // The base action keeps running under the swap, so its pace is renewed here. For a base
        // action not listed, obj.moveSpeed stays as it was and is still copied to the mover.
        switch (Data.currentBaseAction)
        {
            case nameof(Run) or nameof(CrouchRun):
                obj!.moveSpeed = player.GetRunSpeed();
                break;
            case nameof(Walk) or nameof(CrouchWalk):
                obj!.moveSpeed = player.GetWalkSpeed();
                break;
            case nameof(Dash):
                obj!.moveSpeed = player.GetDashSpeed();
                break;
        }
        Mover.speed = obj!.moveSpeed;
    }

    public override void Update()
    {
        base.Update();
        if (!isFinish())
            return;
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        player.checkAimFireBtn();
    }

    public override void executeSwichAction()
    {
        AnimatorIK? ik = player.AnimatorIKPart;
        if (ik)
            ik!.updateArmIK = true;
    }
}
