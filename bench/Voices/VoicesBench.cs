using System.Diagnostics;
using System.Runtime.InteropServices;
using LastCamp.Bench.Camp;
using LastCamp.Tests;

namespace LastCamp.Bench.Voices;

/// <summary>
/// Three games in a camp, over a bad network: Ada speaks to Bo, who is in her team, first in the lobby and then in a battle. Cleo must not hear
/// her. Then the camp passes on the speech of a hundred.
/// </summary>
sealed class VoicesBench : IBench
{
    const int Port = 21800, Brawl = 10004, MicrophoneRate = 44100, TapeRate = 48000;
    const int Talkers = 100, TollSeconds = 15;
    const int PieceSeconds = 3, StepsASecond = 200, MostLateSteps = StepsASecond;
    const int FrameSize = 2 * sizeof(float);
    const double Silence = 0.001;

    static readonly TimeSpan Patience = TimeSpan.FromMinutes(4);

    public string Name => "voices";
    public string About => "--seconds 24 --loss 5 [--keep folder] [--quick]: who hears whom, how soon and how well, at a loss in percent; what 100 talkers cost a camp";

    public void Run(CommandLine options)
    {
        foreach (int hearers in options.Has("quick") ? (ReadOnlySpan<int>)[] : [4, 14])
        {
            (double cores, double heard) = RelayToll.Take(Talkers, hearers, TollSeconds);
            Measure.Print($"{Talkers}-talkers-{hearers}-hearers", cores, "cores");
            Measure.Print($"heard-by-each-{hearers}", heard, "packets/s");
        }
        string folder = options.Has("keep") ? Directory.CreateDirectory(options.Text("keep")).FullName : Directory.CreateTempSubdirectory("voices-").FullName;
        Talk(folder, options.Number("seconds", 24), options.Number("loss", 5) / 100.0);
        if (!options.Has("keep"))
            Directory.Delete(folder, recursive: true);
    }

    static void Talk(string folder, int seconds, double loss)
    {
        using var camp = new CampProcess(Port, "--wait", "4");
        camp.Open().GetAwaiter().GetResult();
        using var wire = new Client.Tests.Relay(Port, loss);
        short[] said = Speech.Say(10 * seconds, seed: 5, MicrophoneRate);
        File.WriteAllBytes(Path.Combine(folder, "Ada.raw"), MemoryMarshal.AsBytes(said.AsSpan()));
        var clock = Stopwatch.StartNew();
        using Caller ada = new(clock, folder, "Ada", Ada(wire.Port, seconds)), bo = new(clock, folder, "Bo", Bo(wire.Port)), cleo = new(clock, folder, "Cleo", Cleo(wire.Port));
        Caller[] all = [ada, bo, cleo];
        while (ada.Reached("end") is not { } end || clock.Elapsed.TotalSeconds < end + 1)
        {
            if (all.Any(static caller => caller.HasEnded) || clock.Elapsed > Patience)
            {
                Measure.Fail($"It has come to nothing. Ada's last phase was {ada.Phase}, Bo's {bo.Phase}, Cleo's {cleo.Phase}.");
                return;
            }
            ada.Said.Look();
            Array.ForEach(all, static caller => caller.Heard.Look());
            Thread.Sleep(2);
        }
        // Only finished tapes can be read.
        Array.ForEach(all, static caller => caller.End());
        Judge("lobby", said, ada, bo, cleo);
        Judge("battle", said, ada, bo, cleo);
    }

    static IEnumerable<string> Enter(string name, int port) =>
    [
        "until ViewHelper.isOpen('Login')",
        $"lua Backend.enter('{name}') Backend.set('mode', {Brawl}) SettingService.allSound.set(0)",
        $"lua Link.open('127.0.0.1:{port}', function() if not Flow.running then ViewHelper.showView('Lobby') end end)",
        "until Link.state == 'on' and ViewHelper.isOpen('Lobby')",
        "lua print('phase inside')",
    ];

    static IEnumerable<string> Ada(int port, int seconds) =>
    [
        .. Enter("Ada", port),
        "lua function invite() PeopleService.here(function(all) for _, one in ipairs(all) do if one.NickName == 'Bo' then TeamService.invite(one.FriendUid) end end end) end",
        "lua function gather() if Time.RealSeconds > (again or 0) then again = Time.RealSeconds + 3 invite() end return TeamService.inTeam() end",
        "until gather()",
        "wait 1",
        .. Speak("lobby", seconds),
        "until TeamService.awaited() == ''",
        "lua print('phase ready')",
        "lua TeamService.look()",
        "until ViewHelper.isOpen('HUD') and HudValues.Read().Round.Running",
        "wait 2",
        .. Speak("battle", seconds),
        "lua print('phase end')",
        "wait 600",
    ];

