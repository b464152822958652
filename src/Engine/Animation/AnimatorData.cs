namespace LastCamp.Engine;

/// <summary>The authored states of an animator, such as "C1.animator.json".</summary>
public sealed class AnimatorData : Record
{
    /// <summary>From the base upwards; each is laid over those below.</summary>
    public AnimatorLayer[] Layers = [];

    /// <summary>Parameters with their first values; others start at 0.</summary>
    public Dictionary<string, float> Parameters = [];

    /// <summary>Names of the bones that layers blend, each after the one it hangs on. Without any, clips move nodes one over the other.</summary>
    public string[] Bones = [];

    /// <summary>The parameter that chooses among the clips of a state by <see cref="AnimatorBlend.For"/>.</summary>
    public string Kind = "";

    readonly Dictionary<Clip, int[]> maps = [];

    /// <summary>For each track of a clip the bone it moves, or -1.</summary>
    internal int[] MapOf(Clip clip)
    {
        if (!maps.TryGetValue(clip, out int[]? map))
            maps[clip] = map = Array.ConvertAll(clip.Tracks, t => Array.IndexOf(Bones, t.Node));
        return map;
    }
}

/// <summary>A part of the body, or a kind of movement, that has states of its own.</summary>
public sealed class AnimatorLayer
{
    public string Name = "";

    /// <summary>The parameter that speeds up this layer; none is 1.</summary>
    public string Speed = "";

    /// <summary>Its movement is added to that of the layers below instead of replacing it.</summary>
    public bool Additive;

    /// <summary>The bones it moves, with all that hang on them; none means all.</summary>
    public string[] Bones = [];

    /// <summary>A bone that keeps the direction it has in the clip, whatever the hips below it do.</summary>
    public string Steady = "";

    /// <summary>Seconds; even a state that is asked for at once takes this long to come in.</summary>
    public float ShortestFade;

    public AnimatorState[] States = [];
}

/// <summary>Something a layer can do: one clip, the clip in a slot, or several clips blended by parameters.</summary>
public sealed class AnimatorState
{
    public string Name = "";
    public Clip? Clip;

    /// <summary>A named place that code fills with a clip; that clip wins.</summary>
    public string Slot = "";

    /// <summary>Two parameters, to the right and ahead, whose direction chooses among the clips of <see cref="Blend"/>.</summary>
    public string[] By = [];

    public AnimatorBlend[] Blend = [];

    /// <summary>Seconds in which the layer lets go after the clip's end; 0 keeps the last pose.</summary>
    public float Release;
}

/// <summary>A clip that counts fully where the parameters point this way.</summary>
public sealed class AnimatorBlend
{
    public float[] At = [];

    /// <summary>The values of the animator's <see cref="AnimatorData.Kind"/> it is for; none is for all.</summary>
    public int[] For = [];

    public Clip? Clip;
}
