namespace LastCamp.Game.Render;

/// <summary>
/// Lets the viewer feel his shots: each widens the picture for a moment, and the rig's quick steps between rest and aim become a slow glide.
/// The rig is the aim, so only the camera within it moves, along the line of sight, and only while a picture is drawn.
/// </summary>
public sealed class ShotCamera
{
    /// <summary>The point of the body from which the way to the eye is measured.</summary>
    static readonly V3 Neck = new(0, 1.5f, 0);

    const float GlideSeconds = 0.55f, Nearest = 1.3f, Room = 0.2f, Noticed = 0.01f;

    /// <summary>For each degree that the gun rolls the view: the share by which the picture widens, and metres that the camera moves back.</summary>
    const float Widens = 0.027f, PushesBack = 0.035f;

    const float MostWidening = 0.053f, Fades = 13;

    /// <summary>So far ahead no leaf may be, not even when something behind pushes the camera into the own head.</summary>
    const float LeastClearing = 1.5f;

    /// <summary>Leaves make room so far before him, too: a tree that he stands at would fill half of the picture.</summary>
    const float ClearedBefore = 0.8f;

    float kick, distance, speed;
    Player? followed;
    Camera? moved;
    V3 place;
    float fieldOfView;

    /// <summary>Called once by programs with a window.</summary>
    public static void Install()
    {
        ShotCamera own = Peer.Current.Get<ShotCamera>();
        Drawing drawing = Peer.Current.Get<Drawing>();
        drawing.FrameBegins += own.Shift;
        drawing.FrameEnds += own.PutBack;
    }

    /// <summary>The viewer has fired a gun that rolls the view by so many degrees.</summary>
    public static void Kick(float roll) => Peer.Current.Get<ShotCamera>().kick = roll;

    void Shift()
    {
        if (CameraManager.Instance is not { cam: { } camera } || !camera)
            return;
        if (CameraManager.Instance.target is not { isRecycleState: false } viewed || !viewed.isCamTarget() || viewed.IsDeadState())
        {
            followed = null;
            return;
        }
        // The gun before the eye hangs on the rig, and a camera behind the rig would be behind the gun's sight.
        bool sight = viewed.charData.isScopeAiming;
        float back = Glide(viewed, sight) + (sight ? 0 : kick * PushesBack);
        (moved, place, fieldOfView) = (camera, camera.Node.LocalPosition, camera.Fov);
        camera.Node.LocalPosition = place - new V3(0, 0, back);
        camera.Fov = fieldOfView * (1 + MathF.Min(kick * Widens, MostWidening));
        if (viewed.GetCurStateID() == GameEnum.CharState.Char_Swimming)
            KeepDry(camera.Node);
        camera.Clearing = MathF.Max(LeastClearing, SimMath.Dot(viewed.nodeTrans.Position + Neck - camera.Node.Position, camera.Node.Forward) + ClearedBefore);
    }

    /// <summary>A swimmer who looks up would see the lake from below.</summary>
    static void KeepDry(Node eye)
    {
        const float Above = 0.3f, Deepest = 4;
        V3 at = eye.Position;
        if (Physics.Ray(at + new V3(0, Deepest, 0), -V3.UnitY, out Hit surface, Deepest + Above, LayerHelper.WaterLayerMask))
            eye.Position = at with { Y = surface.Point.Y + Above };
    }

    /// <summary>How far the camera still is behind its rig.</summary>
    float Glide(Player viewed, bool sight)
    {
        Node rig = viewed.cameraCtrl.Node;
        float goal = SimMath.Dot(viewed.nodeTrans.Position + Neck - rig.Position, rig.Forward);
        if (followed != viewed || sight)
            (followed, distance, speed) = (viewed, goal, 0);
        distance = SimMath.SmoothDamp(distance, goal, ref speed, GlideSeconds, Time.Delta);
        // Whoever takes the gun from his eye must not look through his own head until then.
        if (!sight)
            distance = MathF.Max(distance, Nearest);
        if (distance - goal > Noticed && Physics.Sphere(rig.Position, Room, -rig.Forward, out Hit wall, distance - goal, LayerHelper.GetGroundLayerMask()))
            (distance, speed) = (goal + wall.Distance, 0);
        return distance - goal;
    }

    void PutBack()
    {
        // Who wants room to be made says so for each picture.
        if (CameraManager.Instance is { cam: { } viewer } && viewer)
            viewer.Clearing = 0;
        if (moved is { } camera && camera)
            (camera.Node.LocalPosition, camera.Fov) = (place, fieldOfView);
        moved = null;
        kick = SimMath.Lerp(kick, 0, SimMath.Clamp01(Time.Delta * Fades));
    }
}
