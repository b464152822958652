using System.Diagnostics;
using System.Globalization;
using LastCamp.Game.App;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Objects;
using LastCamp.Game.Script;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Does what a player would, one written step at a time. The world is drawn only for pictures, so minutes of play take seconds.</summary>
sealed class Rehearsal(Peer peer, int rate)
{
    // Shadows and grass come a piece at a time.
    const int FramesForShot = 4, LookEvery = 8, DiaryApart = 15;
    const float LongestFight = 900, LongestWay = 30, LongestLook = 4, NearEnough = 1, Sky = 300;
    const string QualitySetting = "setting_2301";

    readonly Drawing drawing = peer.Get<Drawing>();
    readonly InputFrame hands = new();

    /// <summary>Pictures yet to be taken, each when its script expression is true for the first time.</summary>
    readonly List<(string File, string When)> catches = [];

    SideView? side;
    Fighter? fighter;
    bool isNew;
    int sinceLook;

    /// <summary>Lets frames last as long as the clock says, for battles that other programs take part in. Without it they follow each other at once.</summary>
    public Stopwatch? Clock { get; init; }

    /// <summary>For how many seconds of the game a condition is waited for.</summary>
    public float Patience { get; init; } = 600;

    /// <summary>Also the frames between pictures.</summary>
    public bool DrawsAll { get; init; }

    /// <summary>Starts the game at a tier, with its menus or straight in a map; false when it can't run.</summary>
    public static bool Launch(int tier, string testMap = "")
    {
        LocalCache.SetInt(QualitySetting, tier + 1);
        return testMap == "" ? GameMain.Launch() : TestGameMain.Launch(testMap);
    }

    /// <summary>False when the step is unknown or can't be done.</summary>
    public bool Do(string step)
    {
        string[] words = step.Split(' ');
        string rest = string.Join(' ', words[1..]);
        return words switch
        {
            ["wait", var seconds] => Run((int)(Number(seconds) * rate)),
            ["until", ..] => Until(rest),
            ["lua", ..] => LuaManager.Instance?.lua?.Run(rest, "step") == true,
            ["hold", var key] => Set(key, held: true),
            ["release", var key] => Set(key, held: false),
            ["press", var key] => Tap(key),
            ["type", ..] => Type(rest),
            ["look", var right, var up] => Move(new V2(Number(right), Number(up)) * Engine.Desktop.InputReader.MouseUnit, default),
            ["face", var x, var y, var z] => Until(pilot => pilot.Face(new V3(Number(x), Number(y), Number(z))), LongestLook),
            ["aim", var whom, var height] => Until(pilot => ObjManager.Instance.GetCharacterByPvpId((int)Number(whom)) is not { } body
                || pilot.Face(body.nodeTrans.Position + new V3(0, Number(height), 0)), LongestLook),
            ["go", var x, var z] => Until(pilot => pilot.Go(new V3(Number(x), ObjManager.MyPlayer?.nodeTrans.Position.Y ?? 0, Number(z)), NearEnough)),
            ["go", var x, var y, var z] => Until(pilot => pilot.Go(new V3(Number(x), Number(y), Number(z)), NearEnough)),
            ["put", var x, var y, var z] => Put(ObjManager.MyPlayer, new V3(Number(x), Number(y), Number(z))),
            ["put", var whom, var x, var y, var z] => Put(ObjManager.Instance.GetCharacterByPvpId((int)Number(whom)) as Player, new V3(Number(x), Number(y), Number(z))),
            ["ring", var degrees, var beyond] => AtRing(Number(degrees), Number(beyond)) is { } place && Put(ObjManager.MyPlayer, place),
            ["fight", "until", ..] => Fight(LongestFight, rest["until ".Length..]),
            ["fight", var seconds] => Fight(Number(seconds), "false"),
            ["newcomer"] => isNew = true,
            ["wheel", var notches] => Move(default, new V2(0, Number(notches))),
            ["point", .. var place] => Point(place),
            ["click", .. var place] => Point(place) && Tap("MouseLeft"),
            ["beside", var degrees] => Beside(Number(degrees)),
            ["hurt", var whom, var who] => Hurt((int)Number(whom), (int)Number(who)),
            ["shot", var file] => Run(FramesForShot, drawn: true) && Store(file),
            ["next", var file] => Run(1, drawn: true) && Store(file),
            ["pace", var seconds, ..] => Pace(Number(seconds), string.Join(' ', words[2..])),
            ["diary", var file] => Keep(file),
            ["catch", var file, ..] => Catch(file, string.Join(' ', words[2..])),
            _ => false,
        };
    }

