namespace LastCamp.Game.Objects;

/// <summary>One running shake.</summary>
public sealed class ShockData
{
    struct Swing
    {
        internal float power, amplitude, direction, offset;
        internal bool over;

        /// <summary>How far the node moves along this axis now.</summary>
        internal float Move(float left, float elapsed, float decay)
        {
            if (over)
                return 0;
            if (left <= 0)
            {
                over = true;
                return -offset;
            }
            if (amplitude == 0)
                return 0;
            float rest = MathF.Max(0, amplitude - (power * elapsed + 0.5f * decay * elapsed * elapsed)), before = offset;
            offset = rest * direction;
            direction = -direction;
            return offset - before;
        }
    }

    /// <summary>Sine and cosine of a right angle come out this far from 0.</summary>
    const float Nothing = 1e-5f;

    bool backToStartPos;
    V3 startPos;
    Swing across, up;
    float decay, skip, time, startTime, wait;

    internal void Start(int id, IWorldObject target, float power, float angle, float time, int frequency, float decay, bool backToStartPos)
    {
        this.id = id;
        gameobj = target;
        this.decay = decay;
        this.backToStartPos = backToStartPos;
        startTime = wait = 0;
        float a = angle % 360 * SimMath.Radians;
        across = new Swing { power = Part(power, SimMath.Cos(a)), direction = Side() };
        up = new Swing { power = Part(power, SimMath.Sin(a)), direction = Side() };
        if (decay != 0)
        {
            float end = -across.power / decay;
            across.amplitude = across.power * end + 0.5f * decay * end * end;
            if (end == 0)
                end = -up.power / decay;
            up.amplitude = up.power * end + 0.5f * decay * end * end;
            this.time = MathF.Min(time, end);
        }
        else
        {
            (across.amplitude, up.amplitude) = (across.power, up.power);
            across.power = up.power = 0;
            this.time = time;
        }
        skip = frequency == 1 ? 0 : this.time / 2;
        if (backToStartPos && Seen is { } node)
            startPos = node.LocalPosition;
    }

    // Of a thing in the battle only its body shakes: where it stands is not for show.
    Node? Seen => (gameobj is ObjBase thing ? thing.ViewGameObj : gameobj?.trans) is { } node && node != null ? node : null;

    public int id { get; private set; }
    public IWorldObject? gameobj { get; private set; }

    static float Part(float power, float share) => MathF.Abs(share) < Nothing ? 0 : MathF.Abs(power * share);

    // Which side comes first is never drawn from the seeded numbers: it is only seen.
    static float Side() => Chance.ShownInt(0, 2) == 0 ? -1 : 1;

    /// <summary>False when it has ended.</summary>
    internal bool Step(float dt)
    {
        time -= dt;
        startTime += dt;
        if (wait > 0)
        {
            wait -= dt;
            return true;
        }
        if (gameobj is not { isDead: false })
            return false;
        float x = across.Move(time, startTime, decay), y = up.Move(time, startTime, decay);
        if (Seen is { } node)
            node.Position += node.Right * x + node.Up * y;
        wait = skip;
        return !(across.over && up.over);
    }

    internal void End()
    {
        if (backToStartPos && Seen is { } node)
            node.LocalPosition = startPos;
        gameobj = null;
    }
}
