namespace LastCamp.Game.Tests.Combat;

public class MeleeWeaponTests
{
    /// <summary>The table wins over the record, and the record over what code assumes.</summary>
    [Theory]
    [InlineData(102010001, "Melee/Sword/Sword", "Sword", 45, "Swing", "Melee/Sword/Sword")]
    [InlineData(5, "Melee/Sword/Sword", "Sword", 33, "Swing", "Melee/Sword/Sword")]
    [InlineData(102990001, "Melee/Riot/Riot", "Riot", 40, "Swing", "Melee//Riot")]
    [InlineData(102010001, "Melee/Sword/Unknown", "", 45, "Attack_Sword_01", "Melee/Sword/Unknown")]
    public void A_weapon_knows_its_values(int id, string model, string record, int damage, string attack, string path)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        if (record.Length > 0)
        {
            DataManager.Instance!.WeaponMeleeDic[record] = new WeaponMelee_Serializable
            {
                Name = record,
                Damage = 33,
                NormalAttackActionLabel = "Swing",
                Weapon_MeleeType = Enum.Parse<GameEnum.Weapon_MeleeType>(record),
            };
        }
        Weapon_MeleeData data = Make(id, model).getMeleeData();
        Assert.Equal((damage, attack, path, 1), (data.Damage, data.NormalAttackActionLabel, data.getPath(), data.getItemCount()));
        Assert.Equal(record.Length > 0 ? 0 : 1, arena.Problems.Count);
    }

    [Fact]
    public void The_second_blade_follows_the_first()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(default);
        BonePos mounts = player.bonePos = player.nodeTrans.Add<BonePos>();
        mounts.W_Hand_R = new Node("right", player.nodeTrans);
        mounts.W_Hand_L = new Node("left", player.nodeTrans);
        mounts.W_Waist_Melee_1 = new Node("belt 1", player.nodeTrans);
        mounts.W_Waist_Melee_2 = new Node("belt 2", player.nodeTrans);
        DataManager.Instance!.WeaponMeleeDic["TwinKnife"] = new WeaponMelee_Serializable();
        Melee knives = Make(102020001, "Melee/DualKnife/TwinKnife");

        for (int life = 0; life < 2; life++)
        {
            knives.EquipWeaponRightHand(player);
            Assert.Equal("right", knives.nodeTrans.Parent!.Name);
            Assert.Equal((1, 0, true), (mounts.W_Hand_L.Children.Count, mounts.W_Waist_Melee_2.Children.Count, knives.itemData.ItemOnHand));
            knives.EquipWeaponBackChest(player);
            Assert.Equal("belt 1", knives.nodeTrans.Parent!.Name);
            Assert.Equal((0, 1, false), (mounts.W_Hand_L.Children.Count, mounts.W_Waist_Melee_2.Children.Count, knives.itemData.ItemOnHand));
            player.weaponSystem.weaponMain_3 = knives;
            player.weaponSystem.HideAllWeapon();
            Assert.False(mounts.W_Waist_Melee_2.Children[0].Active);
            player.weaponSystem.ShowAllWeapon();
            Assert.True(mounts.W_Waist_Melee_2.Children[0].Active);
            player.weaponSystem.weaponMain_3 = null;
            knives.DropItem();
            arena.Run();
            Assert.Empty(mounts.W_Waist_Melee_2.Children);
        }
        Assert.Empty(arena.Problems);
    }

    internal static Melee Make(int id, string model)
    {
        Melee melee = BattlePool.get<Melee>(model);
        melee.ItemId = id;
        melee.itemType = GameEnum.ItemType.Melee;
        melee.itemData = new Node("Data").Add<ItemData>();
        melee.itemData.itemType = melee.itemType;
        melee.itemData.init(melee);
        melee.initData();
        return melee;
    }
}
