using static LastCamp.Game.Tests.Ui.Battles;
using static LastCamp.Game.Tests.Ui.Sitting;

namespace LastCamp.Game.Tests.Ui;

/// <summary>First Steps, done with keys and mouse as the screen says.</summary>
public sealed class FirstStepsTests : IDisposable
{
    const float Chest = 1.2f, ShotRange = 14, BladeRange = 1.4f;

    readonly Sitting game = new();
    readonly Pilot pilot;
    string task = "";

    public FirstStepsTests() => pilot = new Pilot(game.Hands);

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_newcomer_is_asked_once_and_learns_the_game_by_doing()
    {
        using Peer.Scope _ = game.Enter();
        RunScript("Backend.set('offered', false)");
        game.Press(Key.Enter, "Welcome");
        game.Press(Key.Enter, "HUD");

        Do("Look at the water tower", () => Face(-12, 9, 14));
        Do("Run to the golden mark", () => Go(-5, 6));
        Do("Jump over the hurdle", Leap);
        Do("Sprint, then slide", Slide);
        Do("Climb onto the crate", Climb);
        Do("Take the Kestrel from its rack", () =>
        {
            Go((7, -5), (10.5f, -9), (12.7f, -12.5f), (15, -18.5f), (16, -19.2f));
            game.Wait(0.6f);
            game.Press(Key.E);
            // It can be reloaded before a task asks for it.
            game.Wait(0.4f);
            Assert.NotEqual(0, Own.weaponSystem.getGun()!.gunD.CurrentBackMagzine);
        });
        Do("Hit the boards five times", () =>
        {
            Go(22.6f, -15.5f);
            Face(22.6f, 1.2f, -4);
            Hold(MouseButton.Left, 1.2f);
        });
        Do("Aim, and hit a board farther away", () =>
        {
            game.Hands.Buttons.Add(MouseButton.Right);
            game.Wait(0.5f);
            Face(25, 1.2f, 11);
            Hold(MouseButton.Left, 1.5f);
            game.Hands.Buttons.Clear();
        });
        Do("Reload", () => game.Press(Key.R));
        ShootInstead("Strike him down with your blade", dummies: 1);
        Do("Strike him down with your blade", () =>
        {
            Go((15, -18.5f), (12.7f, -12.5f), (10.5f, -9), (7, -5));
            Fight(BladeRange, () => game.Press(Key.F));
        });
        Do("Take out all three", Shoot);
        ShootInstead("Throw a grenade at the two", dummies: 2);
        Do("Throw a grenade at the two", () =>
        {
            Go(2, 10);
            game.Press(Key.V);
            game.Wait(0.7f);
            Face(2.7f, 1, 27);
            // Wounds from before don't count.
            foreach (Player dummy in Rivals)
                Battles.Shoot(dummy, by: Own, damage: 10);
            Hold(MouseButton.Left, 0.7f);
            game.Wait(0.6f);
            Assert.True(Says(task));
            game.Wait(2.4f);
        });
        Do("You are hurt: bind your wounds", () =>
        {
            game.Press(Key.D4);
            game.Wait(6);
        });
        Do("Raise your barrier", () => game.Press(Key.Q));
        Do("Use your ultimate", () => game.Press(Key.Z));
        Do("Climb the ladder", () =>
        {
            Go((-8, 7), (-15, 9), (-21, 15));
            Face(-24, 1.4f, 15);
            game.Hands.Keys.Add(Key.W);
            game.Wait(4);
            game.Hands.Keys.Clear();
        });
        Do("Run onto the springboard", () => Go(-22, 11));
        Do("Win this fight with your two mates", Shoot);
        game.WaitFor("Lobby");
        Assert.Empty(game.Problems);

        using Peer.Scope again = game.Restart();
        game.Press(Key.Enter, "Lobby");
        Assert.False(IsOpen("Welcome"));
    }

