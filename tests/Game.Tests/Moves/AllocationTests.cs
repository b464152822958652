namespace LastCamp.Game.Tests.Moves;

public class AllocationTests
{
    /// <summary>Whoever runs, leaps, rolls, aims, crouches and gets hurt over and over makes no garbage in whole frames of the program.</summary>
    [Fact]
    public void Moving_about_allocates_nothing()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(500, 0, 500));
        int leaps = 0;
        Round(6);
        Assert.Equal(0, Garbage.Of(() => Round(10)));
        Assert.True(leaps > 16);

        void Round(int rounds)
        {
            for (int i = 0; i < rounds * 120; i++)
            {
                switch (i % 120)
                {
                    case 0: player.Push(new V3(i % 240 == 0 ? 1 : -1, 0, 0)); break;
                    case 10 or 14: player.GetCmdPart().On_Jump(1); break;
                    case 35: player.Start("Dash"); break;
                    case 45: player.Start("Roll"); break;
                    case 65: player.LetGo(); break;
                    case 70 or 80: player.Key(GameEnum.KeyInput.Squat); break;
                    case 90: player.Start("Hurt"); break;
                }
                arena.Run();
                leaps += player.Base() == "DoubleJump" ? 1 : 0;
            }
        }
    }
}
