/*
 * Plays a fighter through 4000 random steps of window input and checks that he ends up doing what
 * the held buttons ask. The dice flip three held flags, and Hold turns these and at most one
 * tapped key into an InputFrame. After about one step in twelve the input is kept still for Rest
 * pictures, and the fighter is watched. The dice are seeded with the fighter's number, so a
 * failing step comes again on the next run.
 */
using LastCamp.Game.Tests.Combat;
using LastCamp.Game.Tests.Moves;

namespace LastCamp.Game.Tests.Players;

/// <summary>Somebody presses all keys of a fight in any order. Whenever he keeps them still for a while, the fighter does what they say.</summary>
public class RestlessKeysTests
{
    const int Settled = 50, Rest = 90; // pictures, 30 a second

    /// <summary>
    /// R and D1 stand here twice and so are drawn twice as often as the others.
    /// </summary>
    static readonly Key[] Tried = [Key.Space, Key.R, Key.Q, Key.Z, Key.LeftCtrl, Key.F, Key.D1, Key.D3, Key.Tab, Key.LeftShift, Key.R, Key.D1];

    [Theory]
    [InlineData(101010000)]
    [InlineData(101020000)]
    [InlineData(101030000)]
    public void Held_buttons_count_and_nothing_stays_stuck(int fighter)
    {
        using var arena = new Arena(pictures: 2, windowed: true);
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player player = arena.Registry.CreatPlayerByCharId(fighter, null, GameEnum.CtrlType.keyBordCtrl, -1, true)!;
        player.BeBronOnGrond();
        player.EquipSpecialWeapon(900);
        Gun gun = player.Arm();
        gun.gunD.CurrentBackMagzine = int.MaxValue / 2;
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        var dice = new Random(fighter);
        bool fires = false, aims = false, walks = false;
        for (int step = 0; step < 4000; step++)
        {
            // Flipping instead of drawing afresh keeps a button held over several steps, three on
            // average for the trigger and six for sight and walking.
            fires ^= dice.Next(3) == 0;
            aims ^= dice.Next(6) == 0;
            walks ^= dice.Next(6) == 0;
            Key key = dice.Next(2) == 0 ? Tried[dice.Next(Tried.Length)] : Key.None;
            Hold(key);
            arena.RunPictures(2);
            Hold(Key.None);
            // Holds him at one place on the ground but leaves his height alone, so that jumps run
            // their course.
            player.trans.Position = new V3(500, player.trans.Position.Y, 500);
            if (dice.Next(12) > 0)
            {
                arena.RunPictures(dice.Next(12));
                continue;
            }
            int busyAt = 0, shotAt = 0, shots = gun.RoundsFired;
            for (int picture = 0; picture < Rest; picture++)
            {
                arena.RunPictures(1);
                // Being busy also moves shotAt on, since the wait for a shot counts only from when
                // the gun is ready in hand.
                if (player.weaponSystem.UseActivePos != 1 || player.Up() is not ("UpIdle" or "Aiming" or "ScopeAiming"))
                    busyAt = shotAt = picture;
                if (gun.RoundsFired != shots)
                    (shotAt, shots) = (picture, gun.RoundsFired);
                if (picture < Settled)
                    continue;
                string state = $"step {step}: {player.Base()} and {player.Up()} with {(fires ? "trigger " : "")}{(aims ? "sight" : "")}";
                // If he was last busy at picture 10 and no shot follows, this fails at picture 60.
                Assert.True(!fires || picture - shotAt < Settled, $"No shot at {state}");
                Assert.True(!aims || player.Up() == "ScopeAiming" || picture - busyAt < Settled, $"No sight at {state}");
                Assert.True(fires || aims || player.Up() is "UpIdle" or "Reloading", $"Busy at {state}");
            }
        }

        void Hold(Key key)
        {
            var input = new InputFrame();
            if (key != Key.None)
                input.Keys.Add(key);
            if (walks)
                input.Keys.Add(Key.W);
            if (fires)
                input.Buttons.Add(MouseButton.Left);
            if (aims)
                input.Buttons.Add(MouseButton.Right);
            Input.Feed(input);
        }
    }
}
