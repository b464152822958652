/*
 * Runs ScriptedBattle for two purposes: to see that its script reaches the expected actions, and
 * that its story repeats exactly. The story of a fresh battle is the measure; a battle with used
 * pools and one in a separate process must give the same text. RunAlone starts that process from
 * this same assembly.
 */
using System.Diagnostics;

namespace LastCamp.Game.Tests.Players;

public class ScriptedBattleTests
{
    [Fact]
    public void The_script_shows_all_that_people_do()
    {
        using var battle = new ScriptedBattle(1);
        battle.Run(101);
        string[] expected =
        [
            "Stand", "Run", "Dash", "Sliding", "Jump", "DoubleJump", "Crouch", "CrouchRun", "Roll", "Walk", "ScopeAiming", "ChangeWeapon",
            "Attack_Sword_01", "Hurt", "HurtUp", "NearDeath", "BeRescued", "Rescue", "Dead",
        ];
        Assert.Empty(expected.Except(battle.Seen));
        Assert.Empty(battle.Problems);

        // The second was killed while down; the fifth was helped up in time.
        Assert.Equal([0, 2, 3, 4, 5, 6, 7, 8, 9], battle.Left);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void It_ends_alike_with_used_pools_and_without_vector_instructions(int pictures)
    {
        using var fresh = new ScriptedBattle(pictures);
        string expected = fresh.Run(101);

        using var used = new ScriptedBattle(pictures);
        used.Run(201);
        // Leave fills the pools with used objects, and the next run takes the first ids again
        // because the story must match that of the fresh battle.
        used.Leave();
        Assert.Equal(expected, used.Run(101));

        Assert.Equal(expected, RunAlone(pictures));
    }

    static string RunAlone(int pictures)
    {
        var start = new ProcessStartInfo("dotnet") { RedirectStandardOutput = true };
        start.ArgumentList.Add(typeof(ScriptedBattle).Assembly.Location);
        start.ArgumentList.Add(pictures.ToString(System.Globalization.CultureInfo.InvariantCulture));
        start.Environment["DOTNET_EnableHWIntrinsic"] = "0";
        using Process program = Process.Start(start)!;
        // Reading to the end comes before waiting: a child that fills the pipe would otherwise
        // never exit.
        string said = program.StandardOutput.ReadToEnd();
        program.WaitForExit();
        return said;
    }
}
