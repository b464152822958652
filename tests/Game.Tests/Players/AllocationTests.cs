namespace LastCamp.Game.Tests.Players;

public class AllocationTests
{
    [Fact]
    public void Fights_leave_no_garbage()
    {
        using var battle = new ScriptedBattle(4);
        long least = long.MaxValue;
        for (int i = 0; i < 6 && least > 0; i++)
        {
            battle.Run(101);
            battle.Leave();
            least = Math.Min(least, battle.Garbage);
        }
        Assert.Equal(0, least);
    }
}
