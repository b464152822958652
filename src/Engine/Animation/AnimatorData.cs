namespace LastCamp.Engine;

/// <summary>The authored states of an animator, such as "C1.animator.json".</summary>
public sealed class AnimatorData : Record
{
    /// <summary>From the base upwards; each is laid over those below.</summary>
    public AnimatorLayer[] Layers = [];

    /// <summary>Parameters with their first values; others start at 0.</summary>
    public Dictionary<string, float> Parameters = [];
}

/// <summary>A part of the body, or a kind of movement, that has states of its own.</summary>
public sealed class AnimatorLayer
{
    public string Name = "";

    /// <summary>The parameter that speeds up this layer; none is 1.</summary>
    public string Speed = "";

    /// <summary>Its movement is added to that of the layers below instead of replacing it.</summary>
    public bool Additive;

    /// <summary>The bones it moves; none means all.</summary>
    public string[] Bones = [];

    public AnimatorState[] States = [];
}

/// <summary>Something a layer can do: one clip, the clip in a slot, or several clips blended by parameters.</summary>
public sealed class AnimatorState
{
    public string Name = "";
    public Clip? Clip;

    /// <summary>A named place that code fills with a clip; that clip wins.</summary>
    public string Slot = "";

    /// <summary>Up to two parameters that choose among the clips of <see cref="Blend"/>.</summary>
    public string[] By = [];

    public AnimatorBlend[] Blend = [];
}

/// <summary>A clip that counts fully where the parameters have these values.</summary>
public sealed class AnimatorBlend
{
    public float[] At = [];
    public Clip? Clip;
}
