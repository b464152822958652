/*
 * Gathers the clips written in the files below one folder and turns each into Movements, which
 * give a ControlPose for a time. The constructor fills both dictionaries, and nothing changes them
 * afterwards. Movements goes through the holds and directions that a clip asks for, and Movement
 * makes one for each pair out of a gait, a named curve, keys or another clip. Mistakes in the
 * sources are complained about where they stand, and the movement concerned is left out.
 */
using System.Globalization;

namespace LastCamp.ContentBuilder;

/// <summary>The authored clips of a skeleton: which there are, and what moves in them.</summary>
sealed class ClipBook
{
    internal const string Ending = ".clips.json";

    /// <summary>The poses that clips start from by name.</summary>
    const string Poses = "assets/Ani/C1/_Poses.json";

    /// <summary>Gaits are made for every 45 degrees.</summary>
    internal static ReadOnlySpan<int> Directions => [0, 45, 90, 135, 180, -135, -90, -45];

    readonly Workbench bench;
    readonly Dictionary<string, string> poses = [];
    readonly Dictionary<string, SourceValue> clips = [];

    /// <param name="folder">Where the files lie.</param>
    internal ClipBook(Workbench bench, string folder)
    {
        this.bench = bench;
        if (bench.Json(Poses)?.Members is { } named)
        {
            // Kept as unread text until a clip uses it, so poses may name each other whatever
            // their order. One without text changes nothing.
            foreach ((string name, SourceValue pose) in named)
                poses[name] = pose.Text ?? "";
        }
        foreach (string file in bench.Below(folder, Ending))
        {
            foreach ((string name, SourceValue clip) in bench.Json(file)?.Members ?? [])
            {
                // The first clip of a name stays, so each name has one file and ClipStep builds it
                // for that file alone.
                if (!clips.TryAdd(name, clip))
                    clip.Complain($"there are two clips '{name}'");
            }
        }
    }

    internal IEnumerable<string> Names => clips.Keys;

    /// <summary>
    /// The lookups by name index the dictionary directly and throw for an unknown clip, so a name
    /// that doesn't come from Names has to be asked for here first.
    /// </summary>
    internal bool Has(string clip) => clips.ContainsKey(clip);

    /// <summary>There is one for each direction.</summary>
    internal bool IsGait(string clip) => clips[clip]["gait"] is not null;

    /// <summary>There is one for each kind of thing in the hands.</summary>
    internal bool HasHolds(string clip) => clips[clip]["holds"]?.Truth == true || IsGait(clip);

    /// <summary>One of the poses that clips start from.</summary>
    internal ControlPose? Named(string pose) => new ControlPose().With(pose, poses.GetValueOrDefault, text => bench.Error(new Place(Poses, 1), text));

    internal string FileOf(string clip) => clips[clip].File;

    /// <summary>All movements that a clip is made of; empty after telling what is wrong.</summary>
    internal List<Movement> Movements(string name)
    {
        var made = new List<Movement>();
        // A clip without holds is made for the first hold only, one that is no gait for direction
        // 0 only. A gait gives eight movements for each hold.
        foreach (Hold hold in HasHolds(name) ? Hold.All : Hold.All[..1])
        {
            foreach (int direction in IsGait(name) ? Directions : [0])
            {
                if (Movement(name, direction, hold) is { } movement)
                    made.Add(movement);
            }
        }
        return made;
    }

    /// <summary>
    /// Direction 0 adds nothing and the others count from 0 to 359: "Walk" at -45 becomes
    /// "Walk_315", then comes the suffix of the hold.
    /// </summary>
    internal static string NameOf(string clip, int direction, Hold hold) => (direction == 0 ? clip : $"{clip}_{(direction + 360) % 360}") + hold.Suffix;

