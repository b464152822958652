/*
 * Plays the shipped sword swings in an arena and checks their order, their direction and how far
 * they carry the player. JoinWithSword prepares a player with the sword in hand, onFireBtn presses
 * the button, and arena.Run moves the battle on. The camera angle, not the joystick or the last
 * heading, must decide where a swing goes.
 */
using LastCamp.Game.Tests.Combat;
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Actions;

public class SwordComboTests
{
    /// <summary>The shipped swings follow each other while the button is held or hammered, and end in "Stand" when it is let go.</summary>
    [Theory]
    [InlineData(true, false, "Attack_Sword_01 Attack_Sword_02 Attack_Sword_03 Attack_Sword_04")]
    [InlineData(true, true, "Attack_Sword_01 Attack_Sword_02 Attack_Sword_03 Attack_Sword_04")]
    [InlineData(false, false, "Attack_Sword_01 Stand")]
    public void Swings_follow_each_other(bool held, bool hammered, string expected)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSword(arena);

        // A button that isn't held counts as a single press.
        player.onFireBtn(true, false, once: !held);
        List<string> seen = [];
        for (int frame = 0; frame < 60; frame++)
        {
            // Notes a name only when it changes, so a swing that lasts many frames is listed once.
            if (seen.Count == 0 || seen[^1] != player.charData.currentBaseAction)
                seen.Add(player.charData.currentBaseAction);
            if (hammered)
                player.onFireBtn(true, false, false);
            arena.Run();
        }
        // Only as many names as expected are compared; what follows within the 60 frames doesn't
        // matter.
        Assert.Equal(expected, string.Join(' ', seen.Take(expected.Split(' ').Length)));
    }

    /// <summary>Whether he stands or runs sideways.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_swing_goes_where_the_player_looks(float run)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSword(arena);
        // With the camera at 90 degrees he looks along +x, so a run along +z goes sideways.
        player.charData.dirPos = new V3(0, 0, run);
        player.charData.cameraAngleH = 90;
        player.onFireBtn(true, false, once: true);
        for (int frame = 0; frame < 5; frame++)
        {
            arena.Run();
            // Checked after each frame, because running must not turn him away even for one of
            // them.
            Assert.Equal(90, player.nodeTrans.Euler.Y, 0.01f);
        }
    }

    [Fact]
    public void A_swing_lunges_where_the_player_looks_and_not_where_he_last_went()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSword(arena);
        // He faces +z while the camera looks along -z, so a lunge by his old heading would raise Z
        // and fail the range below.
        player.GetMovePart().SetRotation(0, true);
        player.charData.cameraAngleH = 180;
        V3 from = player.nodeTrans.Position;
        player.onFireBtn(true, false, once: true);
        arena.Run(6);
        Assert.InRange(player.nodeTrans.Position.Z - from.Z, -2, -0.1f);
    }

    /// <summary>Three swings bring a rival down, and the last must not begin behind his back.</summary>
    [Fact]
    public void Whoever_strikes_from_where_he_stands_stays_before_his_rival()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSword(arena);
        V3 from = player.nodeTrans.Position;
        player.onFireBtn(true, false, once: false);
        while (player.charData.currentBaseAction != "Attack_Sword_04")
            arena.Run();
        // Measured as the fourth swing begins, so it is the sum of three lunges: at least 0.1
        // shows that he moved, at most 0.8 keeps him before his rival.
        Assert.InRange(SimMath.Distance(player.nodeTrans.Position, from), 0.1f, 0.8f);
    }

    static Player JoinWithSword(Arena arena)
    {
        Tables.LearnShippedActions();
        Player player = arena.Join(new V3(500, 0, 500));
        player.weaponSystem.weaponMain_3 = MeleeWeaponTests.Make(102010001, "Melee/Sword/Sword");
        player.weaponSystem.UseActivePos = 3;
        // Lets the weapon and the player settle, so that the tests measure from a steady state.
        arena.Run(3);
        return player;
    }
}