    bool Run(int frames, bool drawn = false)
    {
        for (int i = 0; i < frames && !App.IsQuitting; i++)
        {
            drawing.Paused = !drawn && !DrawsAll;
            Input.Feed(hands);
            peer.RunFrame(NextFrame());
            // No window shows these frames, so nothing else makes the driver end them and give their memory back.
            drawing.Gpu?.Finish();
            (hands.MouseMove, hands.Wheel, hands.Text) = (default, default, "");
            if (!drawn && ++sinceLook == LookEvery)
                TakeCatches();
        }
        return true;
    }

    /// <summary>Draws every frame of so many seconds as fast as the machine can, and prints how many that are in a second of the clock.</summary>
    bool Pace(float seconds, string name)
    {
        Measure measure = new();
        TimeSpan used = Environment.CpuUsage.TotalTime;
        for (int i = 0; i < seconds * rate && !App.IsQuitting; i++)
            measure.Time(name, 1, () => Run(1, drawn: true));
        Measure.Print($"{name} processor", (Environment.CpuUsage.TotalTime - used).TotalMilliseconds / (seconds * rate), "ms of all cores together");
        Measure.Print($"{name} median", 1e6 / measure.Median(name), "pictures/s");
        Measure.Print($"{name} slowest 5 %", 1e6 / measure.Share(name, 0.95), "pictures/s");
        Measure.Print($"{name} triangles", drawing.Triangles, "");
        Measure.Print($"{name} draw-calls", drawing.Draws, "");
        PrintStages(name);
        return true;
    }

    /// <summary>What takes the time. Waiting after each stage slows drawing down, so they are measured apart.</summary>
    void PrintStages(string name)
    {
        drawing.Stages.Clear();
        drawing.Stages.On = true;
        Run(rate, drawn: true);
        drawing.Stages.On = false;
        foreach ((string stage, double taken) in drawing.Stages.Taken)
            Measure.Print($"{name} {stage}", taken / rate, "ms");
    }

    /// <summary>Writes down, once a second of the battle's own frames, where everybody is and what he holds.</summary>
    static bool Keep(string file)
    {
        var diary = new StreamWriter(file, append: true) { AutoFlush = true };
        GameLooper.AddLogicUpdate(_ =>
        {
            int frame = ObjManager.CurrRenderFrameId;
            if (frame % DiaryApart != 0)
                return;
            foreach (Player player in ObjManager.Instance.GetCharOnList().OfType<Player>().OrderBy(static player => player.charData.PvpId))
            {
                CharData data = player.charData;
                string does = string.Join("; ", Belongings.Of(player).Select(static thing => $"{thing.Key}: {thing.Value}"));
                diary.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{frame} {data.PvpId} at {player.nodeTrans.Position:0.00}; health: {data.HPCur}; armour: {data.ShieldCur}; {does}"));
            }
        });
        return true;
    }

    bool Catch(string file, string when)
    {
        catches.Add((file, when));
        return true;
    }

    void TakeCatches()
    {
        sinceLook = 0;
        if (catches.FindIndex(c => IsTrue(c.When)) is not (>= 0 and var due))
            return;
        string file = catches[due].File;
        catches.RemoveAt(due);
        // What has just appeared moves in first.
        Run(rate / 2);
        Run(FramesForShot, drawn: true);
        Store(file);
    }

    double NextFrame()
    {
        double usual = 1.0 / rate;
        if (Clock is null)
            return usual;
        double early = usual - Clock.Elapsed.TotalSeconds;
        if (early > 0)
            Thread.Sleep(TimeSpan.FromSeconds(early));
        double taken = Clock.Elapsed.TotalSeconds;
        Clock.Restart();
        return taken;
    }

    bool Until(string condition)
    {
        for (int frame = 0; frame < Patience * rate && !App.IsQuitting; frame++)
        {
            if (IsTrue(condition))
                return true;
            Run(1);
        }
        return false;
    }

