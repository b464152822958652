using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.Script;
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Ui;

/// <summary>The real menus with the shipped content, used by keys alone.</summary>
public sealed class MenuTests : IDisposable
{
    const double Frame = 1 / 15.0;

    readonly TestFolder home = new();
    TestPeer test;

    public MenuTests() => test = Start();

    public void Dispose()
    {
        test.Dispose();
        home.Dispose();
    }

    TestPeer Start()
    {
        var started = new TestPeer(Tables.Packaged, home.Path, windowed: true);
        using Peer.Scope _ = started.Peer.Enter();
        GameMain.Launch();
        started.RunUntil(() => IsOpen("Login"));
        started.Run(5, Frame);
        return started;
    }

    static bool IsOpen(string screen) => LuaManager.Instance?.lua?.GetFunction("ViewHelper.isOpen")?.Ask<bool>(screen) == true && Node.Find(screen) is not null;

    void Press(Key key)
    {
        var pressed = new InputFrame();
        pressed.Keys.Add(key);
        Input.Feed(pressed);
        test.Run(1, Frame);
        Input.Feed(new InputFrame());
        test.Run(4, Frame);
    }

    string ScriptErrors() => string.Join('\n', test.Problems.Where(p => p.Contains(".lua") || p.Contains("UIItemHelper")));

    [Fact]
    public void Enter_leads_from_the_title_into_a_battle()
    {
        using Peer.Scope _ = test.Peer.Enter();
        Press(Key.Enter);
        test.RunUntil(() => IsOpen("Lobby"));
        Press(Key.M);
        test.RunUntil(() => IsOpen("Match"));
        Press(Key.Escape);
        test.RunUntil(() => IsOpen("Lobby"));
        Press(Key.Enter);
        test.RunUntil(() => BattleManager.Instance!.LogicStarted);
        Assert.Equal((10004, 101010000), (BattleData.Instance.ModeID, GameSettings.Instance.MyCharId));
        Assert.False(IsOpen("Lobby") || IsOpen("Loading"));
        Assert.Equal("", ScriptErrors());
    }

    [Fact]
    public void Choices_are_still_there_at_the_next_start()
    {
        using (test.Peer.Enter())
        {
            Press(Key.Enter);
            LuaManager.Instance!.lua!.Run("CharacterService:choose(101040000) WeaponService:choose(201501000) LocalCache.SetInt('setting_3201', 160)", "test");
        }
        test.Dispose();
        test = Start();
        using Peer.Scope _ = test.Peer.Enter();
        Press(Key.Enter);
        Assert.True(LuaManager.Instance!.lua!.Run(
            "assert(CharacterService:getCharacter() == 101040000 and WeaponService:getUseWeaponId() == 201501000 and LocalCache.GetInt('setting_3201', 0) == 160)", "test"), ScriptErrors());
    }
}
