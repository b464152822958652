using LastCamp.Game.Tests.GameData;
using LastCamp.Game.Ui;

namespace LastCamp.Game.Tests.App;

/// <summary>Whatever is broken, the player is told and finds a way on.</summary>
public class TroubleTests
{
    const string Unreadable = "local a = = 1", Failing = "\nerror('boom')";

    [Theory]
    [InlineData("Main.lua", Unreadable, "Main.lua:1: unexpected symbol")]
    [InlineData("Main.lua", Failing, "Main.lua:2: boom")]
    [InlineData("view/Login.lua", Unreadable, "view/Login.lua:1: unexpected symbol")]
    public void Scripts_that_open_no_screen_lead_to_a_dialog(string file, string text, string told)
    {
        using var game = new ShippedGame(scripts: (file, text));
        using Peer.Scope _ = game.Enter();
        GameMain.Launch();
        for (int attempt = 0; attempt < 2; attempt++)
        {
            game.RunUntil(() => ShippedGame.Dialog != "");
            Assert.Contains("scripts are damaged", ShippedGame.Dialog);
            Assert.Contains(told, ShippedGame.Dialog);
            game.Run();
            Assert.Equal("", ShippedGame.Notice);
            game.Press(attempt == 0 ? Key.Enter : Key.Escape);
            Assert.Equal("", ShippedGame.Dialog);
        }
        Assert.True(Engine.App.IsQuitting);
        Assert.Contains(game.Problems, p => p.Contains(told));
    }

    [Theory]
    [InlineData("view/Loading.lua", Failing, "view/Loading.lua:2: boom")]
    [InlineData("view/HUD.lua", Unreadable, "view/HUD.lua:1: unexpected symbol")]
    [InlineData("battle/Aim.lua", Failing, "battle/Aim.lua:2: boom")]
    public void A_broken_screen_is_named_and_a_key_leads_back_to_the_title(string file, string text, string told)
    {
        using var game = new ShippedGame(scripts: (file, text));
        using Peer.Scope _ = game.Enter();
        game.StartToTitle();
        game.Run(5);
        game.Press(Key.Enter);
        ShippedGame.Lua!.Run("Flow.start()", "test");
        game.RunUntil(() => ShippedGame.Notice != "");
        Assert.Contains(told, ShippedGame.Notice);
        game.Press(Key.F5);
        game.RunUntil(() => ShippedGame.IsOpen("Login"));
        Assert.Equal("", ShippedGame.Notice);
    }

    [Fact]
    public void An_error_in_every_frame_is_told_once_and_then_only_counted()
    {
        using var game = new ShippedGame();
        using Peer.Scope _ = game.Enter();
        game.StartToTitle();
        ShippedGame.Lua!.Run("""
            Utils.AddComponent(Node("broken"), "LuaUpdateBehavior"):SetLuaTable({
                Update = function() error("frame " .. Time.FrameCount .. (" and so on"):rep(40)) end,
                LateUpdate = function() try(function() return nil + 1 end) end,
            })
            """, "view/Broken.lua");
        game.Run(500);
        Assert.Contains("view/Broken.lua:2: frame", ShippedGame.Notice);
        Assert.False(Node.Find("NoticeView")!.Get<BuiltinNotice>()!.detail!.Overflows);
        Assert.Equal(6, game.Problems.Count);
        Assert.StartsWith("100 times now: view/Broken.lua:3:", game.Problems[^1]);

        // The key works although the name is being typed.
        Engine.UI.Selected = Node.Find("name");
        LuaState before = ShippedGame.Lua;
        game.Press(Key.F5);
        game.RunUntil(() => before.Closed && ShippedGame.IsOpen("Login"));
    }

    [Theory]
    [InlineData(null, null, "")]
    [InlineData(null, "{}", "The ones before are used")]
    [InlineData("", "{}", "The ones before are used")]
    [InlineData("[1, ", null, "The standard ones are used")]
    public void Lost_settings_are_told_of_once(string? file, string? copy, string told)
    {
        using var home = new TestFolder();
        if (file is not null)
            home.Write("prefs.json", file);
        if (copy is not null)
            home.Write("prefs.json.old", copy);
        string first = NoticeAtStart(home.Path);
        Assert.True(told == "" ? first == "" : first.Contains(told), first);
        Assert.Equal("", NoticeAtStart(home.Path));
    }

    [Theory]
    [InlineData("home")]
    [InlineData("home/prefs.json/in the way")]
    public void Settings_that_cannot_be_written_are_told_of(string obstacle)
    {
        using var folder = new TestFolder();
        folder.Write(obstacle, "");
        Assert.Contains("can't be saved", NoticeAtStart(Path.Combine(folder.Path, "home")));
    }

    [Fact]
    public void Without_content_the_log_says_what_to_do()
    {
        using var empty = new TestFolder();
        using var game = new ShippedGame(packaged: empty.Path);
        using Peer.Scope _ = game.Enter();
        Assert.False(GameMain.Launch());
        Assert.Contains("./play", Assert.Single(game.Problems));
    }

    [Fact]
    public void Without_its_bundles_the_game_says_so()
    {
        using var some = new TestFolder();
        File.Copy(Path.Combine(Tables.Packaged, "Resources.pak"), Path.Combine(some.Path, "Resources.pak"));
        using var game = new ShippedGame(packaged: some.Path);
        using Peer.Scope _ = game.Enter();
        GameMain.Launch();
        game.RunUntil(() => ShippedGame.Dialog != "");
        Assert.Contains("files are missing", ShippedGame.Dialog);
    }

    static string NoticeAtStart(string home)
    {
        using var game = new ShippedGame(home);
        using Peer.Scope _ = game.Enter();
        game.StartToTitle();
        game.Run(2);
        return ShippedGame.Notice;
    }
}
