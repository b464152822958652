namespace LastCamp.Game.Actions.Library;

/// <summary>Letting go of a weapon or item, which the argument names.</summary>
public sealed class DropItem : PlayerAction
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        totalFrame = 1;
        switch (args[0].Object<Item>())
        {
            case Weapon weapon:
                Drop(weapon);
                break;
            case { } item when GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale:
                player.GetBagPart().RemoveItem(item);
                break;
            case { } item:
                item.DropItem();
                break;
        }
        Arms.Play("UpIdle", 0, 0.1f, 1, 0.25f, 0, false, false);
        player.UpdateObjEffectRenderers();
    }

    void Drop(Weapon weapon)
    {
        int side = Weapons.hasWeaponSide(weapon);
        if (side == 0)
            return;
        if (weapon is Gun { SlotSystem: { } slots })
        {
            foreach (Item attachment in slots.RemoveAllSlot())
                attachment.DropItem();
        }
        Weapons.DropWeapon(side);
    }

    public override void Update()
    {
        base.Update();
        if (!isFinish())
            return;
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        Start(nameof(UpIdle));
    }
}
