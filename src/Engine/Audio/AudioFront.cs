namespace LastCamp.Engine;

/// <summary>A peer's banks, switches and playing sounds, and the device behind them if there is one.</summary>
public sealed class AudioFront
{
    // Room for a whole battle, so that nothing has to grow in it.
    const int UsualBanks = 64, UsualEvents = 1024, UsualSwitches = 1024, UsualVoices = 96;

    readonly SoundShelf shelf = new();
    readonly Dictionary<string, SoundBank> banks = [];
    readonly Dictionary<uint, SoundEvent> events = [];
    readonly Dictionary<uint, string> recordedNames = [];
    readonly Dictionary<string, float> parameters = [];
    readonly Dictionary<(Node At, string Group), string> switches = [];
    readonly List<Voice> voices = [];
    uint lastId;

    /// <summary>None on a headless program. It has to be there before the files are stocked, or their sounds are not read.</summary>
    public ISoundDevice? Device { get; set; }

    /// <summary>What plays now; a voice that is over is used again.</summary>
    public IReadOnlyList<Voice> Voices => voices;

    /// <summary>From where sounds are heard.</summary>
    public Node? Ears { get; set; }

    internal List<string> Log { get; } = [];
    internal bool Recording { get; set; }
    internal string Language { get; set; } = "";

    internal uint Id(params ReadOnlySpan<string> name)
    {
        uint hash = 2166136261;
        foreach (string part in name)
        {
            foreach (char c in part)
                hash = (hash * 16777619) ^ char.ToLowerInvariant(c);
        }
        if (Recording)
            recordedNames[hash] = string.Concat(name!);
        return hash;
    }

    internal bool Stock((string Name, string Path)[] files)
    {
        if (!shelf.Fill(files, withClips: Device is not null))
            return false;
        if (banks.Count > 0)
            ClearBanks();
        banks.EnsureCapacity(UsualBanks);
        events.EnsureCapacity(UsualEvents);
        switches.EnsureCapacity(UsualSwitches);
        while (voices.Count < UsualVoices)
            voices.Add(new Voice());
        return true;
    }

    internal void Load(string name)
    {
        if (Recording)
            Log.Add($"load {name}");
        if (banks.ContainsKey(name))
            return;
        if (!shelf.Holds(name, Language, out SoundBank? bank))
            Engine.Log.Write(Level.Warning, $"There is no sound bank '{name}'");
        if (bank is null)
            return;
        banks[name] = bank;
        foreach (SoundEvent e in bank.Events)
        {
            events[Id(e.Name)] = e;
            foreach (Sound s in e.Sounds)
            {
                if (s.Clips.Length == 0)
                    s.Clips = shelf.VersionsOf(s.Play);
            }
        }
    }

    internal void Unload(string name)
    {
        if (Recording)
            Log.Add($"unload {name}");
        if (!banks.Remove(name, out SoundBank? gone))
            return;
        foreach (SoundEvent e in gone.Events)
        {
            uint id = Id(e.Name);
            // Another bank may have brought its own event of that name.
            if (events.GetValueOrDefault(id) == e)
                events.Remove(id);
            Stop(id, at: null);
        }
    }

    internal void ClearBanks()
    {
        if (Recording)
            Log.Add("clear");
        banks.Clear();
        events.Clear();
        Stop(ev: 0, at: null);
        foreach (((Node At, string Group) place, _) in switches)
        {
            if (!place.At)
                switches.Remove(place);
        }
    }

    internal uint Post(uint ev, Node at)
    {
        if (!events.TryGetValue(ev, out SoundEvent? known))
        {
            if (Recording)
                Log.Add($"post unknown {recordedNames.GetValueOrDefault(ev)} at {at.Name}");
            return 0;
        }
        if (Recording)
            Log.Add($"post {known.Name} at {at.Name}");
        foreach (string stopped in known.Stops)
            Stop(stopped == "*" ? 0 : Id(stopped), known.Everywhere ? null : at);

        uint id = NextId();
        foreach (Sound s in known.Sounds)
        {
            // Two programs may share these sounds, each with a clock of its own.
            bool rests = s.RestsUntil - Time.RealSeconds is > 0 and var wait && wait <= s.Spacing;
            if (!Fits(s, at) || Loops(s, at) || rests)
                continue;
            s.RestsUntil = Time.RealSeconds + s.Spacing;
            Start(id, ev, at, Choose(s), s, s.Loop, volume: 1);
        }
        return id;
    }

    internal uint NextId() => ++lastId;

    internal void Shoot(Node at)
    {
        foreach (Voice v in voices)
        {
            if (!v.Over && v.Loop && ReferenceEquals(v.At, at))
                v.Shots++;
        }
    }

    bool Fits(Sound sound, Node at)
    {
        foreach ((string group, string state) in sound.When)
        {
            if (switches.GetValueOrDefault((at, group), "") != state)
                return false;
        }
        return true;
    }

    /// <summary>Asked for again, a loop simply goes on.</summary>
    bool Loops(Sound sound, Node at)
    {
        foreach (Voice v in voices)
        {
            if (!v.Over && v.Loop && v.Sound == sound && ReferenceEquals(v.At, at))
                return true;
        }
        return false;
    }

    static SoundClip? Choose(Sound sound)
    {
        int count = sound.Clips.Length;
        if (count == 0)
            return null;
        sound.Last = sound.Last < 0 ? Chance.ShownInt(0, count) : (sound.Last + Chance.ShownInt(1, count)) % count;
        return sound.Clips[sound.Last];
    }

    internal Voice Start(uint id, uint ev, Node at, SoundClip? clip, Sound? sound, bool loop, float volume)
    {
        Voice? voice = voices.Find(static v => v.Over);
        if (voice is null)
            voices.Add(voice = new Voice());
        voice.Id = id;
        voice.Event = ev;
        voice.At = at;
        voice.Clip = clip;
        voice.Sound = sound;
        voice.Loop = loop;
        voice.Volume = volume;
        voice.Shots = 1;
        // Without a device nobody tells when a sound is over; only loops are worth remembering.
        voice.Over = Device is null && !loop;
        Device?.Start(voice);
        return voice;
    }

    internal void Stop(Voice voice)
    {
        if (voice.Over)
            return;
        if (Device is null)
            voice.Over = true;
        else
            Device.Stop(voice);
    }

    internal void StopLoops(Node at)
    {
        foreach (Voice v in voices)
        {
            if (v.Loop && ReferenceEquals(v.At, at))
                Stop(v);
        }
    }

    /// <summary>Ends what an event started, 0 being every event, at one node or at all.</summary>
    void Stop(uint ev, Node? at)
    {
        foreach (Voice v in voices)
        {
            if ((ev == 0 || v.Event == ev) && (at is null || ReferenceEquals(v.At, at)))
                Stop(v);
        }
    }

    internal void Switch(string group, string state, Node at)
    {
        if (Recording)
            Log.Add($"switch {group} {state} at {at.Name}");
        switches[(at, group)] = state;
    }

    internal void Parameter(string name, float value)
    {
        if (Recording)
            Log.Add(FormattableString.Invariant($"parameter {name} {value}"));
        parameters[name] = value;
    }

    /// <summary>The last value of a parameter; 1 before it was ever set.</summary>
    public float Parameter(string name) => parameters.GetValueOrDefault(name, 1);
}
