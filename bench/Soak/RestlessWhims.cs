using LastCamp.Game.Script;

namespace LastCamp.Bench;

/// <summary>
/// What players do besides playing, in menus and in the middle of a fight: they pull the window, look at another one, change settings, and
/// go away for a coffee.
/// </summary>
sealed class RestlessWhims(Random dice, RestlessHands hands, SoakReport report)
{
    const double LongestRest = 100;

    static readonly V2[] Sizes = [new(1280, 720), new(1920, 1080), new(3440, 1440), new(1024, 768), new(640, 360), new(720, 1280), new(200, 40)];

    double next, back = double.MaxValue;

    /// <summary>Follows one now and then; false when the game refuses it.</summary>
    public bool Follow(double second)
    {
        AppState app = Peer.Current.Get<AppState>();
        if (second >= back)
        {
            back = double.MaxValue;
            app.TellPause(false);
            app.TellFocus(true);
        }
        if (second < next)
            return true;
        next = second + dice.NextDouble() * 40;
        switch (dice.Next(8))
        {
            case 0:
                report.Count("rests");
                next = hands.RestsUntil = second + dice.NextDouble() * LongestRest;
                return true;
            case 1:
                report.Count("looks-at-other-windows");
                next = back = hands.RestsUntil = second + dice.NextDouble() * dice.Next(1, 30);
                app.TellFocus(false);
                if (dice.Next(2) == 0)
                    app.TellPause(true);
                return true;
            case 2 or 3:
                report.Count("windows-resized");
                app.ScreenSize = Sizes[dice.Next(Sizes.Length)];
                return true;
            default:
                report.Count("settings-changed");
                return LuaManager.Instance?.lua?.Run(ChangeSetting(), "soak") == true;
        }
    }

    string ChangeSetting() => $"""
        local names = Lists.keys(SettingService, function(setting) return type(setting) == "table" and setting.set end)
        local setting = SettingService[names[{dice.Next(1000)} % #names + 1]]
        if setting.values then
            setting.set(setting.values[{dice.Next(1000)} % #setting.values + 1])
        elseif setting.low then
            setting.set(setting.low + {dice.Next(1000)} % (setting.high - setting.low + 1))
        else
            setting.set(not setting.get())
        end
        """;
}
