namespace LastCamp.Engine;

/// <summary>Adds passes of its own to what cameras draw: outlines, blurs, overlays.</summary>
public abstract class Feature
{
    /// <summary>Called for each camera in each frame.</summary>
    public abstract void AddPasses(PassQueue queue, Camera camera);
}

/// <summary>One step of drawing a camera's picture.</summary>
public abstract class Pass
{
    public abstract void Run(PassContext x);
}

/// <summary>A camera's passes of this frame, in the order of their places, then as they were added.</summary>
public sealed class PassQueue
{
    public const int First = 0, AfterOpaque = 300, BeforeTransparent = 450, AfterTransparent = 500, Last = 1000;

    readonly List<(int At, Pass Pass)> passes = [];

    /// <summary>Nobody will see this picture: features add every pass they might ever need, so that its shaders are ready then.</summary>
    public bool WarmsUp { get; private set; }

    internal int Count => passes.Count;

    internal (int At, Pass Pass) this[int place] => passes[place];

    /// <summary>0 before all, 300 after what is solid, 450 before what is transparent, 500 after it; later ones work on the finished colours.</summary>
    public void Add(int at, Pass pass)
    {
        int place = passes.Count;
        while (place > 0 && passes[place - 1].At > at)
            place--;
        passes.Insert(place, (at, pass));
    }

    internal void Begin(bool warmsUp)
    {
        WarmsUp = warmsUp;
        passes.Clear();
    }
}

/// <summary>Which of the visible renderers a pass draws.</summary>
public struct Filter()
{
    public int MinQueue, MaxQueue = 5000;

    /// <summary>Layers of nodes.</summary>
    public int Layers = -1;

    /// <summary>At least one of these bits of <see cref="Renderer.RenderLayers"/>.</summary>
    public uint RenderLayers = uint.MaxValue;

    /// <summary>No farther from the eye than so many metres.</summary>
    public float Reach = float.MaxValue;
}
