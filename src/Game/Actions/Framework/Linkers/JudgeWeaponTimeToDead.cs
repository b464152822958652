namespace LastCamp.Game.Actions.Framework;

/// <summary>A dropped item vanishes after so many seconds, unless somebody picks it up.</summary>
public sealed class JudgeWeaponTimeToDead : Judge
{
    Item? item;
    float left;

    public JudgeWeaponTimeToDead initData(Item item, float seconds)
    {
        this.item = item;
        left = seconds;
        return this;
    }

    public override bool judge()
    {
        if (item is not { isDead: false })
        {
            discard = true;
            return false;
        }
        // Whoever has just reached for it gets it in the next frame.
        if (!item.itemData.ItemOnHand)
            return (left -= Step) > 0 || item.hasOwner();
        discard = true;
        return true;
    }

    protected override void Forget() => item = null;
}