    static string[] Speak(string where, int seconds) =>
        [$"lua print('phase {where}')", "hold C", $"wait {seconds}", $"lua print('phase {where}-over')", "release C", "wait 1"];

    static IEnumerable<string> Bo(int port) =>
    [
        .. Enter("Bo", port),
        "lua Link.hear('TeamInvitePush', function(push) TeamService.join(push.TeamId) end)",
        "until TeamService.inTeam()",
        "lua TeamService.ready(true)",
        "lua print('phase ready')",
        "wait 600",
    ];

    // He looks for a battle when the others do, and meets them there.
    static IEnumerable<string> Cleo(int port) =>
    [
        .. Enter("Cleo", port),
        "lua function askWhoPlays() PeopleService.here(function(all) for _, one in ipairs(all) do plays = plays or one.UserStatus == 'USER_STATUS_PLAYING' end end) end",
        "lua function follow() if Time.RealSeconds > (again or 0) then again = Time.RealSeconds + 1 askWhoPlays() end return plays end",
        "until follow()",
        "lua TeamService.look()",
        "until ViewHelper.isOpen('HUD')",
        "wait 600",
    ];

    static void Judge(string where, short[] said, Caller speaker, Caller mate, Caller stranger)
    {
        if (speaker.Reached(where) is not { } from || speaker.Reached($"{where}-over") is not { } to)
        {
            Measure.Fail($"Nobody has spoken in the {where}.");
            return;
        }
        double[] spoken = Loudness(said.Select(static s => s / 32768f), MicrophoneRate), got = Loudness(ReadTape(mate.Tape), TapeRate);
        List<double> likeness = [], delays = [];
        for (int piece = 0; (piece + 1) * PieceSeconds * MicrophoneRate <= said.Length; piece++)
        {
            if (TimeOf(piece) is not { } begins || TimeOf(piece + 1) is not { } ends || begins < from || ends > to || mate.Heard.LengthAt(begins) is not { } length)
                continue;
            int start = (int)(length / FrameSize / TapeRate * StepsASecond), steps = PieceSeconds * StepsASecond;
            (double best, int late) = Enumerable.Range(0, MostLateSteps).Where(late => start + late + steps <= got.Length)
                .Select(late => (Speech.Likeness(spoken.AsSpan(piece * steps, steps), got.AsSpan(start + late, steps)), late)).Max();
            Measure.Print($"{where}-piece-{likeness.Count + 1}", best, $"alike, {1000 * late / StepsASecond} ms late");
            likeness.Add(best);
            delays.Add((double)late / StepsASecond);
        }
        if (likeness.Count == 0)
        {
            Measure.Fail($"Nothing was recorded in the {where}.");
            return;
        }
        Measure.Print($"{where}-likeness", likeness.Average(), $"of {likeness.Count} pieces, the worst {likeness.Min():0.000}");
        Measure.Print($"{where}-delay", 1000 * delays.Order().ElementAt(delays.Count / 2), $"ms, the longest {1000 * delays.Max():0}");
        (double first, double last) = (stranger.Heard.LengthAt(from) ?? 0, stranger.Heard.LengthAt(to) ?? 0);
        double[] overheard = Loudness(ReadTape(stranger.Tape).Take((int)last / FrameSize).Skip((int)first / FrameSize), TapeRate);
        Measure.Print($"{where}-stranger", overheard.Count(static step => step > Silence) / (double)StepsASecond, "s of sound heard by Cleo");

        double? TimeOf(int piece) => speaker.Said.TimeOf((double)piece * PieceSeconds * MicrophoneRate * sizeof(short), after: from);
    }

    /// <summary>The loudness of 20 ms around each step.</summary>
    static double[] Loudness(IEnumerable<float> sound, int rate)
    {
        const int Around = StepsASecond / Speech.StepsASecond;
        double[] powers = [.. sound.Chunk(rate / StepsASecond).Select(static part => part.Average(static v => (double)v * v))];
        return [.. Enumerable.Range(0, Math.Max(0, powers.Length - Around)).Select(i => Math.Sqrt(powers.AsSpan(i, Around).ToArray().Average()))];
    }

    /// <summary>One side of what was heard; both are alike.</summary>
    static IEnumerable<float> ReadTape(string file)
    {
        byte[] bytes = File.ReadAllBytes(file);
        for (int at = 0; at + FrameSize <= bytes.Length; at += FrameSize)
            yield return BitConverter.ToSingle(bytes, at);
    }
}
