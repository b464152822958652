using LastCamp.Game.Render;
using static LastCamp.Game.Tests.Ui.Sitting;

namespace LastCamp.Game.Tests.Ui;

/// <summary>The settings screen, used in the middle of a battle. No test may leave a line in the log.</summary>
public sealed class SettingsTests : IDisposable
{
    /// <summary>What a row changes: read from where the game uses it, not from the store.</summary>
    sealed record Row(string Page, string Name, Func<object> Effect, string? Answer = null);

    readonly Sitting game = new();

    static CharData Me => ObjManager.MyPlayer!.charData;
    static InputSetting Controls => InputSetting.Instance;

    static Row[] Rows =>
    [
        new("Combat", "Fire mode", () => Me.AR_FireMode, "Sight first"),
        new("Combat", "Aim assistance", () => Me.AutoAimmingHelp),
        new("Combat", "Fire while raising the sight", () => Me.ScopeAimmingFireImm),
        new("Combat", "Shotgun fires on press", () => Me.ShotGun_DownFire),
        new("Combat", "Sniper rifle fires on press", () => Me.SR_DownFire),
        new("Combat", "Always face forward", () => Me.LockedForwardMove),
        new("Combat", "Damage numbers", () => Controls.NeedShowDamgeText),
        new("Mouse", "Turning speed", () => ObjManager.MyPlayer!.OnInputHandler(1)),
        new("Mouse", "Turning while firing", () => Controls.fireSnsitivityTurn),
        new("Mouse", "Aiming", () => Controls.sensitivityAimming),
        new("Mouse", "Aiming while firing", () => Controls.fireSensitivityAimming),
        new("Mouse", "2x scope", () => Controls.sensitivity2),
        new("Mouse", "3x scope", () => Controls.fireSensitivity3),
        new("Mouse", "4x scope", () => Controls.sensitivity4),
        new("Mouse", "Stronger scopes", () => Controls.fireSensitivity8),
        new("Picture", "Quality", () => Quality.Level, "Balanced"),
        new("Picture", "Frames a second", () => Time.TargetFrameRate, "30"),
        new("Picture", "Full screen", () => Engine.App.FullScreen),
        new("Picture", "Shadows", () => Camera.Main!.Shadows),
        new("Picture", "Grass", () => Quality.Grass),
        new("Picture", "Glow", () => CameraEffectManager.GetVolumeComponent<ScreenMood>(Camera.Main!.VolumeMask)!.Bloom == 0),
        new("Picture", "Smooth edges", () => Camera.Main!.Msaa),
        new("Picture", "Speed blur", () => RadialBlurFeature.globalActive),
        new("Sound", "All sound", () => Volume(SoundConst.Parameter_voc)),
        new("Sound", "Music", () => Volume(SoundConst.Parameter_music)),
        new("Sound", "Effects", () => Volume(SoundConst.Parameter_sfx)),
        new("Sound", "Surroundings", () => Volume(SoundConst.Parameter_amb)),
        new("Voices", "Voices", () => VoiceChatManager.Instance!.GetVolume()),
    ];

    public void Dispose()
    {
        string[] problems = [.. game.Problems];
        game.Dispose();
        Assert.Empty(problems);
    }

    [Fact]
    public void Every_row_holds_at_once_and_after_a_restart_until_the_standard_values_come_back()
    {
        using Peer.Scope _ = game.Enter();
        OpenInTraining();
        string[] standard = Effects();
        foreach (Row row in Rows)
        {
            game.Click(Page(row.Page));
            object before = row.Effect();
            game.Click(row.Answer is null ? Control(row.Name) : Find(row.Answer).Node);
            Assert.True(!before.Equals(row.Effect()), $"{row.Name} changes nothing");
            Assert.Equal(row.Name, Node.Find("helptitle")!.Get<Text>()!.Value);
        }
        string[] chosen = Effects();
        Assert.Empty(game.Problems);

        using Peer.Scope again = game.Restart();
        OpenInTraining();
        Assert.Equal(chosen, Effects());
        foreach (string page in Rows.Select(row => row.Page).Distinct())
        {
            game.Click(Page(page));
            game.Click("Standard values");
        }
        Assert.Equal(standard, Effects());
    }

    [Fact]
    public void Keys_reach_a_slider_and_move_it()
    {
        using Peer.Scope _ = game.Enter();
        game.Click(Node.Find("settings")!);
        game.WaitFor("Settings");
        game.Click(Page("Mouse"));
        game.Press(Key.Right, Key.Right, Key.Right);
        Assert.Equal((45, 55), (Controls.sensitivityTurn, Controls.fireSnsitivityTurn));
        Assert.True(Says("How fast the view turns while you fire from the hip."));
        game.Press(Key.Enter);
        Assert.False(IsOpen("Settings"));
        Assert.True(IsOpen("Login"));
    }

    [Fact]
    public void All_keys_of_a_battle_are_listed()
    {
        using Peer.Scope _ = game.Enter();
        game.Click(Node.Find("settings")!);
        game.WaitFor("Settings");
        game.Click(Page("Keys"));
        Assert.All(Enum.GetValues<PlayerKey>(), static key => Assert.True(Says(PlayerKeys.Words(key)), PlayerKeys.Words(key)));
        Assert.All(["W A S D", "E / N", "Left button", "Shift", "2", "G", "Y"], static key => Assert.True(Says(key), key));
    }

    [Fact]
    public void Stored_numbers_that_no_menu_could_have_set_are_forgotten()
    {
        using Peer.Scope _ = game.Restart(() =>
        {
            LocalCache.SetInt("setting_2301", 9);
            LocalCache.SetInt("setting_2201", 1);
            LocalCache.SetInt("setting_3201", 0);
            LocalCache.SetInt("setting_3301", 120);
        });
        Assert.Equal((3, 60, 45, 120), (GameQualitySettings.Level, Time.TargetFrameRate, Controls.sensitivityTurn, Controls.fireSnsitivityTurn));
    }

    static string[] Effects() => [.. Rows.Select(row => $"{row.Name}: {row.Effect()}")];

    static string Volume(string parameter) => Audio.Log.Last(line => line.StartsWith($"parameter {parameter} ", StringComparison.Ordinal));

    static Node Page(string name) => Node.Find("pages")!.Children.Single(page => page.GetBelow<Text>()!.Value == name);

    /// <summary>The switch or slider of a row.</summary>
    static Node Control(string row) => Widgets.OfType<Text>().Last(t => t.Value == row && t.Node.Name == "label").Node.Parent!.GetBelow<Selectable>()!.Node;

    void OpenInTraining()
    {
        RunScript("Backend.set('mode', 20001)");
        game.Press(Key.Enter, "Lobby");
        game.Press(Key.Enter, "HUD");
        game.Wait(1);
        game.Press(Key.Escape, "Pause");
        game.Click("Settings");
        game.WaitFor("Settings");
    }
}
