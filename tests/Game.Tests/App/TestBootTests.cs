namespace LastCamp.Game.Tests.App;

public class TestBootTests
{
    [Theory]
    [InlineData("TrainingMap", GameEnum.BattleModeType.TrainingMode)]
    [InlineData("Quarry", GameEnum.BattleModeType.TestMode)]
    public void A_map_is_played_without_menus_also_after_a_restart(string map, GameEnum.BattleModeType mode)
    {
        using var game = new ShippedGame();
        using Peer.Scope _ = game.Enter();
        Assert.True(TestGameMain.Launch(map));
        for (int start = 0; start < 2; start++)
        {
            game.RunUntil(() => ShippedGame.IsOpen("HUD") && ObjManager.MyPlayer is not null);
            game.Run(30);
            Assert.Equal(mode, GameSettings.Instance.modeType);
            Assert.Matches(@": [1-9]\d+ KB", TestGameMain.Instance!.LuaMemory);
            TestGameMain.Instance.Restart();
            game.Run(3);
        }
        Assert.Equal("", string.Join('\n', game.Problems));
    }
}
