namespace LastCamp.Game.Objects;

// On his own device a player is some frames ahead of the battle, and what it orders is as much older. When "he takes this rifle" comes, he may hold a
// grenade there already, though in the battle he takes that after the rifle. So whatever changes what he holds asks here what has to stay.
public partial class Player
{
    OwnLead? Lead => IsAhead ? SyncGameFrame.Instance?.Lead : null;

    /// <summary>His hands go on with what they do, whether this item comes or goes. Only work on a gun ends with the gun.</summary>
    internal bool KeepsWorking(Item? item) => Lead?.NewWork is { } work && !(item is Weapon && IsWorkOnGun(work));

    /// <summary>His hands do something that ends with the gun.</summary>
    internal bool WorksOnGun => IsWorkOnGun(charData.currentUpLayerAction);

    /// <summary>The grenade stays in his hand.</summary>
    internal bool KeepsGrenade => Lead?.NewGrenade is not null && weaponSystem.hasGrenade();

    /// <summary>There is no hand free for this weapon.</summary>
    internal bool HasHandsFull(Weapon weapon) => KeepsGrenade || (charData.currentUpLayerAction == GameEnum.ActionLabel.UseItem && KeepsWorking(weapon));

    static bool IsWorkOnGun(string work) => work is GameEnum.ActionLabel.Reloading or GameEnum.ActionLabel.Aiming or GameEnum.ActionLabel.ScopeAiming;
}
