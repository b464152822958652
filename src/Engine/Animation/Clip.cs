namespace LastCamp.Engine;

/// <summary>A recorded movement of named nodes, a pose every thirtieth of a second.</summary>
public sealed class Clip : Asset
{
    /// <summary>Poses a second.</summary>
    public const float Rate = 30;

    const int Mark = 0x50494C43, Format = 2;

    /// <summary>Seconds; exact, whatever the number of poses.</summary>
    public float Length { get; set; }

    public bool Loop { get; set; }

    /// <summary>In order of time.</summary>
    public ClipEvent[] Events { get; set; } = [];

    public ClipTrack[] Tracks { get; set; } = [];

    /// <summary>Where the left and the right sole stand, as often as the nodes' poses; empty where nobody walks.</summary>
    public Sole[][] Soles { get; set; } = [];

    /// <summary>How fast the ground passes below while the soles stand on it, in metres a second.</summary>
    public V3 Pace { get; set; }

    /// <summary>Finds the pose before a time and how far the next one is reached.</summary>
    internal static (int Index, float Part) Find(float time, int count)
    {
        float at = MathF.Max(0, time * Rate);
        int i = Math.Min((int)at, count - 1);
        return (i, MathF.Min(1, at - i));
    }

    /// <summary>Reads what <see cref="Write"/> gave. Damaged data gives null and an error in the log.</summary>
    /// <param name="timesOnly">Leaves out the poses, for programs that show none.</param>
    public static Clip? Read(byte[] bytes, string place, bool timesOnly = false)
    {
        try
        {
            using var r = new BinaryReader(new MemoryStream(bytes));
            if (r.ReadInt32() != Mark || r.ReadInt32() != Format)
                throw new InvalidDataException("no clip of a known format");
            var clip = new Clip
            {
                Length = r.ReadSingle(),
                Loop = r.ReadBoolean(),
                Events = Items(r, static r => new ClipEvent(r.ReadSingle(), r.ReadString(), r.ReadInt32())),
            };
            if (timesOnly)
                return clip;
            clip.Tracks = Items(r, static r => new ClipTrack
            {
                Node = r.ReadString(),
                Places = Items(r, Vector),
                Turns = Items(r, static r => new Q(r.ReadSingle(), r.ReadSingle(), r.ReadSingle(), r.ReadSingle())),
                Scales = Items(r, Vector),
            });
            clip.Soles = Items(r, static r => Items(r, static r => new Sole { Place = Vector(r), Yaw = r.ReadSingle(), Pitch = r.ReadSingle(), Hold = r.ReadSingle() }));
            clip.Pace = Vector(r);
            if (clip.Soles.Length is not (0 or 2) || Array.Exists(clip.Soles, static s => s.Length == 0))
                throw new InvalidDataException("a body has two soles");
            return clip;
        }
        catch (Exception e) when (e is IOException or InvalidDataException or FormatException)
        {
            Log.Write(Level.Error, $"{place}(1): {e.Message}");
            return null;
        }
    }

    static V3 Vector(BinaryReader r) => new(r.ReadSingle(), r.ReadSingle(), r.ReadSingle());

    static T[] Items<T>(BinaryReader r, Func<BinaryReader, T> read)
    {
        int count = r.ReadInt32();
        // An item has at least four bytes; a damaged count must not ask for all memory.
        if (count < 0 || count > (r.BaseStream.Length - r.BaseStream.Position) / 4)
            throw new InvalidDataException("the clip is cut off");
        var items = new T[count];
        for (int i = 0; i < count; i++)
            items[i] = read(r);
        return items;
    }

    public byte[] Write()
    {
        using var memory = new MemoryStream();
        using var w = new BinaryWriter(memory);
        w.Write(Mark);
        w.Write(Format);
        w.Write(Length);
        w.Write(Loop);
        w.Write(Events.Length);
        foreach (ClipEvent e in Events)
        {
            w.Write(e.Time);
            w.Write(e.Method);
            w.Write(e.Value);
        }
        w.Write(Tracks.Length);
        foreach (ClipTrack t in Tracks)
        {
            w.Write(t.Node);
            Write(w, t.Places);
            w.Write(t.Turns.Length);
            foreach (Q q in t.Turns)
            {
                w.Write(q.X);
                w.Write(q.Y);
                w.Write(q.Z);
                w.Write(q.W);
            }
            Write(w, t.Scales);
        }
        w.Write(Soles.Length);
        foreach (Sole[] track in Soles)
        {
            w.Write(track.Length);
            foreach (Sole sole in track)
            {
                Write(w, sole.Place);
                w.Write(sole.Yaw);
                w.Write(sole.Pitch);
                w.Write(sole.Hold);
            }
        }
        Write(w, Pace);
        w.Flush();
        return memory.ToArray();
    }

    static void Write(BinaryWriter w, V3[] vectors)
    {
        w.Write(vectors.Length);
        foreach (V3 v in vectors)
            Write(w, v);
    }

    static void Write(BinaryWriter w, V3 v)
    {
        w.Write(v.X);
        w.Write(v.Y);
        w.Write(v.Z);
    }
}

/// <summary>Calls a method by name on the components of the animated node when the clip gets there.</summary>
public readonly record struct ClipEvent(float Time, string Method, int Value)
{
    public int Value { get; } = Value;

    /// <summary>The value as methods that are called by name take it, made once.</summary>
    internal object Boxed { get; } = Value;
}
