/*
 * Plays events from small JSON banks inside a peer and checks which sounds start and end, and
 * where. One test swaps the device for a recorder and reads the order of starts and stops; the
 * other reads the calls back from Audio.Log. Banks can be loaded only after Audio.Stock has
 * supplied the files, and an event can be posted only while its bank is loaded.
 */
namespace LastCamp.Engine.Tests;

public class AudioTests
{
    /// <summary>
    /// Burst loops, so it lasts until something stops it. End stops it on the node it is posted to,
    /// while StopAll ends everything on all nodes. Step picks its clip by the value of the switch
    /// ground.
    /// </summary>
    const string Gun = """
        {"Events":[
         {"Name":"Burst","Sounds":[{"Loop":true,"Clips":["@Shot"]}]},
         {"Name":"End","Stops":["Burst"]},
         {"Name":"Step","Sounds":[{"Clips":["@Wood"],"When":{"ground":"Wood"}},{"Clips":["@Stone"],"When":{"ground":"Stone"}}]},
         {"Name":"StopAll","Stops":["*"],"Everywhere":true}]}
        """;

    sealed class Ears : ISoundDevice
    {
        public List<string> Heard = [];

        public void Start(Voice voice) => Heard.Add($"{voice.Clip?.Name} at {voice.At!.Name}");

        public void Stop(Voice voice)
        {
            Heard.Add($"end {voice.Clip?.Name} at {voice.At!.Name}");
            // Start never marks a voice as over, so here even a clip that does not loop goes on
            // until it is stopped.
            voice.Over = true;
        }
    }

    /// <summary>
    /// The clips hold a single letter and no sound, which is enough because the recorder looks at
    /// names alone.
    /// </summary>
    static TestFolder Content()
    {
        var folder = new TestFolder();
        folder.Write("gun.bnk", Gun);
        folder.Write("voice.bnk", """{"Events":[{"Name":"Hello"}]}""");
        folder.Write("voice.Chinese.bnk", """{"Events":[{"Name":"Nihao"}]}""");
        foreach (string clip in new[] { "Shot", "Wood", "Stone" })
            folder.Write($"Resources/{clip}.wav", "x");
        return folder;
    }

    [Fact]
    public void Events_start_sounds_by_switch_and_end_others_on_their_node()
    {
        using TestFolder folder = Content();
        using var test = new TestPeer(folder.Path);
        using (test.Peer.Enter())
        {
            var ears = new Ears();
            test.Peer.Get<AudioFront>().Device = ears;
            Audio.Stock(folder.Files);
            Audio.Load("gun");
            Node a = new("a"), b = new("b");
            void Post(string ev, Node at) => Assert.NotEqual(0u, Audio.Post(Audio.Id(ev), at));

            Post("Burst", a);
            Post("Burst", b);
            Post("End", a);
            // No ground is set yet, so neither clip fits: the post still returns an id, but
            // nothing is heard.
            Post("Step", a);
            Audio.Switch("ground", "Stone", a);
            Post("Step", a);
            Post("StopAll", a);
            // End at a leaves the Shot at b running; StopAll, posted at a as well, reaches it.
            Assert.Equal(["Shot at a", "Shot at b", "end Shot at a", "Stone at a", "end Stone at a", "end Shot at b"], ears.Heard);
            Assert.Equal(0u, Audio.Post(Audio.Id("Nothing"), a));

            ears.Heard.Clear();
            Post("Burst", a);
            // Unloading ends the bank's running sounds and forgets its events, so the post below
            // returns 0.
            Audio.Unload("gun");
            Assert.Equal("end Shot at a", ears.Heard[^1]);
            Assert.Equal(0u, Audio.Post(Audio.Id("Burst"), a));
            Assert.Empty(test.Problems);
        }
    }

    [Fact]
    public void Banks_are_found_by_language_and_every_call_can_be_read_back()
    {
        using TestFolder folder = Content();
        folder.Write("broken.bnk", "{");
        using var test = new TestPeer(folder.Path);
        using (test.Peer.Enter())
        {
            var node = new Node("n");
            // Without Stock there is nothing to load from, and both attempts log a problem: a
            // failed load is tried and reported anew.
            Audio.Load("voice");
            Audio.Load("voice");
            Assert.Equal(2, test.Problems.Count);

            Audio.Recording = true;
            Audio.Stock(folder.Files);
            Audio.Language = "Chinese";
            Audio.Load("voice");
            Audio.Load("broken");
            Audio.Post(Audio.Id("Nihao"), node);
            Audio.Parameter("sfx_vol", 0.5f);
            // Recording began after the two early loads, so they are missing. The broken bank is
            // listed although its load fails, and it alone brings the problems from 2 to 3.
            Assert.Equal(["load voice", "load broken", "post Nihao at n", "parameter sfx_vol 0.5"], Audio.Log);
            Assert.Equal(3, test.Problems.Count);
        }
    }
}
