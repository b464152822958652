namespace LastCamp.Engine;

/// <summary>Sparks, smoke, dust: many small pictures that live for a moment. Colours and sizes run from their first value to their last.</summary>
public sealed class Particles : Renderer
{
    /// <summary>A node that got farther in one frame was put there, and leaves no trail on the way.</summary>
    const float LongestTrail = 12;

    struct One
    {
        internal V3 At, Speed;
        internal float Age, Life, Size, Turn, Spin;
    }

    /// <summary>New ones a second.</summary>
    public float Rate;

    /// <summary>New ones at once when it starts.</summary>
    public int Burst;

    /// <summary>Seconds until the first ones come.</summary>
    public float Delay;

    /// <summary>For how long new ones come, in seconds; 0 is for ever.</summary>
    public float Duration;

    public bool PlayOnStart = true;
    public ParticleShape Look;

    /// <summary>How long each one lives, in seconds, between these two.</summary>
    public V2 Life = new(0.5f, 1);

    /// <summary>How fast they start, between these two.</summary>
    public V2 Speed;

    /// <summary>How far their way strays from the node's forward axis, in degrees, between these two; 180 is backwards.</summary>
    public V2 Spread = new(0, 20);

    /// <summary>Half the edge of the cube in which they begin.</summary>
    public float Area;

    /// <summary>The radius of the circle around the forward axis on which they begin.</summary>
    public float Circle;

    /// <summary>Half as wide at birth, at the end, and by what share each one differs. What grows does so quickly at first.</summary>
    public float Size = 0.1f, EndSize = 0.2f, SizeSpread = 0.3f;

    public Color Color = Color.White, EndColor = Color.Clear;

    /// <summary>The share of its life in which each one appears, and that until which it keeps its first colour.</summary>
    public float FadeIn, Hold;

    /// <summary>0 covers what is behind, 1 adds its light to it.</summary>
    public float Glow;

    /// <summary>Metres a second squared; below 0 they rise.</summary>
    public float Gravity;

    /// <summary>How strongly air slows them down, per second.</summary>
    public float Drag;

    /// <summary>Degrees a second at most, to either side.</summary>
    public float Spin;

    /// <summary>Degrees a second by which local ones circle the forward axis.</summary>
    public float Swirl;

    /// <summary>Drawn along their way, as long as they fly in so many seconds.</summary>
    public float Streak;

    /// <summary>They move with the node, not behind it.</summary>
    public bool Local;

    /// <summary>They lie across the forward axis instead of facing the camera.</summary>
    public bool Flat;

    /// <summary>They begin with their top up, not turned by chance.</summary>
    public bool Upright;

    /// <summary>The node stands on the ground, into which they fade instead of being cut off by it.</summary>
    public bool Grounded;

    One[] all = [];
    Box reached;
    V3 lastPlace;
    int count;
    float owed, playedFor;
    bool burstDue;
    Dice dice;

    public bool Playing { get; private set; }

    /// <summary>How many there are now.</summary>
    public int Count => count;

    public override Box Bounds => count > 0 ? reached : base.Bounds;

    /// <summary>The first ones come with the next picture, so whoever starts an effect may place it afterwards.</summary>
    public void Play()
    {
        if (Playing)
            return;
        Playing = burstDue = true;
        playedFor = -Delay;
    }

    public void Stop() => Playing = false;

    public void Restart()
    {
        Playing = false;
        count = 0;
        owed = 0;
        Play();
    }

    protected override void OnCreate()
    {
        Shadows = Shadows.Off;
        dice = new Dice((uint)Node.Id * 2654435761);
        all = new One[Burst + (Rate > 0 ? (int)(Rate * Life.Y) + 2 : 0)];
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        if (PlayOnStart && !Peer.Current.Headless)
            Restart();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Playing = false;
        count = 0;
    }

    /// <summary>Lets time pass. New ones come last, so that even the shortest flash is seen on a slow screen.</summary>
    internal void Advance(float dt)
    {
        if (count == 0 && !Playing)
            return;
        Move(dt);
        if (Playing)
            Emit(dt);
        Measure();
    }

