using System.Text.RegularExpressions;
using static LastCamp.Game.Tests.Ui.Sitting;

namespace LastCamp.Game.Tests.Ui;

/// <summary>Other languages need more room, and windows come in many shapes. Each class tries some of them, beside the others.</summary>
public abstract partial class ScreenFitTests : IDisposable
{
    /// <summary>A language that the game doesn't speak yet stands for all: its texts are a third longer than the English ones.</summary>
    protected const string Stretched = "fr-FR";

    /// <summary>Seconds in which a screen finds its place in a window of another size.</summary>
    const float Layout = 0.1f;

    /// <summary>Pixels that nobody sees.</summary>
    const float Hair = 0.01f;

    readonly Sitting game = new();
    readonly SortedSet<string> faults = [];
    V2[] windows = [];

    /// <summary>The thing about which most is said.</summary>
    static int LongestItem => ExcelData.BattleItem.Values.MaxBy(static item => ExcelData.Des[item.DescribeKey].EN.Length)!.Id;

    public void Dispose() => game.Dispose();

    /// <summary>Looks at every screen in each of these windows.</summary>
    protected void Fit(string language, params V2[] windows)
    {
        using Peer.Scope _ = game.Enter();
        this.windows = windows;
        Engine.App.ScreenSize = windows[0];
        foreach (ExcelData.DesItem text in ExcelData.Des.Values)
            text.FR = Longer(text.EN);
        Localization.Instance.SetCurLanguage(language);
        RunScript("Backend.enter('WWWWWWWWWWWWWW') Backend.set('wins', 12345) Backend.set('kills', 123456)");

        Open("Login");
        Open("Connect");
        RunScript("EventManager.dispatchEvent('LINK_CHANGED', 'off', 'ERR_NICK_NAME_EXIST')");
        Check();
        Open("Lobby");
        Open("Match");
        ClickEach("levels");
        ClickEach("modes");
        Open("Lobby");
        Open("Loadout");
        ClickEach("guns");
        ClickEach("slots", () => PointAtEach("attachments"));
        ClickEach("tabs", () => ClickEach("fighters"));
        Open("Settings");
        ClickEach("pages", () => PointAtEach("rows"));
        RunScript("ViewHelper.askToQuit()");
        game.WaitFor("Dialog");
        Check();

        game.Press(Key.Escape, Key.Escape);
        Open("Welcome");
        game.Press(Key.Escape);
        MeetOthers();
        PlayLesson();
        PlayBattle();
        PlayRoyale();

        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.Empty(game.Problems);
    }

    /// <summary>Each word grows, so that single words do too; places for values stay as they are.</summary>
    static string Longer(string text)
    {
        float owed = 0;
        return Word().Replace(text, word =>
        {
            owed += (word.Length + 1) / 3f;
            int more = Math.Min((int)owed, word.Length);
            owed -= more;
            return word.Value + word.Value[^more..].ToLowerInvariant();
        });
    }

    static Node[] Cells(string list) => [.. Node.Find(list)?.Children.Where(cell => cell.Active) ?? []];

    void Open(string screen)
    {
        RunScript($"ViewHelper.showView('{screen}')");
        game.WaitFor(screen);
        Check();
    }

    /// <summary>All that is seen in a camp, without one: four friends with long names, who have much to say.</summary>
    void MeetOthers()
    {
        RunScript("""
            local name, uid = 'WWWWWWWWWWWWWW', 'me'
            Link.state, Link.camp, Link.uid, Link.ask = 'on', 'The camp of somebody', uid, function() end
            TeamService.members[1].uid = uid
            for i = 2, 5 do TeamService.members[i] = { uid = 'mate' .. i, name = name, character = 101010000, outfit = 101010001, gun = 201101000, level = 12346 } end
            PeopleService.lines = { { NickName = name, Msg = ('W'):rep(40) .. (' words'):rep(10) } }
            match = { ModeId = 10004, SceneId = 7, UserInfoMap = {} }
            for i = 1, 10 do
                match.UserInfoMap[i == 1 and uid or i] = { UID = i == 1 and uid or i, NickName = name, CampId = i > 5 and 2 or 1, Index = i % 5, CharacterId = 101010000, IsAi = i % 2 == 0 or nil }
            end
            people = { { FriendUid = 'a', NickName = name, Level = 12346, AvatarUrl = '101010001', UserStatus = 'USER_STATUS_TEAMING', ApplyUid = 'a' } }
            PeopleService.here = function(got) got(people) end
            PeopleService.friends, PeopleService.requests = PeopleService.here, PeopleService.here
            TeamService.lookingSince = Time.RealSeconds - 599
            VoiceService.speaking = { [uid] = true, mate2 = true }
            """);
        Open("Lobby");
        RunScript("ViewHelper.showView('Settings', 'voices')");
        game.WaitFor("Settings");
        Check();
        PointAtEach("rows");
        RunScript("ViewHelper.closeView('Settings')");
        Open("Queue");
        RunScript("TeamService.lookingSince = nil TeamService.members[1].isReady = true");
        Open("Lobby");
        RunScript("ViewHelper.showView('Invitation', { NickName = match.UserInfoMap.me.NickName, AvatarUrl = '101010001', ModeList = { 10004 }, MemberCount = 4 }, print, print, 30)");
        game.WaitFor("Invitation");
        Check();
        RunScript("ViewHelper.closeView('Invitation') ViewHelper.showView('Lost', 1)");
        game.WaitFor("Lost");
        Check();
        RunScript("ViewHelper.closeView('Lost') ViewHelper.showView('Silent')");
        game.WaitFor("Silent");
        Check();
        RunScript("ViewHelper.closeView('Silent')");
        Open("Players");
        ClickEach("pages");
        RunScript("ViewHelper.showView('Found', match)");
        game.WaitFor("Found");
        Check();
        RunScript("ViewHelper.showView('Return', 10004, 7, print, print)");
        game.WaitFor("Return");
        Check();
        RunScript("ViewHelper.closeView('Return') Link.state, VoiceService.speaking = 'off', {} for i = 2, 5 do TeamService.members[i] = nil end match, people = nil, nil");
        Open("Lobby");
    }

