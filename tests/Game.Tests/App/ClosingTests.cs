namespace LastCamp.Game.Tests.App;

/// <summary>The window may be closed, and the game started anew, at any moment.</summary>
public class ClosingTests
{
    /// <summary>Every so many frames are tried; 1 tries them all and takes half a minute.</summary>
    const int Stride = 7;

    [Fact]
    public void A_window_closed_during_the_start_ends_cleanly() =>
        CloseAtEachMoment(game => GameMain.Launch(), isThrough: () => Node.Find("CharacterPlace") is not null);

    [Fact]
    public void A_window_closed_while_a_map_loads_ends_cleanly() => CloseAtEachMoment(
        game =>
        {
            game.StartToTitle();
            game.AskForBattle();
        },
        isThrough: () => ShippedGame.IsOpen("HUD"));

    [Fact]
    public void The_game_starts_anew_from_the_title_from_a_loading_map_and_from_a_battle()
    {
        using var game = new ShippedGame();
        using Peer.Scope _ = game.Enter();
        game.StartToTitle();
        game.RunUntil(() => ObjManager.Instance.playerOnList.Count > 0);
        game.Run(30);
        int nodesAtTitle = Restart();

        game.AskForBattle();
        game.Run(3);
        Assert.Equal(nodesAtTitle, Restart());

        game.AskForBattle();
        game.RunUntil(() => BattleManager.Instance!.BattlePhase == BattlePhase.Battle);
        Restart();
        Assert.Null(Scenes.Get("Quarry"));
        Assert.False(Input.CursorLocked || ShippedGame.IsOpen("HUD"));

        game.AskForBattle();
        game.RunUntil(() => BattleManager.Instance!.LogicStarted && ShippedGame.IsOpen("HUD"));
        Assert.Equal("", string.Join('\n', game.Problems));

        // Answers how many widgets there are afterwards.
        int Restart()
        {
            LuaState before = ShippedGame.Lua!;
            before.Run("GameMain.Instance:Restart()", "test");
            game.RunUntil(() => before.Closed && ShippedGame.IsOpen("Login") && Node.Find("CharacterPlace") is not null);
            game.Run(30);
            List<UIRect> widgets = [];
            Component.All(widgets, inactive: true);
            return widgets.Count;
        }
    }

    static void CloseAtEachMoment(Action<ShippedGame> begin, Func<bool> isThrough)
    {
        bool through = false;
        for (int frames = 0; !through; frames += Stride)
        {
            var game = new ShippedGame();
            using (game)
            using (game.Enter())
            {
                begin(game);
                for (int i = 0; i < frames; i++)
                {
                    game.Run();
                    // Files are read by other threads: with this pause, a load takes about as many frames as in a window.
                    Thread.Sleep(2);
                }
                through = isThrough();
                Engine.App.Quit();
                game.Run();
            }
            Assert.True(game.Problems.Count == 0, $"After {frames} frames: {string.Join('\n', game.Problems)}");
        }
    }
}
