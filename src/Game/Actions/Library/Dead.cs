namespace LastCamp.Game.Actions.Library;

/// <summary>
/// The end of a character: the body dissolves, its belongings stay behind, and it returns to its pool. In battle royale
/// that takes a while, so that the loot can be seen to come from somebody.
/// </summary>
public sealed class Dead : PlayerAction
{
    const float DeadEfTime = 0.7f;
    const float BattleRoyaleTime = 6;
    const int DefaultGunId = 201101001;

    float DeadEftotal;
    int createBoxFrame;
    bool dead_fun;

    public Dead() => actionType = GameEnum.ActionType.Skill;

    static bool InBattleRoyale => GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;

    /// <summary>Logic frames from its begin until the body is gone.</summary>
    internal static int Frames => FramesIn(InBattleRoyale ? BattleRoyaleTime : DeadEfTime);

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        cancelPriorityLimit = GameEnum.CancelPriority.NormalAction;
        totalFrame = Frames;
        createBoxFrame = FramesIn(DeadEfTime);
        StopMove(jumpToo: false);
        StartNow(nameof(UpIdle));
        DeadEftotal = 0;
        dead_fun = false;
        Data.Btn_Fire = Data.Btn_Aim = false;
        Data.dirPos = default;
        Data.serverDead = GameEnum.CharDeadState.Dead;
        Data.aIState = GameEnum.AIState.WaitForReborn;
        Weapons.UnEquipGrenade();
        Weapons.UnEquipSkillWeapon();
        if (!InBattleRoyale)
            player.DropEquipWeaponGiveDeadTime();
        else if (player.Info is { } info)
            info.deadGunItemId = LastGun;
        player.ClearOutline();
    }

    /// <summary>The plain form of the gun the player had.</summary>
    int LastGun
    {
        get
        {
            Weapon? gun = Weapons.getWeaponByPos(1) ?? Weapons.getWeaponByPos(2);
            return gun is null ? DefaultGunId : gun.ItemId / 100 * 100 + 1;
        }
    }

    public override void Update()
    {
        base.Update();
        DeadEftotal += Step;
        player.SetDissolveAmount(MathF.Min(DeadEftotal / DeadEfTime, 1));
        if (!dead_fun && currentFrameInt == createBoxFrame)
        {
            dead_fun = true;
            onDead();
        }
        if (currentFrameInt == totalFrame)
            Leave();
    }

    void Leave()
    {
        Player who = player;
        EventCenter.sendForNative(SystemEvent.CHARACTER_ON_ENTER_DEAD, who);
        if (!SyncDeadReplay.isBeginToDeadPlay())
            SyncDeadReplay.instance.Remember(who.charData.PvpId, who.KillMeAttackerPvpId, who.KillMeAttackerWeaponId, ObjManager.CurrRenderFrameId);
        EventCenter.sendForNativeLua(SystemEvent.CHARACTER_ON_DEAD, who.charData.PvpId, who.charData.camp);
        if (!GameSettings.IsServerPort && who.isCamTarget())
            CameraManager.Instance?.FocusPlayer(null);
        who.SetTransparent(1);
        who.recycleSelf();
    }

    public void onDead()
    {
        if (InBattleRoyale)
            player.LeaveBelongings();
        else
            player.recycleWeapon(3, true);
    }
}
