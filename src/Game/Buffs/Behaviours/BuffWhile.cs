/*
 * Adds a bonus while a condition on movement, weapons or position holds, and takes it back when it
 * stops holding. onUpdate asks Holds each time and compares the answer with applied; only a change
 * leads to Apply or TakeBack. Kind selects both the condition and the amounts, so Holds and Apply
 * must agree on their cases, including the default.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The behaviours that help a player only while a condition holds, and show the HUD that they do.</summary>
sealed class BuffWhile : BuffBehaviour
{
    bool applied;

    public override void onExecute()
    {
        // Starting from false lets the check below add the bonus at once, and on renewal with the
        // current Count.
        applied = false;
        onUpdate();
    }

    public override void onUpdate()
    {
        if (Player is not { } player)
            return;
        bool holds = Holds(player);
        // Without this comparison the bonus would be added again on every update.
        if (holds != applied)
        {
            applied = holds;
            if (holds)
                Apply();
            else
                TakeBack();
        }
        Show(holds);
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        base.onClearBuff(reSetLiftTimeClear);
        applied = false;
        if (Kind == GameEnum.BuffPropType.BuffAreaDash)
            Show(false);
    }

    bool Holds(Player player)
    {
        string label = Data.currentBaseAction;
        switch (Kind)
        {
            case GameEnum.BuffPropType.BuffMoveShoot:
                return label is GameEnum.ActionLabel.Walk or GameEnum.ActionLabel.CrouchWalk;
            case GameEnum.BuffPropType.BuffAgility:
                return HoldsGunOf(player, Value1) && IsAgile(label);
            case GameEnum.BuffPropType.BuffAreaDash:
                return label == GameEnum.ActionLabel.Dash && IsOutsideZone(player);
            default:
                // Needs guns of the same type at positions 1 and 2. Value1, if given, limits which
                // types count.
                WeaponSystem weapons = player.weaponSystem;
                return weapons.getWeaponByPos(1) is Gun first && weapons.getWeaponByPos(2) is Gun second && first.getGunType() == second.getGunType()
                    && (!HasValue1 || Value1.Contains((int)first.getGunType()));
        }
    }

    void Apply()
    {
        switch (Kind)
        {
            case GameEnum.BuffPropType.BuffMoveShoot:
                Add(Stat.MovePoint, Scaled(Value1));
                Add(Stat.MoveAccuracy, Scaled(Value2));
                break;
            case GameEnum.BuffPropType.BuffAgility:
                // Value2 holds the amount, three flags for IsAgile, then the step. {500, 1, 0, 1,
                // 100} with a Count of 2 adds 700 while walking or dashing, but not while running.
                Add(Stat.MovePoint, Value2[0] + Count * At(Value2, 4));
                break;
            case GameEnum.BuffPropType.BuffAreaDash:
                Add(Stat.MovePoint, Value1[0]);
                break;
            default:
                Add(Stat.Damage, Scaled(Value2), (int)GameEnum.DamageSumType.Add_Rate_Gun);
                break;
        }
    }

    bool IsAgile(string label) => label switch
    {
        GameEnum.ActionLabel.Jump or GameEnum.ActionLabel.DoubleJump => true,
        GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.Crouch => Value2[1] == 1 || Value2[2] == 1,
        GameEnum.ActionLabel.Walk or GameEnum.ActionLabel.CrouchWalk => Value2[1] == 1,
        GameEnum.ActionLabel.Run or GameEnum.ActionLabel.CrouchRun => Value2[2] == 1,
        GameEnum.ActionLabel.Dash => Value2[3] == 1,
        _ => false,
    };
}
