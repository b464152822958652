using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

/// <summary>A peer's banks, switches and playing sounds, and the device behind them if there is one.</summary>
public sealed class AudioFront
{
    readonly Dictionary<string, SoundBank> banks = [];
    readonly Dictionary<uint, SoundEvent> events = [];
    readonly Dictionary<string, float> parameters = [];
    readonly ConditionalWeakTable<Node, Dictionary<string, string>> switches = [];
    readonly Dictionary<Sound, int> lastClip = [];
    readonly List<Voice> voices = [];
    readonly List<string> folders = [];
    readonly ClipPacks packs = new();
    uint lastId;

    /// <summary>None on a headless program and on a machine without sound.</summary>
    public ISoundDevice? Device { get; set; }

    /// <summary>What plays now; a voice that is over is used again.</summary>
    public IReadOnlyList<Voice> Voices => voices;

    /// <summary>From where sounds are heard.</summary>
    public Node? Ears { get; internal set; }

    internal List<string> Log { get; } = [];
    internal bool Recording { get; set; }
    internal string Language { get; set; } = "";

    internal static uint IdOf(string name)
    {
        uint hash = 2166136261;
        foreach (char c in name)
            hash = (hash * 16777619) ^ char.ToLowerInvariant(c);
        return hash;
    }

    internal void AddPath(string folder)
    {
        folders.Add(folder);
        packs.Add(folder);
    }

    internal void Load(string bank)
    {
        if (Recording)
            Log.Add($"load {bank}");
        if (banks.ContainsKey(bank))
            return;
        if (FindFile(bank) is not { } file)
        {
            Engine.Log.Write(Level.Warning, $"There is no sound bank '{bank}'");
            return;
        }
        if (Read(file) is not { } loaded)
            return;
        foreach (Sound s in loaded.Events.SelectMany(static e => e.Sounds))
        {
            if (s.Play != "" && s.Clips.Length == 0)
                s.Clips = Device is null ? [] : packs.Find(s.Play);
        }
        banks[bank] = loaded;
        foreach (SoundEvent e in loaded.Events)
            events[IdOf(e.Name)] = e;
    }

    // Voices are spoken in the chosen language; everything else lies beside the languages.
    string? FindFile(string bank)
    {
        foreach (string folder in folders)
        {
            foreach (string file in (ReadOnlySpan<string>)[Path.Combine(folder, Language, bank + ".bnk"), Path.Combine(folder, bank + ".bnk")])
            {
                if (File.Exists(file))
                    return file;
            }
        }
        return null;
    }

    static SoundBank? Read(string file)
    {
        try
        {
            if (SourceReader.Read(File.ReadAllBytes(file), file) is not { } source)
                return null;
            var bank = new SoundBank();
            new ValueCompiler(near: null).Fill(bank, source);
            return bank;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Engine.Log.Write(Level.Error, $"{file}(1): {e.Message}");
            return null;
        }
    }

    internal void Unload(string bank)
    {
        if (Recording)
            Log.Add($"unload {bank}");
        if (!banks.Remove(bank, out SoundBank? gone))
            return;
        foreach (SoundEvent e in gone.Events)
        {
            // Another bank may have brought its own event of that name.
            if (events.GetValueOrDefault(IdOf(e.Name)) == e)
                events.Remove(IdOf(e.Name));
            Stop(IdOf(e.Name), at: null);
        }
    }

    internal void ClearBanks()
    {
        if (Recording)
            Log.Add("clear");
        banks.Clear();
        events.Clear();
        lastClip.Clear();
        Stop(ev: 0, at: null);
    }

    internal uint Post(uint ev, Node at)
    {
        if (!events.TryGetValue(ev, out SoundEvent? known))
        {
            if (Recording)
                Log.Add($"post unknown {ev} at {at.Name}");
            return 0;
        }
        if (Recording)
            Log.Add($"post {known.Name} at {at.Name}");
        foreach (string stopped in known.Stops)
            Stop(stopped == "*" ? 0 : IdOf(stopped), known.Everywhere ? null : at);

        uint id = NextId();
        foreach (Sound s in known.Sounds)
        {
            if (Fits(s, at))
                Start(id, ev, at, Choose(s), s, s.Loop, s.Volume);
        }
        return id;
    }

    internal uint NextId() => ++lastId;

    bool Fits(Sound sound, Node at)
    {
        if (sound.When.Count == 0)
            return true;
        if (!switches.TryGetValue(at, out Dictionary<string, string>? states))
            return false;
        foreach ((string group, string state) in sound.When)
        {
            if (!states.TryGetValue(group, out string? now) || now != state)
                return false;
        }
        return true;
    }

    SoundClip? Choose(Sound sound)
    {
        int count = sound.Clips.Length;
        if (count < 2)
            return count == 0 ? null : sound.Clips[0];
        int last = lastClip.GetValueOrDefault(sound, -1);
        int next = last < 0 ? Chance.ShownInt(0, count) : (last + Chance.ShownInt(1, count)) % count;
        lastClip[sound] = next;
        return sound.Clips[next];
    }

    internal Voice Start(uint id, uint ev, Node at, SoundClip? clip, Sound? sound, bool loop, float volume)
    {
        Voice? voice = null;
        foreach (Voice v in voices)
        {
            if (v.Over)
            {
                voice = v;
                break;
            }
        }
        if (voice is null)
            voices.Add(voice = new Voice());
        voice.Id = id;
        voice.Event = ev;
        voice.At = at;
        voice.Clip = clip;
        voice.Sound = sound;
        voice.Loop = loop;
        voice.Volume = volume;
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

    /// <summary>Ends what an event started, 0 being every event, at one node or at all.</summary>
    internal void Stop(uint ev, Node? at)
    {
        foreach (Voice v in voices)
        {
            if (!v.Over && (ev == 0 || v.Event == ev) && (at is null || ReferenceEquals(v.At, at)))
                Stop(v);
        }
    }

    internal void Switch(string group, string state, Node at)
    {
        if (Recording)
            Log.Add($"switch {group} {state} at {at.Name}");
        switches.GetOrCreateValue(at)[group] = state;
    }

    internal void Parameter(string name, float value)
    {
        if (Recording)
            Log.Add(FormattableString.Invariant($"parameter {name} {value}"));
        parameters[name] = value;
        Device?.Parameter(name, value);
    }

    /// <summary>The last value of a parameter; 1 before it was ever set.</summary>
    public float Parameter(string name) => parameters.GetValueOrDefault(name, 1);
}
