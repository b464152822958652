/*
 * Spawns a linked shield object and adds a buff when a hit leaves the player at or below a share
 * of its health. onPassiveSkillExecute opens the ears for hurt events, OnHurt does the work, and
 * onRelease closes the ears. The cooldown in liftTime, which SkillTime counts down, spaces the
 * shields.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Puts a small shield before the player when it is badly hurt.</summary>
sealed class PassiveMiniShield : PassiveSkill, IBattleListener
{
    const int ShieldBuff = 108001010;

    readonly BattleEars ears;
    readonly float hpPre;

    public PassiveMiniShield(Character character, int passiveSkillId) : base(character, passiveSkillId)
    {
        ears = new BattleEars(this);
        // value1[0] is in percent: 30 gives 0.3, so 30 of 100 hit points still triggers and 31
        // doesn't.
        hpPre = value1[0] / 100f;
    }

    public override void onPassiveSkillExecute()
    {
        liftTime = 0;
        if (obj is { } player)
            ears.Open(player, BattleEars.To.Hurt);
    }

    public void OnHurt(int attackerPvpId)
    {
        if (obj is not { charData: { } data } player || liftTime > 0 || data.HPCur <= 0 || hpPre < data.HPCur / (float)data.HpMax)
            return;
        Activate();
        isCDing = true;
        liftTime = maxTime;
        if (ObjManager.Instance.CreateSpecialObjById(value2[0], null, 0, true, false) is { } shield)
        {
            shield.setOwner(player);
            shield.nodeTrans.Forward = player.nodeTrans.Forward;
            Linker_SpObjParentPlayer linker = BattlePool.get<Linker_SpObjParentPlayer>(nameof(Linker_SpObjParentPlayer));
            player.GetLinkJudgePart().addLinker(linker.initData(player, shield, true));
            shield.nodeTrans.LocalPosition = default;
        }
        // The buff is added even when no shield object could be made.
        player.GetBuffPart().addBuff(ShieldBuff, data.PvpId, 0);
    }

    public override void onRelease() => ears.Close();
}
