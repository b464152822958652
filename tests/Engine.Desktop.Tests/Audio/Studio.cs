using System.IO.Compression;
using LastCamp.Engine.Tests;

namespace LastCamp.Engine.Desktop.Tests;

/// <summary>A listener at the origin, a small bank of plain tones, and all that the mixer has made of them.</summary>
sealed class Studio : IDisposable
{
    public const double ShotSeconds = 0.075;

    const string Bank = """
        {"Events":[
         {"Name":"Tone","Sounds":[{"Play":"Tone","Loop":true,"Near":3,"Far":40,"Dulling":12}]},
         {"Name":"Wind","Sounds":[{"Play":"Tone","Loop":true,"Yields":true,"Channel":"amb_vol"}]},
         {"Name":"Blast","Sounds":[{"Play":"Silence","Near":15,"Far":260,"HushesWithin":30}]},
         {"Name":"Bang","Sounds":[{"Play":"Tone","Near":12,"Far":900,"Travels":true,"Sway":0.03}]},
         {"Name":"Thud","Sounds":[{"Play":"Tone","Near":12,"Far":900,"Travels":true}]},
         {"Name":"Step","Sounds":[{"Play":"Tone","Level":-40,"Near":3,"Far":40,"KeptWithin":15}]},
         {"Name":"Mark","Sounds":[{"Play":"Tone","Spacing":0.03}]},
         {"Name":"Shrill","Sounds":[{"Play":"Shrill"}]},
         {"Name":"Burst","Sounds":[{"Play":"Burst","Loop":true,"Shots":8,"Near":12,"Far":900,"Travels":true}]},
         {"Name":"End","Stops":["Burst","Tone"]}]}
        """;

    readonly TestFolder folder = new();
    readonly TestPeer test = new();
    readonly Mixer mixer;
    readonly List<V2> heard = new(Mixer.Rate * 20);
    double now;

    public Studio()
    {
        folder.Write("tones.bnk", Bank);
        using (ZipArchive pack = ZipFile.Open(Path.Combine(folder.Path, "tones.clips"), ZipArchiveMode.Create))
        {
            Add(pack, "Tone", 1, static t => Math.Sin(Math.Tau * 200 * t) / 2);
            Add(pack, "Silence", 1, static _ => 0);
            // Its samples miss its peaks by 3 dB.
            Add(pack, "Shrill", 1, static t => Math.Sin(Math.Tau * (Mixer.Rate / 4 * t + 0.125)) * Math.Min(1, t * 200));
            Add(pack, "Burst", 8 * ShotSeconds, static t => Math.Exp(-(t + 1e-9) % ShotSeconds / 0.01) * 0.8);
        }
        using Peer.Scope _ = Enter();
        mixer = new SoundStage(test.Peer).Mixer;
        Audio.Stock(folder.Files);
        Audio.Load("tones");
        new Node("Ears").Add<Listener>();
    }

    public IEnumerable<Voice> Playing => test.Peer.Get<AudioFront>().Voices.Where(static v => !v.Over);

    public Peer.Scope Enter() => test.Peer.Enter();

    public static Node Post(string ev, float x = 0, float z = 0) => Post(ev, new Node(ev) { Position = new V3(x, 0, z) });

    public static Node Post(string ev, Node at)
    {
        Audio.Post(Audio.Id(ev), at);
        return at;
    }

    public void Frame(double seconds)
    {
        test.Run(1, seconds);
        for (now += seconds; heard.Count < now * Mixer.Rate;)
            heard.AddRange(mixer.Next());
    }

    /// <summary>Lets time pass at 50 frames a second, and gives what was heard in it.</summary>
    public V2[] Listen(double seconds)
    {
        int from = heard.Count;
        for (int i = 0; i < Math.Round(seconds * 50); i++)
            Frame(0.02);
        return [.. heard[from..]];
    }

    public V2[] All => [.. heard];

    public void Dispose()
    {
        test.Dispose();
        folder.Dispose();
    }

    static void Add(ZipArchive pack, string name, double seconds, Func<double, double> wave)
    {
        short[] samples = [.. Enumerable.Range(0, (int)Math.Round(seconds * Mixer.Rate)).Select(i => (short)(wave((double)i / Mixer.Rate) * short.MaxValue))];
        using Stream to = pack.CreateEntry($"{name}/0").Open();
        to.Write(SamplePacker.Pack(samples, 1, Mixer.Rate));
    }
}
