/*
 * Adds amounts from the buff's row to the holder's values, with Kind choosing the entry. onExecute
 * does the adding and runs again on each renewal, after onClearBuff, so amounts that use Count are
 * worked out afresh. onUpdate adds nothing and only tells the HUD whether the bonus counts at the
 * moment. onClearBuff runs the base clean-up and then, for the kinds that raise maximum hit
 * points, trims the current ones.
 */
namespace LastCamp.Game.Buffs;

/// <summary>
/// The behaviours that only raise or lower values while their buff lasts: one entry for each says what it adds. Some of them also show the
/// HUD when it counts.
/// </summary>
sealed class BuffSums : BuffBehaviour
{
    public override void onExecute()
    {
        switch (Kind)
        {
            case GameEnum.BuffPropType.BuffBombMaster:
                // The growth steps are optional as a pair: with fewer than two entries in Value2
                // both are 0. Value1 needs two entries, radius first and grenade damage second.
                bool grows = Value2.Length > 1;
                Add(Stat.BombRadius, Grown(Value1[0], grows ? Value2[0] : 0));
                AddDamage(GameEnum.DamageSumType.Add_Rate_Grenade, Grown(Value1[1], grows ? Value2[1] : 0));
                break;
            case GameEnum.BuffPropType.BuffAimShooter:
                AddForGuns(Stat.AimAccuracy, Scaled(Value1), Value2);
                break;
            case GameEnum.BuffPropType.BuffItemCapacity:
                // The lists are paired by index, Value1 giving the key and Value2 the amount, so
                // Value2 must be at least as long. Value1 {3, 5} with Value2 {10, 20} adds 10
                // under 3 and 20 under 5.
                for (int i = 0; i < Value1.Length; i++)
                    Add(Stat.ItemCapacity, Value2[i], Value1[i]);
                break;
            // For a holder that is not a player the guard fails and nothing is added.
            case GameEnum.BuffPropType.BuffMeleeMaster when Player is not null:
                Add(Stat.MeleeDamage, Value1[0]);
                break;
            case GameEnum.BuffPropType.BuffReloadMaster when Player is not null:
                AddForGuns(Stat.ReloadSpeed, Scaled(Value1), Value2);
                break;
            case GameEnum.BuffPropType.BuffJugglingShoot:
                Add(Stat.HangTime, Value1[0]);
                Add(Stat.HangAccuracy, Value2[0]);
                break;
            case GameEnum.BuffPropType.BuffStrengthMaster:
                Add(Stat.StaminaRecovery, Value1[0]);
                break;
            case GameEnum.BuffPropType.BuffAimMaster:
                AddForGuns(Stat.AimSpeed, Scaled(Value1), Value2);
                break;
            case GameEnum.BuffPropType.BuffChangeHpMaxProp:
                Add(Stat.HpMax, Value1[0]);
                break;
            case GameEnum.BuffPropType.BuffReduceDamage:
                // The index is also the damage kind the amount is stored under. Value2 switches a
                // kind on, Value1 holds the five base amounts and, if it has ten entries, five
                // steps after them. With -300 at index 2, -100 at index 7 and a Count of 2, kind 2
                // gets -500.
                for (int kind = 0; kind < 5; kind++)
                {
                    if (Value2[kind] == 1)
                        Add(Stat.Damage, Value1[kind] + (Value1.Length >= 10 ? Count * Value1[kind + 5] : 0), kind);
                }
                break;
            case GameEnum.BuffPropType.BuffHealEnhance:
                Add(Stat.Healing, Grown(Value1[0], At(Value2, 0)));
                break;
            case GameEnum.BuffPropType.BuffArmorMaster:
                Add(Stat.ArmorReduction, Grown(Value1[0], At(Value2, 0)));
                break;
            case GameEnum.BuffPropType.BuffActionCostTime:
                // The roles are swapped here: Value1 holds the key, Value2 the amount and its
                // step.
                Add(Stat.ActionTime, Grown(Value2[0], At(Value2, 1)), Value1[0]);
                break;
            case GameEnum.BuffPropType.BuffAccuracy:
                for (int i = 0; i < 4; i++)
                {
                    // Needs four consecutive members of Stat, starting at HipAccuracy, in the
                    // order of the values. A base of 0 skips its entry even if the step at i + 4
                    // is not 0.
                    if (Value1[i] != 0)
                        AddForGuns(Stat.HipAccuracy + i, Value1[i] + Count * At(Value1, i + 4), Value2);
                }
                break;
            case GameEnum.BuffPropType.DeBuffBleedFaster:
                Add(Stat.Bleeding, Value1[0]);
                break;
            case GameEnum.BuffPropType.BuffFireRange:
                AddForGuns(Stat.FireRange, Scaled(Value1), Value2);
                break;
            case GameEnum.BuffPropType.BuffRecoil:
                // The first count adds no step. With four values and a Count of 3, yaw gets
                // Value1[0] plus twice Value1[2]; with fewer values the steps are ignored.
                int steps = Value1.Length >= 4 ? Count - 1 : 0;
                AddForGuns(Stat.RecoilYaw, Value1[0] + steps * At(Value1, 2), Value2);
                AddForGuns(Stat.RecoilPitch, Value1[1] + steps * At(Value1, 3), Value2);
                break;
            case GameEnum.BuffPropType.BuffMarkDamageProp:
                Add(Stat.MarkDamage, Value1[0]);
                break;
            case GameEnum.BuffPropType.BuffFireMaster:
                AddForGuns(Stat.FireRate, Value1[0], Value2);
                break;
            case GameEnum.BuffPropType.BuffIgnoreArmorPre:
                Add(Stat.IgnoreArmor, Value1[0]);
                break;
            case GameEnum.BuffPropType.BuffMoreBullet:
                Add(Stat.Magazine, Scaled(Value1));
                // Comes after the Add, because EnlargeMagazine reads the holder's summed rate and
                // not the amount added here.
                EnlargeMagazine();
                break;
            case GameEnum.BuffPropType.BuffRevengeDamageProp:
                Add(Stat.RevengeDamage, Scaled(Value1));
                break;
            case GameEnum.BuffPropType.BuffPickUpRavlenStone:
                Add(Stat.RavlenStoneDamage, Value1[0] + Count * At(Value2, 0));
                break;
            case GameEnum.BuffPropType.BuffMoreCoin:
                Add(Stat.MoreCoins, Value1[0] + Count * At(Value2, 0));
                break;
            case GameEnum.BuffPropType.BuffCoinToATK:
                Add(Stat.CoinDamage, Value1[0] + Count * At(Value2, 0));
                break;
            case GameEnum.BuffPropType.BuffRebornAtk:
                AddForDeaths();
                break;
            case GameEnum.BuffPropType.BuffAddAtk:
                AddDamage(GameEnum.DamageSumType.Add_Rate_Gun, Scaled(Value1));
                break;
        }
    }