    /// <summary>Each step of First Steps, with the help for whoever gets stuck.</summary>
    void PlayLesson()
    {
        RunScript("assert(Flow.start(MatchService.FIRST_STEPS))");
        game.WaitFor("HUD");
        RunScript("""
            for _, part in ipairs(require 'view/HUD'.parts) do if part.begin then lesson = part end end
            function hasStep(number) return number <= #lesson.steps end
            """);
        for (int step = 1; LuaManager.Instance!.lua!.GetFunction("hasStep")!.Ask<bool>(step); step++)
        {
            RunScript($"lesson:begin({step}) lesson.since = 60");
            game.Wait(0.2f);
            Check();
        }
        game.Press(Key.Escape, "Pause");
        Check();
        game.Click(Node.Find("leave")!);
        game.WaitFor("Lobby");
    }

    void PlayBattle()
    {
        RunScript("Backend.set('mode', 10003) assert(Flow.start())");
        game.WaitUntil(() => IsOpen("Loading") && Widgets.Any(g => g.Node.Name == "tip"));
        Check();
        game.WaitFor("HUD");
        Check();
        game.WaitForFight();
        Battles.Own.weaponSystem.getActiveGun()!.gunD.CurrentMagzine = 1;
        game.Wait(0.2f);
        Check();
        Battles.TakeOut(Battles.Rivals[0], by: Battles.Own);
        game.Wait(0.2f);
        Check();
        Battles.TakeOut(Battles.Own, by: Battles.Rivals[0]);
        game.WaitFor("Death");
        Check();
        game.Press(Key.Escape, "Pause");
        Check();
        game.Click(Node.Find("othergun")!);
        game.WaitFor("Guns");
        Check();
        RunScript("EventManager.dispatchEvent(SystemEvent.BATTLELOGIC_ON_STOP, 9000)");
        game.WaitFor("Settlement");
        Check();
    }

    void PlayRoyale()
    {
        game.ReadResult();
        game.GoInto(Battles.Royale);
        game.WaitFor("Fighters");
        Check();
        game.WaitForShip();
        Check();
        game.JumpOut();
        Check();
        game.WaitForLanding();
        Check();
        BattleData.Instance.GetPlayerByPvpId(Battles.Own.charData.PvpId)!.battleCoinCount = 1000;
        // Others have landed beside him, and he only stands and reads. Later he returns only while a mate lives.
        foreach (Player mate in ObjManager.Instance.GetCharOnList().Where(p => p.charData.camp == Battles.Own.charData.camp))
            mate.charData.beGod = true;
        foreach ((Key key, string screen) in (ReadOnlySpan<(Key, string)>)[(Key.M, "Map"), (Key.B, "Bag"), (Key.Y, "Shop"), (Key.T, "Ravlen")])
        {
            game.Press(key, screen);
            if (screen == "Bag")
                RunScript($"require('view/Bag'):point({{ getItemId = function() return {LongestItem} end }})");
            Check();
            game.Press(key);
            game.Wait(0.3f);
            Assert.False(IsOpen(screen));
        }
        Battles.Finish(Battles.Own, by: Battles.Rivals[0]);
        game.WaitFor("Death");
        Check();
        game.Press(Key.Enter, "Landing");
        Check();
        game.WaitForLanding();
        Battles.WipeOut(Battles.Own.charData.camp, by: Battles.Rivals[0]);
        game.WaitFor("Death");
        Check();
        game.Press(Key.Enter, "Settlement");
        Check();
    }

    void ClickEach(string list, Action? then = null)
    {
        Assert.NotEmpty(Cells(list));
        foreach (Node cell in Cells(list))
        {
            game.Click(cell);
            Check();
            then?.Invoke();
        }
    }

    void PointAtEach(string list)
    {
        foreach (Node cell in Cells(list))
        {
            game.Point(cell.Get<UIRect>()!.Bounds.Center);
            Check();
        }
    }

    void Check()
    {
        // The first comes last, for the clicks that follow.
        for (int i = windows.Length - 1; i >= 0; i--)
        {
            if (windows.Length > 1)
            {
                Engine.App.ScreenSize = windows[i];
                game.Wait(Layout);
            }
            Check(windows[i]);
        }
    }

    void Check(V2 window)
    {
        foreach (Graphic widget in Widgets)
        {
            if (widget is Text { Overflows: true } text)
                faults.Add($"{widget.Node.Name} is too small for '{text.Value}' in {window}");
            // Grounds may reach beyond the window; what is read or pressed may not.
            // So may pictures that fill it or a frame, and names that follow fighters.
            if (widget.Node.Name is "picture" or "camp_picture" or "chart_land" or "matename" or "rivalname")
                continue;
            Rect at = widget.Rect.Bounds;
            if ((widget is Text or Image || widget.Node.Get<Selectable>()) && (at.X < -Hair || at.Y < -Hair || at.X + at.Width > window.X + Hair || at.Y + at.Height > window.Y + Hair))
                faults.Add($"{widget.Node.Name} leaves the window of {window}");
        }
    }

    [GeneratedRegex(@"\p{L}+")]
    private static partial Regex Word();
}