    [Fact]
    public void The_kill_list_still_names_whom_the_next_task_has_sent_away()
    {
        const int FirstSteps = 20002, Moss = 101030000;
        using Peer.Scope _ = game.Enter();
        game.GoInto(FirstSteps);
        var rules = (BattleLogic_Teach)BattleManager.Instance!.BattleScene!.logic!;
        for (int task = 0; task < 2; task++)
        {
            rules.SendOthersAway();
            rules.AddDummy(Moss, new V3(8, 0, 1), 180);
            TakeOut(Rivals.Single(), by: Own);
            game.Wait(0.2f);
        }
        string[] fallen = [.. Widgets.OfType<Text>().Where(t => t.Node.Name == "victim").Select(t => t.Value)];
        Assert.Equal(2, fallen.Length);
        Assert.DoesNotContain("", fallen);
    }

    /// <summary>Waits until the screen asks for it, and does it until the screen asks for something else.</summary>
    void Do(string asked, Action deed)
    {
        task = asked;
        game.WaitUntil(() => Says(asked));
        for (int i = 0; i < 5 && Says(asked); i++)
        {
            deed();
            game.Wait(0.3f);
        }
        Assert.False(Says(asked), asked);
    }

    /// <summary>Whoever still has the gun in hand may shoot those on whom he is to try something else. That teaches nothing, so they come back.</summary>
    void ShootInstead(string asked, int dummies)
    {
        game.WaitUntil(() => Says(asked) && Rivals.Length == dummies);
        foreach (Player dummy in Rivals)
            TakeOut(dummy, by: Own);
        Assert.Empty(Rivals);
        game.WaitUntil(() => Rivals.Length == dummies);
    }

    /// <summary>A jump on the spot teaches nobody the way over it.</summary>
    void Leap()
    {
        game.Press(Key.Space);
        game.Wait(1.5f);
        Assert.True(Says(task));
        Go(-8.2f, 3.3f);
        Face(-14, 1.5f, 4.8f);
        game.Hands.Keys.Add(Key.W);
        game.Wait(0.2f);
        game.Press(Key.Space);
        game.Wait(0.8f);
        game.Hands.Keys.Clear();
    }

    void Slide()
    {
        Go(-6, 6);
        Face(0.5f, 1.5f, 6);
        game.Hands.Keys.Add(Key.W);
        game.Wait(0.2f);
        game.Press(Key.LeftShift);
        game.Press(Key.LeftCtrl);
        game.Hands.Keys.Clear();
    }

    void Climb()
    {
        Go((6, -2), (9, -6));
        Face(11.6f, 1.5f, -7);
        game.Hands.Keys.Add(Key.W);
        game.Press(Key.Space);
        game.Press(Key.Space);
        game.Hands.Keys.Clear();
        game.Wait(1);
    }

    void Shoot()
    {
        game.Press(Key.D1);
        Fight(ShotRange, () => Hold(MouseButton.Left, 0.5f));
    }

    /// <summary>Goes up to one rival after the other, and strikes until nobody stands. Those of the next task are let be.</summary>
    void Fight(float reach, Action strike)
    {
        for (int i = 0; i < 200 && Rivals.MinBy(r => SimMath.Distance(r.nodeTrans.Position, Own.nodeTrans.Position)) is { } rival; i++)
        {
            V3 at = rival.nodeTrans.Position;
            for (int frame = 0; frame < 30 && !pilot.Walk(at, reach); frame++)
                game.Wait(1 / 15f);
            game.Hands.Keys.Clear();
            for (int frame = 0; frame < 8 && !pilot.Face(rival.nodeTrans.Position + new V3(0, Chest, 0)); frame++)
                game.Wait(1 / 15f);
            if (!Says(task))
                return;
            strike();
        }
    }

    void Go(params (float X, float Z)[] way)
    {
        foreach ((float x, float z) in way)
            Go(x, z);
    }

    void Go(float x, float z) => game.WaitUntil(() => pilot.Walk(new V3(x, 0, z), 1));
    void Face(float x, float y, float z) => game.WaitUntil(() => pilot.Face(new V3(x, y, z)));

    void Hold(MouseButton button, float seconds)
    {
        game.Hands.Buttons.Add(button);
        game.Wait(seconds);
        game.Hands.Buttons.Remove(button);
    }
}
