namespace LastCamp.Engine;

/// <summary>
/// A map's own wind, besides what <see cref="Look"/> tells of every wind. Its shaders are compiled with more words, so all other maps pay nothing for it.
/// </summary>
public record struct Breeze()
{
    static readonly int Gusts = Shader.Id("_Gusts"), Trembling = Shader.Id("_Trembling");

    /// <summary>How fast gusts come and how wide they are; 1 is usual.</summary>
    public float GustSpeed = 1, GustWidth = 1;

    /// <summary>Leaves and blades tremble so far, in metres, so often in a second, and differently from one metre to the next.</summary>
    public float Tremble, TremblePace = 1, TrembleDensity = 3;

    /// <summary>The share of the usual distance up to which single blades of grass are drawn.</summary>
    public float GrassReach = 1;

    /// <summary>Colours show how strongly the wind moves each place: from blue, which stands still, to red.</summary>
    public bool IsShown;

    internal readonly Variant Variant => Variant.Breeze | (IsShown ? Variant.WindView : Variant.None);

    internal readonly void Describe(Painter painter)
    {
        painter.Global(Gusts, new V4(GustSpeed, 1 / MathF.Max(GustWidth, 0.01f), 0, 0));
        painter.Global(Trembling, new V4(Tremble, TremblePace * MathF.Tau, TrembleDensity, 0));
    }
}