    Movement? Movement(string name, int direction, Hold hold)
    {
        SourceValue source = clips[name];
        var r = new Recipe(source);
        float length = r.Number("length", 1);
        if (r.Text("like", "") is { Length: > 0 } model)
            return Like(model, name, length, r);
        // Both poses are needed before anything else is made: the clip's own, and the same one
        // with the changes of the hold on top.
        if (Pose(new ControlPose(), r.Text("pose", "STAND READY"), source) is not { } start || Pose(start, hold.Pose, source) is not { } held)
            return null;
        Func<float, ControlPose>? at;
        V3 pace = default;
        if (r.Part("gait") is { } ways)
        {
            var gait = new Gait(ways);
            // The cycle takes the place of the clip's "length", so the times of events are worked
            // out from it too.
            length = gait.Cycle;
            // Speed 2 at 90 degrees gives about (2, 0, 0), to the right.
            pace = SimMath.Euler(0, direction, 0) * new V3(0, 0, gait.Speed);
            float facing = r.Number("facing", 10);
            // Who carries nothing big runs with loose shoulders.
            ControlPose carried = hold.Suffix == "" ? start : hold.Replace(start, held);
            at = t => gait.At(carried, t / length % 1, direction, facing, hold.Swings);
            ways.Close();
        }
        else
        {
            at = r.Text("curve", "") switch
            {
                "" => Keyed(r, start, source),
                var curve => Curves.Find(curve, start, length, r.Number("strength", 1), source),
            };
            // Replace runs on each finished pose and not once on the start, because keys and
            // curves may change the same controls again.
            if (at is { } plain && hold.Suffix != "")
                at = t => hold.Replace(plain(t), held);
        }
        ControlPose? over = r.Text("over", "") is { Length: > 0 } below ? Pose(new ControlPose(), below, source) : null;
        // A pace other than zero makes a gait loop and be late whatever its flags say. Other clips
        // move straight ahead at their "speed", or stay in place without one.
        var movement = at is null ? null : new Movement
        {
            Name = NameOf(name, direction, hold),
            Length = length,
            At = at,
            Loop = r.Truth("loop") || pace != default,
            Blade = r.Truth("blade") || hold.Blade,
            Late = r.Truth("late") || pace != default,
            Pace = pace != default ? pace : new V3(0, 0, r.Number("speed", 0)),
            Over = over,
            Events = [.. r.Items("events").Select(e => Event(e, length)).OrderBy(e => e.Time)],
        };
        // The result isn't needed here, as HasHolds takes this flag from the source itself.
        r.Truth("holds");
        r.Close();
        return movement;
    }

    /// <summary>Another clip, done in more or less time.</summary>
    Movement? Like(string model, string name, float length, Recipe r)
    {
        r.Close();
        // A model that is itself "like" another is refused, so Like can't go round in circles, not
        // even for a clip that names itself.
        if (!Has(model) || clips[model]["like"] is not null)
        {
            r.Source.Complain($"there is no clip '{model}' with a movement of its own");
            return null;
        }
        // Only direction 0 and the first hold of the model are taken.
        return Movement(model, 0, Hold.All[0])?.Lasting(name, length);
    }

    Func<float, ControlPose>? Keyed(Recipe r, ControlPose start, SourceValue source)
    {
        // Each key is a time and what changes until then; "@" begins anew from the clip's own pose.
        IReadOnlyList<SourceValue> keys = r.Items("keys");
        if (keys.Count == 0)
            return _ => start;
        // One curve for each control, with time and value in turn: two keys give time, value,
        // time, value.
        float[][] curves = new float[(int)Control.Count][];
        for (int c = 0; c < curves.Length; c++)
            curves[c] = new float[keys.Count * 2];
        ControlPose pose = start;
        for (int k = 0; k < keys.Count; k++)
        {
            string[] parts = (keys[k].Text ?? "").Split(' ', 2);
            if (!float.TryParse(parts[0], NumberStyles.Float, CultureInfo.InvariantCulture, out float time))
            {
                keys[k].Complain("a key begins with its time");
                return null;
            }
            string changes = parts.Length > 1 ? parts[1] : "";
            bool anew = changes.StartsWith('@');
            if (Pose(anew ? start : pose, anew ? changes[1..] : changes, keys[k]) is not { } next)
                return null;
            pose = next;
            for (int c = 0; c < curves.Length; c++)
                (curves[c][2 * k], curves[c][2 * k + 1]) = (time, pose[c]);
        }
        return t =>
        {
            var now = new ControlPose();
            for (int c = 0; c < curves.Length; c++)
                now[c] = KeyCurve.At(t, curves[c]);
            return now;
        };
    }

    ControlPose? Pose(ControlPose start, string changes, SourceValue at) => start.With(changes, poses.GetValueOrDefault, at.Complain);

    static ClipEvent Event(SourceValue e, float length)
    {
        // The time is a share: 0.5 in a clip of 3 seconds is 1.5. The number loses its fraction.
        if (e.Items is [{ Number: { } time }, { Text: { } method }, { Number: { } value }])
            return new ClipEvent((float)time * length, method, (int)value);
        e.Complain("an event is [share of the clip, method, number]");
        return default;
    }
}
