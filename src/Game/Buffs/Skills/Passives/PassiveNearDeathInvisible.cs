/*
 * Hides the player's body and gives it a buff when it is in the near-death state, then shows it
 * again. onUpdate drives both: Hide sets an end frame in the shared CharData, and Appear clears it
 * once that frame is reached or the player leaves the state. onBackUp ends the hiding early.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Hides the player for a while when it is knocked down, once each time.</summary>
sealed class PassiveNearDeathInvisible(Character character, int passiveSkillId) : PassiveSkill(character, passiveSkillId)
{
    const int VanishEffect = 1109001;

    /// <summary>
    /// Keeps one knock-down from hiding twice: a hide that runs out while the player is still down
    /// leaves it set.
    /// </summary>
    bool hasHideBody;
    PoolRef<Buff> subDamageBuff;

    public override void onPassiveSkillExecute()
    {
        hasHideBody = false;
        subDamageBuff = default;
    }

    public override void onUpdate()
    {
        base.onUpdate();
        if (obj is not { charData: { } data } player)
            return;
        bool isDown = player.GetCurStateID() == GameEnum.CharState.Char_NearDeath;
        if (!hasHideBody && !data.isHideBody && isDown)
            Hide(player, data);
        // With no end frame there is nothing to time here, so a body hidden without one stays
        // hidden.
        if (!data.isHideBody || data.inVisibleFrame == 0)
            return;
        bool isOver = ObjManager.CurrRenderFrameId >= data.inVisibleFrame;
        if (!isOver && isDown)
            return;
        // Who got up before the time was over can be hidden again when it goes down again.
        if (!isOver && player.GetCurStateID() != GameEnum.CharState.Char_Dead)
            hasHideBody = false;
        activeLiftTime = 0;
        isActiving = false;
        Appear(player, data);
    }

    public override void onBackUp()
    {
        hasHideBody = false;
        if (obj is { charData: { } data } player)
            Appear(player, data);
    }

    void Hide(Player player, CharData data)
    {
        // Milliseconds become whole frames, rounded down: 2500 at 30 frames a second is 75 frames
        // from now.
        data.inVisibleFrame = ObjManager.CurrRenderFrameId + (int)MathF.Floor(value1[0] / 1000f * GameSettings.Instance.FixFrameRate);
        data.isHideBody = true;
        player.RefreshHideBody();
        BodyEffects.Leave(player, VanishEffect);
        if (player.GetBuffPart().addBuff(value2[0], data.PvpId, 0) is { } buff)
            subDamageBuff = new PoolRef<Buff>(buff);
        isCDing = true;
        liftTime = maxTime;
        Activate();
        hasHideBody = true;
    }

    void Appear(Player player, CharData data)
    {
        subDamageBuff.Item?.Finish();
        subDamageBuff = default;
        data.inVisibleFrame = 0;
        data.isHideBody = false;
        player.RefreshHideBody();
    }
}
