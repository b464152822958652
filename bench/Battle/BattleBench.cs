/*
 * Joins one BattleSeries to the watchers that the options ask for. For each frame the series calls
 * back, and the person acts before the peer runs 1/fps seconds. Booted makes the watchers,
 * FrameRan feeds them, and after Run they report and are disposed; those not asked for stay null
 * and are skipped.
 */
using LastCamp.Game.DevTools;

namespace LastCamp.Bench;

/// <summary>Plays battles of bots without window, as fast as the machine can.</summary>
sealed class BattleBench : IBench
{
    public string Name => "battle";
    public string About => "whole battles of bots: --mode 10004 --map 0 --bots 10 --level 1 --seconds 0 --seed 1 --battles 1 --fps 15 --picture FILE --garbage --anew --own 2 --person none|new|good";

    public void Run(CommandLine options)
    {
        int rate = options.Number("fps", 15);
        using var peer = new Peer(new PeerSettings { MakesAnew = options.Has("anew") });
        using Peer.Scope _ = peer.Enter();
        Garbage? garbage = options.Has("garbage") ? new Garbage() : null;
        BattleCourse? course = null;
        RingToll? toll = null;
        Somebody? person = null;
        var series = new BattleSeries(options, () =>
        {
            person?.Play();
            peer.RunFrame(1.0 / rate);
        });
        series.Booted += () =>
        {
            course = options.Has("picture") ? new BattleCourse() : null;
            toll = new RingToll();
            person = options.Has("person") ? new Somebody(options.Text("person")) : null;
        };
        series.FrameRan += () =>
        {
            // Garbage counts only while the series calls itself warm.
            garbage?.Counts = series.IsWarm;
            course?.Seed = series.Seed;
            // Seed is set before Look, since Look writes it into what it notes.
            if (BattleSeries.Fights)
                course?.Look();
        };
        series.Run(rate);

        garbage?.Print();
        toll?.Tell();
        toll?.Dispose();
        person?.Tell();
        person?.Dispose();
        course?.Tell();
        course?.Save(options.Text("picture"));
        course?.Dispose();
    }
}
