namespace LastCamp.Engine;

/// <summary>From where a camera looks in this frame, and what lies before it.</summary>
sealed class Viewpoint
{
    /// <summary>From here on, the eye was put elsewhere and did not move there, in metres a frame.</summary>
    const float Jump = 4;

    /// <summary>The nearest share of the depth range, less than a millimetre of the world: overlay cameras draw into it.</summary>
    const float Foremost = 0.01f;

    /// <summary>Shaders count seconds only so far, or their waves would lose exactness.</summary>
    const double ClockRound = 3600;

    V3 right, up;
    V2 size;

    internal Camera Camera { get; private set; } = null!;
    internal V3 Eye { get; private set; }
    internal V3 Forward { get; private set; }
    internal M4 ToClip { get; private set; }
    internal Frustum Frustum { get; private set; }
    internal bool Jumped { get; private set; }

    /// <summary>The share of the screen's height that a thing fills when it is as high as it is far, and for how much it counts when detail levels are chosen.</summary>
    internal float Height { get; private set; }
    internal float Zoom { get; private set; }

    internal void Look(Camera camera, V2 points, Tier tier, float detail = 1)
    {
        camera.Node.ReadPlace(out V3 eye, out Q turn, out _);
        M4 projection = camera.ProjectionFor(points.X, points.Y);
        M4 view = M4.Place(eye, turn, new V3(1, 1, -1)).Inverse();
        Jumped = SimMath.Distance(eye, Eye) > Jump;
        (Camera, Eye, size) = (camera, eye, points);
        Forward = SimMath.Rotate(turn, V3.UnitZ);
        right = SimMath.Rotate(turn, V3.UnitX) / projection.M11;
        up = SimMath.Rotate(turn, V3.UnitY) / projection.M22;
        Height = projection.M22 / 2;
        Zoom = Height * Quality.LodBias * tier.LevelBias * detail;
        ToClip = SimMath.Mul(view, projection);
        Frustum = Frustum.Of(ToClip);
    }

    internal bool Sees(int layer) => (Camera.Mask >> layer & 1) != 0;

    internal float DistanceTo(in Box box) => SimMath.Length(V3.Max(V3.Abs(Eye - box.Center) - box.Half, default));

    internal void Describe(ref FrameBlock frame)
    {
        frame.ToClip = ToClip;
        frame.Eye = new V4(Eye, (float)(Time.Seconds % ClockRound));
        frame.Right = new V4(right, Camera.Near);
        frame.Up = new V4(up, Camera.Far);
        frame.Forward = new V4(Forward, Camera.Focus);
        frame.Screen = new V4(size.X, size.Y, 1 / size.X, 1 / size.Y);
    }

    /// <summary>For one of several overlay cameras: all it sees is pressed into a thin slice of depth, the later the nearer.</summary>
    internal void DescribeInFront(ref FrameBlock frame, int place, int count)
    {
        Describe(ref frame);
        float half = Foremost / count, middle = -1 + half * (2 * (count - place) - 1);
        frame.ToClip = SimMath.Mul(ToClip, new M4 { M11 = 1, M22 = 1, M33 = half, M43 = middle, M44 = 1 });
    }
}
