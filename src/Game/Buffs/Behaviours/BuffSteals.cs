/*
 * Turns part of the damage the holder deals into healing or armour repair. onExecute works out the
 * rate and listens for attacks; OnAttack then converts a share of the hit, books what was restored
 * for the battle statistics and calls ShowEffect.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The behaviours that give the holder a share of the damage it deals, as hit points or as armour.</summary>
sealed class BuffSteals : BuffBehaviour, IBattleListener
{
    const int BodyEffect = 2646, ScreenEffect = 2604, FramesBetweenEffects = 10;

    int rate;
    int lastShowEffectFrame;

    public override void onExecute()
    {
        rate = Scaled(Value1);
        lastShowEffectFrame = 0;
        Listen(BattleEars.To.Attack);
    }

    public void OnAttack(int victimPvpId, SynHurtInfo hurt)
    {
        if (Player is not { } player || !HoldsListed(player, Value2))
            return;
        CharData d = Data;
        // The rate counts in ten-thousandths and the gain is rounded up: a rate of 500 on 30
        // damage gives 1.5, so 2.
        int gain = (int)MathF.Ceiling(rate / 10000f * hurt.damage);
        if (Kind == GameEnum.BuffPropType.BuffHitSuckingBlood)
        {
            BattleData.Instance.AddCureCount(Me, d.Heal(gain));
        }
        else if (d.ShieldMax > 0)
        {
            BattleData.Instance.AddArmorCureCount(Me, d.Mend(gain));
        }
        else
        {
            return;
        }
        ShowEffect(player);
    }

    void ShowEffect(Player player)
    {
        // Only the effect is held back, to one in 10 frames; the gain is paid regardless.
        if (GameSettings.IsServerPort || Now - lastShowEffectFrame < FramesBetweenEffects)
            return;
        lastShowEffectFrame = Now;
        if (Kind == GameEnum.BuffPropType.BuffHitSuckingShield)
        {
            player.AddOnceShieldRecoveryEffect();
            return;
        }
        BodyEffects.Hang(player, BodyEffect, HumanBone.UpperChest);
        BodyEffects.ShowOnScreen(player, ScreenEffect);
    }
}