    public override void onUpdate()
    {
        // The HUD belongs to the character the camera follows, so others are skipped.
        if (Player is not { } player || !player.isCamTarget())
            return;
        switch (Kind)
        {
            case GameEnum.BuffPropType.BuffAimShooter:
                Show(Data is { isScopeAiming: true, aimState: not GameEnum.AimState.Null });
                break;
            case GameEnum.BuffPropType.BuffMeleeMaster:
                Show(player.weaponSystem.hasActiveMelee());
                break;
            case GameEnum.BuffPropType.BuffReloadMaster:
                Show(HoldsGunOf(player, Value2));
                break;
            case GameEnum.BuffPropType.BuffJugglingShoot:
                Show(player.GetMovePart().IsJumping() && Data.aimState != GameEnum.AimState.Null);
                break;
            // Only a reduction that covers the poison circle depends on where the holder stands;
            // for other damage kinds the HUD is left alone.
            case GameEnum.BuffPropType.BuffReduceDamage when Value2[(int)GameEnum.DamageSumType.Sub_Rate_PoisonCircle] == 1:
                Show(IsOutsideZone(player));
                break;
        }
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        base.onClearBuff(reSetLiftTimeClear);
        // A buff that is only renewed gives the hit points back at once.
        if (Kind == GameEnum.BuffPropType.BuffRebornAtk || (Kind == GameEnum.BuffPropType.BuffChangeHpMaxProp && !reSetLiftTimeClear))
            Holder?.charData?.TrimHp();
    }

    void AddDamage(GameEnum.DamageSumType kind, int amount) => Add(Stat.Damage, amount, (int)kind);

    /// <summary>The gun in hand takes more rounds now, others when they are taken in hand.</summary>
    void EnlargeMagazine()
    {
        // The rate is the whole factor, not an extra on top: 12500 on a magazine of 30 gives 37.5,
        // so 38 rounds.
        if (Player?.weaponSystem.getActiveGun()?.gunD is { } gun)
            gun.Player_FullMagzine = (int)MathF.Ceiling(Data.Add_Rate_FullMagzine / 10000f * gun.FullMagzine);
    }

    void AddForDeaths()
    {
        // No entry for the player, or no deaths yet, means no bonus. Deaths are read only here, so
        // a later one counts from the next execution.
        if (Player is null || BattleData.Instance.GetPlayerByPvpId(Me) is not { DiedTimes: > 0 and var deaths })
            return;
        // With Value2 {100, 20}, a Count of 2 and 3 deaths this is (100 + 40) * 3 = 420.
        int hp = (Value2[0] + Count * At(Value2, 1)) * deaths;
        AddDamage(GameEnum.DamageSumType.Add_Rate_Gun, Scaled(Value1) * deaths);
        // The maximum is raised before the healing, so that the new hit points have room.
        Add(Stat.HpMax, hp);
        Data.Heal(hp);
    }
}
