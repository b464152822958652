/*
 * Covers two choices made for a player: which weapon slot comes next, and which enemy the eye
 * rests on. The first test fills slots from a string, sets the slot in hand and the one before it,
 * and asks getWeaponOnSelect. The second places two enemies one after the other and calls
 * getNearFocusTarget with and without its last argument set.
 */
namespace LastCamp.Game.Tests.Players;

/// <summary>What a player's own eye and hand choose.</summary>
public class PlayerChoiceTests
{
    /// <summary>Weapons as filled slots; the slot in hand now and the one before it; what "the next weapon" means.</summary>
    [Theory]
    [InlineData("123", 1, 0, 0, 2)]
    [InlineData("13", 1, 0, 0, 3)]
    [InlineData("1", 1, 0, 0, 1)]
    [InlineData("123", 2, 0, 0, 1)]
    [InlineData("23", 2, 0, 0, 3)]
    [InlineData("123", 3, 0, 0, 1)]
    [InlineData("23", 3, 0, 0, 2)]
    [InlineData("123", 1, 3, 0, 3)]
    [InlineData("123", 1, 1, 0, 2)]
    [InlineData("123", 1, 3, 2, 2)]
    [InlineData("123", 0, 3, 0, 0)]
    public void The_next_weapon(string filled, int active, int before, int asked, int expected)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.ClearEquipWeapon();
        foreach (char slot in filled)
            player.weaponSystem.EquipWeapon(ObjManager.Instance.CreatWeaponById(slot == '3' ? 102010001 : 201101001, -1)!, slot - '0');
        player.weaponSystem.UseActivePos = active;
        player.weaponSystem.lastActivePos = before;
        // A slot asked for goes before the previous one (asked 2, before 3, gives 2), and a
        // previous slot equal to the active one does not count (1 and 1 give 2).
        Assert.Equal(expected, player.getWeaponOnSelect(asked));
    }

    [Theory]
    [InlineData(8.6f, false)]
    [InlineData(8.4f, true)]
    public void The_eye_stays_with_an_enemy_until_another_is_clearly_nearer(float distance, bool changes)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Player first = arena.Join(new V3(100, 0, 110), camp: 2);
        arena.Run(30);
        player.getNearFocusTarget(50, 60, true);
        Assert.Same(first, player.FocusTarget);
        Player second = arena.Join(new V3(101, 0, 100 + distance), camp: 2);
        arena.Run();
        player.getNearFocusTarget(50, 60, false);
        Assert.Same(changes ? second : first, player.FocusTarget);
        // With true the present target has no advantage: the second enemy, under 8.7 m away
        // against 10, is taken in both rows.
        player.getNearFocusTarget(50, 60, true);
        Assert.Same(second, player.FocusTarget);
    }
}