    static bool IsTrue(string condition) => LuaManager.Instance?.lua is { } lua
        && lua.Run($"function Reached() local ran, so = pcall(function() return {condition} end) return ran and so and true or false end", "step")
        && lua.GetFunction("Reached")!.Ask<bool>();

    /// <summary>Fights for so long, or until a script says that it is enough.</summary>
    bool Fight(float seconds, string enough)
    {
        fighter ??= new Fighter(hands, isNew);
        for (int i = 0; i < seconds * rate && !App.IsQuitting && !IsTrue(enough); i++)
        {
            fighter.Next();
            Run(1);
        }
        hands.Keys.Clear();
        hands.Buttons.Clear();
        return true;
    }

    bool Until(Func<Pilot, bool> arrives, float seconds = LongestWay)
    {
        var pilot = new Pilot(hands);
        for (int frame = 0; frame < seconds * rate && !App.IsQuitting; frame++)
        {
            if (arrives(pilot))
                return Run(1);
            Run(1);
        }
        return false;
    }

    bool Set(string name, bool held)
    {
        if (name.StartsWith("Mouse", StringComparison.Ordinal) && Enum.TryParse(name["Mouse".Length..], out MouseButton button))
            _ = held ? hands.Buttons.Add(button) : hands.Buttons.Remove(button);
        else if (Enum.TryParse(name, out Key key))
            _ = held ? hands.Keys.Add(key) : hands.Keys.Remove(key);
        else
            return false;
        return true;
    }

    bool Tap(string name) => Set(name, held: true) && Run(1) && Set(name, held: false) && Run(1);

    bool Beside(float degrees)
    {
        (side ??= new SideView(drawing)).Angle = degrees;
        return true;
    }

    static bool Hurt(int whom, int who)
    {
        const int Deadly = 1000, Kestrel = 201101000;
        // Somebody may have been quicker.
        if (ObjManager.Instance.GetCharacterByPvpId(whom) is not { } victim)
            return true;
        victim.charData.beGod = false;
        victim.DoHurt(new HurtInfo { damage = Deadly, atkerPvpId = who, weaponId = Kestrel }, false, 0);
        return true;
    }

    /// <summary>To look round in peace. False where nobody has room, such as within a rock: what one sees there is nothing that players meet.</summary>
    bool Put(Player? whom, V3 place)
    {
        if (whom is null || !Room.ForSpine(place))
            return false;
        whom.charData.beGod = true;
        // Where he is seen between two logic frames is no place of his.
        ObjManager.Instance.PutBack();
        whom.GetCmdPart().On_Put(place);
        return Run(1);
    }

    /// <summary>In a direction from the middle, so many metres outside the wall; below 0 is inside.</summary>
    static V3? AtRing(float degrees, float beyond)
    {
        if (PoisonCircleManager.Instance?.FirstCircle is not { } ring)
            return null;
        V3 place = ring.OutterCenter + SimMath.Euler(0, degrees, 0) * new V3(0, 0, ring.OutterRadius + beyond);
        return Physics.Ray(place with { Y = Sky }, -V3.UnitY, out Hit ground, Sky, LayerHelper.GetGroundLayerMask()) ? ground.Point : null;
    }

    bool Type(string text)
    {
        hands.Text = text;
        return Run(1);
    }

    bool Move(V2 mouse, V2 wheel)
    {
        (hands.MouseMove, hands.Wheel) = (mouse, wheel);
        return Run(1);
    }

    /// <summary>A place is two numbers, counted from the top left as in a picture, or the name of a widget.</summary>
    bool Point(string[] place)
    {
        if (place is [var x, var y])
            hands.MousePosition = new V2(Number(x), App.ScreenSize.Y - Number(y));
        else if (place is [var name] && Node.Find(name)?.Get<UIRect>() is { } rect)
            hands.MousePosition = Middle(rect);
        else
            return false;
        return Run(1);
    }

    static V2 Middle(UIRect rect)
    {
        var corners = new V3[4];
        rect.Corners(corners);
        V3 middle = (corners[0] + corners[2]) / 2;
        return new V2(middle.X, middle.Y);
    }

    bool Store(string file)
    {
        File.WriteAllBytes(file, drawing.Screenshot().Png());
        return true;
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
