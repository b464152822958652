using LastCamp.Game;
using LastCamp.Game.Bots;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Lets people look all round from places everywhere on a map, and names those where the view is pressed into the own head.</summary>
sealed class EyesBench : IBench
{
    const int Rate = 15, Told = 40, Directions = 16;

    /// <summary>In logic frames: for standing still somewhere, and for the rig to come to rest.</summary>
    const int Settling = 3, Easing = 20;

    const float SamePlace = 2, Head = 1.7f;

    /// <summary>Nearer than this, nothing of the own body is seen.</summary>
    const float Near = 0.5f;

    /// <summary>Where the line of aim passes the head's middle nearer than this, the head covers the crosshair.</summary>
    const float Covers = 0.25f;

    static ReadOnlySpan<int> Pitches => [0, 25, -15];

    /// <summary>How far the rig is from the head's middle, and how far its line of aim passes by it.</summary>
    readonly record struct View(V3 At, int Yaw, float Away, float Past);

    public string Name => "eyes";
    public string About => "[--map 7] [--bots 40] [--seconds 60] [--seed 1] [--at x,z,radius]: where on a map somebody's view is pressed into his own head, and how often his head covers the crosshair, half of the time while he fires";

    public void Run(CommandLine options)
    {
        using var peer = new Peer();
        using Peer.Scope _ = peer.Enter();
        Landings? landings = null;
        List<View> pressed = [];
        int frame = 0, views = 0, covered = 0;
        var series = new BattleSeries(options, () => peer.RunFrame(1.0 / Rate));
        series.FrameRan += () =>
        {
            if (!BattleSeries.Fights)
                return;
            landings ??= Landings.On(options);
            bool looks = ++frame % Settling == 0;
            foreach (Player player in ObjManager.Instance.GetCharOnList())
            {
                if (player.IsDeadState())
                    continue;
                AIManager.Instance.PausedAI(player.charData.PvpId);
                player.charData.beGod = true;
                if (!looks)
                    continue;
                if (frame > Settling)
                {
                    foreach (View view in LookRound(player, frame / Settling))
                    {
                        views++;
                        covered += view.Past < Covers ? 1 : 0;
                        if (view.Away < Near)
                            pressed.Add(view);
                    }
                }
                player.GetCmdPart().On_Put(StandingPlace(landings));
            }
        };
        series.Run(Rate);

        foreach (IGrouping<V3, View> place in pressed.GroupBy(static view => V3.Round(view.At / SamePlace)).OrderByDescending(static g => g.Count()).Take(Told))
        {
            View worst = place.MinBy(static view => view.Away);
            string yaws = string.Join(' ', place.Select(static view => view.Yaw).Distinct().Order());
            Console.WriteLine(FormattableString.Invariant($"{place.Count()} times at {worst.At.X:0.0} {worst.At.Y:0.0} {worst.At.Z:0.0}, {worst.Away:0.00} m from the head; looking {yaws}"));
        }
        Measure.Print("views", views, "");
        Measure.Print("pressed", 100.0 * pressed.Count / Math.Max(1, views), "%");
        Measure.Print("crosshair-covered", 100.0 * covered / Math.Max(1, views), "%");
    }

    /// <summary>Who is put into a rock sees nothing but his head.</summary>
    static V3 StandingPlace(Landings landings)
    {
        while (true)
        {
            V3 place = landings.Next();
            if (Room.ForBody(place))
                return place;
        }
    }

    static IEnumerable<View> LookRound(Player player, int turn)
    {
        CameraCtrl rig = player.cameraCtrl;
        V3 at = player.trans.Position, head = at + new V3(0, Head, 0);
        if (turn % 2 == 0)
            rig.ResetTargetOffsets();
        else
            player.setCameraAimingOffset(false);
        for (int i = 0; i < Directions; i++)
        {
            int yaw = i * 360 / Directions;
            rig.cameraFocusType = GameEnum.CameraFocusType.Null;
            rig.SetHV(yaw, Pitches[turn / 2 % Pitches.Length]);
            for (int step = 0; step < Easing; step++)
                rig.doLateUpdate();
            V3 way = head - rig.Node.Position;
            float ahead = MathF.Max(0, SimMath.Dot(way, rig.Node.Forward));
            yield return new View(at, yaw, SimMath.Length(way), SimMath.Length(way - rig.Node.Forward * ahead));
        }
    }
}
