namespace LastCamp.Engine;

/// <summary>A recorded movement of bones or of any named nodes.</summary>
public sealed class Clip : Asset
{
    /// <summary>Seconds.</summary>
    public float Length { get; set; }

    public bool Loop { get; set; }
    public ClipEvent[] Events { get; set; } = [];
}

/// <summary>Calls a method by name on the components of the animated node when the clip gets there.</summary>
public readonly record struct ClipEvent(float Time, string Method, int Value);
