namespace LastCamp.Engine;

/// <summary>What a single particle looks like.</summary>
public enum ParticleShape
{
    /// <summary>Smoke and dust.</summary>
    Puff,

    /// <summary>A soft point of light.</summary>
    Glow,

    /// <summary>The flames of a shot.</summary>
    Flash,

    /// <summary>A growing ring.</summary>
    Ring,

    /// <summary>A splinter, a leaf, a piece of paper.</summary>
    Chip,
}

/// <summary>Sparks, smoke, dust: many small pictures that live for a moment. Colours and sizes run from their first value to their last.</summary>
public sealed class Particles : Renderer
{
    struct One
    {
        internal V3 At, Speed;
        internal float Age, Life, Size, Turn, Spin;
    }

    /// <summary>New ones a second.</summary>
    public float Rate;

    /// <summary>New ones at once when it starts.</summary>
    public int Burst;

    /// <summary>For how long new ones come, in seconds; 0 is for ever.</summary>
    public float Duration;

    public bool PlayOnStart = true;
    public ParticleShape Look;

    /// <summary>How long each one lives, in seconds, between these two.</summary>
    public V2 Life = new(0.5f, 1);

    /// <summary>How fast they start along the node's forward axis, between these two.</summary>
    public V2 Speed = new(1, 2);

    /// <summary>How far they stray from that axis, in degrees; 180 is everywhere.</summary>
    public float Spread = 20;

    /// <summary>The radius of the ball in which they begin.</summary>
    public float Area;

    /// <summary>Half as wide at birth, at the end, and by what share each one differs.</summary>
    public float Size = 0.1f, EndSize = 0.2f, SizeSpread = 0.3f;

    public Color Color = Color.White, EndColor = Color.Clear;

    /// <summary>0 covers what is behind, 1 adds its light to it.</summary>
    public float Glow;

    /// <summary>Metres a second squared; below 0 they rise.</summary>
    public float Gravity;

    /// <summary>The share of speed that air takes in a second.</summary>
    public float Drag;

    /// <summary>Degrees a second at most, to either side.</summary>
    public float Spin;

    /// <summary>Drawn along their way, as long as they fly in so many seconds.</summary>
    public float Streak;

    /// <summary>They move with the node, not behind it.</summary>
    public bool Local;

    /// <summary>Speed is multiplied by it; for those who steer an effect.</summary>
    public float SpeedFactor { get; set; } = 1;

    One[] all = [];
    int count;
    float owed, playedFor;
    uint random;

    public bool Playing { get; private set; }

    /// <summary>Some are still to be seen.</summary>
    public bool Visible => count > 0;

    public override Box Bounds => new(Node.Position, new V3(MathF.Max(1, Life.Y * Speed.Y + MathF.Max(Size, EndSize) + Area)));

    public void Play()
    {
        if (Playing)
            return;
        Playing = true;
        playedFor = 0;
        Add(Burst);
    }

    public void Stop() => Playing = false;

    public void Restart()
    {
        Playing = false;
        count = 0;
        owed = 0;
        Play();
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        random = (uint)Node.Id * 2654435761 | 1;
        if (PlayOnStart && !Peer.Current.Headless)
            Restart();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Playing = false;
        count = 0;
    }

    /// <summary>Lets time pass for all of them.</summary>
    internal void Advance(float dt)
    {
        if (Playing)
        {
            playedFor += dt;
            owed += Rate * dt;
            Add((int)owed);
            owed -= (int)owed;
            if (Duration > 0 && playedFor >= Duration)
                Playing = false;
        }
        float kept = MathF.Max(0, 1 - Drag * dt);
        for (int i = 0; i < count;)
        {
            ref One p = ref all[i];
            p.Age += dt;
            if (p.Age >= p.Life)
            {
                all[i] = all[--count];
                continue;
            }
            p.Speed = p.Speed * kept - new V3(0, Gravity * dt, 0);
            p.At += p.Speed * dt;
            p.Turn += p.Spin * dt;
            i++;
        }
    }

    internal void Show(SpriteList into)
    {
        float scale = SimMath.Largest(Node.WorldScale);
        for (int i = 0; i < count; i++)
        {
            ref One p = ref all[i];
            float t = p.Age / p.Life;
            V3 at = Local ? Node.ToWorld(p.At) : p.At, way = Streak > 0 ? (Local ? Node.DirToWorld(p.Speed) : p.Speed) * Streak : default;
            into.Add(at, (Size + (EndSize - Size) * t) * p.Size * scale, way, Color.Lerp(Color, EndColor, t), (int)Look, p.Turn, t, Glow);
        }
    }

    void Add(int some)
    {
        if (some <= 0)
            return;
        if (count + some > all.Length)
            Array.Resize(ref all, Math.Max(count + some, all.Length * 2));
        V3 forward = Local ? V3.UnitZ : Node.Forward, from = Local ? default : Node.Position;
        V3 side = SimMath.Normalize(SimMath.Cross(MathF.Abs(forward.Y) > 0.9f ? V3.UnitX : V3.UnitY, forward)), up = SimMath.Cross(forward, side);
        for (int i = 0; i < some; i++)
        {
            float away = Unit() * Spread * SimMath.Radians, round = Unit() * MathF.Tau;
            V3 way = forward * MathF.Cos(away) + (side * MathF.Cos(round) + up * MathF.Sin(round)) * MathF.Sin(away);
            all[count++] = new One
            {
                At = from + (Area > 0 ? new V3(Unit() * 2 - 1, Unit() * 2 - 1, Unit() * 2 - 1) * Area : default),
                Speed = way * (Speed.X + (Speed.Y - Speed.X) * Unit()) * SpeedFactor,
                Life = MathF.Max(0.01f, Life.X + (Life.Y - Life.X) * Unit()),
                Size = 1 + (Unit() * 2 - 1) * SizeSpread,
                Turn = Unit() * MathF.Tau,
                Spin = (Unit() * 2 - 1) * Spin * SimMath.Radians,
            };
        }
    }

    float Unit()
    {
        random ^= random << 13;
        random ^= random >> 17;
        random ^= random << 5;
        return (random & 0xFFFFFF) / 16777216f;
    }
}
