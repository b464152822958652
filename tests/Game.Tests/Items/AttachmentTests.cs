using static LastCamp.Game.Tests.Items.Finds;

namespace LastCamp.Game.Tests.Items;

public class AttachmentTests
{
    const int Scope2x = 205030003, Scope8x = 205030014, Silencer = 205010003, Compensator = 205010001;
    const int Kestrel = 201101000, Badger = 201102000;

    [Fact]
    public void Found_attachments_go_to_the_gun_that_lacks_them_then_take_the_place_of_worse_ones()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Gun first = Arm(player, Kestrel), second = Arm(player, Badger);
        Item one = player.Take(Compensator), two = player.Take(Compensator);
        Assert.Equal((one, two), (Fitted(first, GameEnum.ItemType.Muzzle), Fitted(second, GameEnum.ItemType.Muzzle)));
        Item better = player.Take(Silencer);
        Assert.Equal((better, false), (Fitted(first, GameEnum.ItemType.Muzzle), one.hasOwner()));
        Item third = player.Take(Compensator);
        Assert.Equal(third, player.GetBagPart().itemBag[0]);
    }

    /// <summary>What is not fitted to begin with comes back when the other goes.</summary>
    [Fact]
    public void A_scope_moves_between_bag_and_guns_and_leaves_the_default_behind()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        BagPart bag = player.GetBagPart();
        Gun first = Arm(player, Kestrel), second = Arm(player, Badger);
        Item scope = player.Take(Scope2x), tooLong = player.Take(Scope8x);
        int id = scope.getItemPvpId();
        Assert.Same(scope, Fitted(first, GameEnum.ItemType.Scope));

        Do(GameEnum.BagOperationType.RemoveScope, id, 3);
        Assert.True(bag.itemBag.Contains(scope) && IsDefault(first));
        Do(GameEnum.BagOperationType.EquipScope, id, 2);
        Assert.Same(scope, Fitted(second, GameEnum.ItemType.Scope));
        Do(GameEnum.BagOperationType.ExchangeScope, id, 0);
        Assert.Same(scope, Fitted(first, GameEnum.ItemType.Scope));
        Assert.True(IsDefault(second));
        Do(GameEnum.BagOperationType.EquipScope, tooLong.getItemPvpId(), 1);
        Assert.Same(scope, Fitted(first, GameEnum.ItemType.Scope));
        Assert.Equal([tooLong], bag.itemBag.OfType<Item>());

        void Do(int operation, int value1, int value2)
        {
            player.GetCmdPart().On_BagOperation(operation, value1, value2, 0);
            arena.Run();
        }

        static bool IsDefault(Gun gun) => gun.SlotSystem!.IsDefaultSlot(Fitted(gun, GameEnum.ItemType.Scope));
    }

    static Slot? Fitted(Gun gun, GameEnum.ItemType type) => gun.SlotSystem!.GetSlotByType(type);

    static Gun Arm(Player player, int id)
    {
        var gun = (Gun)Make(id);
        player.EquipItem(gun, false);
        return gun;
    }
}