    void Move(float dt)
    {
        float kept = MathF.Exp(-Drag * dt), share = Drag > 0 ? (1 - kept) / Drag : dt;
        V3 fall = new(0, -Gravity * dt, 0);
        (float sin, float cos) = MathF.SinCos(Swirl * SimMath.Radians * dt);
        for (int i = 0; i < count;)
        {
            ref One p = ref all[i];
            p.Age += dt;
            if (p.Age >= p.Life)
            {
                p = all[--count];
                continue;
            }
            p.At += p.Speed * share;
            p.Speed = p.Speed * kept + fall;
            p.Turn += p.Spin * dt;
            if (Swirl != 0)
                p.At = new V3(p.At.X * cos - p.At.Y * sin, p.At.X * sin + p.At.Y * cos, p.At.Z);
            i++;
        }
    }

    void Emit(float dt)
    {
        playedFor += dt;
        if (playedFor < 0)
            return;
        V3 place = Local ? default : Node.Position;
        if (burstDue || SimMath.Distance(place, lastPlace) > LongestTrail)
            lastPlace = place;
        owed += Rate * dt;
        int some = (int)owed + (burstDue ? Burst : 0);
        owed -= (int)owed;
        if (count + some > all.Length)
            Array.Resize(ref all, Math.Max(count + some, all.Length * 2));
        for (int i = 1; i <= some; i++)
            Add(lastPlace + (place - lastPlace) * i / some);
        lastPlace = place;
        burstDue = false;
        if (Rate == 0 || (Duration > 0 && playedFor >= Duration))
            Playing = false;
    }

    void Add(V3 from)
    {
        (float sin, float cos) = MathF.SinCos(dice.Next() * MathF.Tau);
        float away = Between(Spread) * SimMath.Radians;
        V3 outwards = new(cos, sin, 0), way = V3.UnitZ * MathF.Cos(away) + outwards * MathF.Sin(away);
        V3 start = outwards * Circle + new V3(Signed(), Signed(), Signed()) * Area;
        all[count++] = new One
        {
            At = from + (Local ? start : Node.DirToWorld(start)),
            Speed = (Local ? way : Node.DirToWorld(way)) * Between(Speed),
            Life = MathF.Max(0.01f, Between(Life)),
            Size = 1 + Signed() * SizeSpread,
            Turn = Upright ? 0 : dice.Next() * MathF.Tau,
            Spin = Signed() * Spin * SimMath.Radians,
        };
    }

    void Measure()
    {
        Moved = true;
        V3 min = new(float.MaxValue), max = new(float.MinValue);
        for (int i = 0; i < count; i++)
        {
            V3 at = Local ? Node.ToWorld(all[i].At) : all[i].At;
            min = V3.Min(min, at);
            max = V3.Max(max, at);
        }
        V3 margin = new(MathF.Max(Size, EndSize) * (1 + SizeSpread) * SimMath.Largest(Node.WorldScale) + Streak * Speed.Y);
        reached = Box.Between(min - margin, max + margin);
    }

    internal void Show(SpriteList into)
    {
        if (count == 0)
            return;
        float scale = SimMath.Largest(Node.WorldScale), level = Flat ? SpriteList.TurnOf(Node.Forward, Node.Up) : 0;
        for (int i = 0; i < count; i++)
        {
            ref One p = ref all[i];
            float t = p.Age / p.Life, left = 1 - t, grown = EndSize > Size ? 1 - left * left * left : t;
            Color color = Color.Lerp(Color, EndColor, t > Hold ? (t - Hold) / (1 - Hold) : 0);
            into.Add(new SpriteList.Sprite
            {
                At = Local ? Node.ToWorld(p.At) : p.At,
                Size = (Size + (EndSize - Size) * grown) * p.Size * scale,
                Lies = Flat ? SpriteList.Lying.Flat : Streak > 0 ? SpriteList.Lying.Streak : SpriteList.Lying.Facing,
                Way = Flat ? Node.Forward : (Local ? Node.DirToWorld(p.Speed) : p.Speed) * Streak,
                Floor = Grounded ? Node.Position.Y : SpriteList.NoFloor,
                Color = t < FadeIn ? color with { A = color.A * t / FadeIn } : color,
                Shape = (int)Look,
                Turn = p.Turn + level,
                Age = t,
                Glow = Glow,
            });
        }
    }

    float Between(V2 range) => range.X + (range.Y - range.X) * dice.Next();
    float Signed() => dice.Next() * 2 - 1;
}
