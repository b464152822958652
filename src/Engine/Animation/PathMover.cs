namespace LastCamp.Engine;

/// <summary>Moves a node along authored points at an even speed, such as the camera before a round.</summary>
public sealed class PathMover : Component
{
    /// <summary>What moves; without one, the own node.</summary>
    public Node? Target;

    /// <summary>How long the whole way takes.</summary>
    public float Seconds = 1;

    /// <summary>The points with the way they look, in order.</summary>
    public Node?[] Points = [];

    public bool PlayOnStart;

    /// <summary>Seconds since the start of the way.</summary>
    public float At;

    public event Action? Ended;

    public bool Playing { get; private set; }

    protected internal override void OnStart()
    {
        if (PlayOnStart)
            Play();
    }

    /// <summary>Starts from <see cref="At"/>, or from the beginning when the way was over.</summary>
    public void Play()
    {
        if (!Alive())
            return;
        if (At >= Seconds)
            At = 0;
        Playing = true;
        Show();
    }

    public void Stop() => Playing = false;

    protected internal override void Tick()
    {
        if (!Playing)
            return;
        At = MathF.Min(At + Time.Delta, Seconds);
        Show();
        if (At < Seconds)
            return;
        Playing = false;
        Ended?.Invoke();
    }

    void Show()
    {
        Node moved = Target ? Target : Node;
        float way = 0;
        Node? last = null;
        foreach (Node? p in Points)
        {
            if (!p)
                continue;
            if (last)
                way += SimMath.Distance(last.Position, p.Position);
            last = p;
        }
        if (!last)
            return;

        float left = Seconds > 0 ? way * SimMath.Clamp01(At / Seconds) : way;
        Node? from = null;
        foreach (Node? p in Points)
        {
            if (!p)
                continue;
            if (from)
            {
                float step = SimMath.Distance(from.Position, p.Position);
                if (left <= step && step > 0)
                {
                    moved.Position = SimMath.Lerp(from.Position, p.Position, left / step);
                    moved.Rotation = SimMath.Slerp(from.Rotation, p.Rotation, left / step);
                    return;
                }
                left -= step;
            }
            from = p;
        }
        moved.Position = last.Position;
        moved.Rotation = last.Rotation;
    }
}
