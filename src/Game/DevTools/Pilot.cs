namespace LastCamp.Game.DevTools;

/// <summary>Finds the way for tests that play with mouse and keys: call it once a frame, before the hands are fed to the game.</summary>
public sealed class Pilot(InputFrame hands)
{
    /// <summary>Mouse units for a degree, and the most that a hand turns in a frame.</summary>
    const float Gain = 0.35f, Fastest = 12;

    const float Exact = 0.6f;
    const float AtCorner = 0.5f, Floor = 1; // what lies on a table is on the same floor
    const int LookAgain = 20;

    readonly List<V3> way = [];
    int walked;

    /// <summary>What the player looks with; a program without a window has no camera.</summary>
    public static Node? Eye => CameraManager.Instance?.mainCameraTrans ?? ObjManager.MyPlayer?.cameraCtrl.Node;

    /// <summary>Turns the view towards a place; true when the crosshair is on it.</summary>
    public bool Face(V3 place)
    {
        if (Eye is not { } eye)
            return false;
        V3 wanted = SimMath.ReadEuler(SimMath.Look(place - eye.Position)), seen = eye.Euler;
        float right = SimMath.DeltaAngle(seen.Y, wanted.Y), down = SimMath.DeltaAngle(seen.X, wanted.X);
        hands.MouseMove = new V2(Math.Clamp(right * Gain, -Fastest, Fastest), Math.Clamp(-down * Gain, -Fastest, Fastest));
        return MathF.Abs(right) < Exact && MathF.Abs(down) < Exact;
    }

    /// <summary>Walks straight to a place on the ground; true when the player is as near as that.</summary>
    public bool Walk(V3 place, float near)
    {
        if (ObjManager.MyPlayer?.nodeTrans is not { } own)
            return false;
        V3 way = (place - own.Position) with { Y = 0 };
        if (SimMath.Length(way) < near)
        {
            hands.Keys.Remove(Key.W);
            return true;
        }
        V3 eye = Eye?.Position ?? own.Position;
        // Level, and far enough that the camera beside him looks the same way.
        Face(eye + SimMath.Normalize(way) * 100);
        hands.Keys.Add(Key.W);
        return false;
    }

    /// <summary>Walks to a place round whatever stands in between; true when the player is as near as that.</summary>
    public bool Go(V3 place, float near)
    {
        if (ObjManager.MyPlayer?.nodeTrans is not { } own)
            return false;
        if (SimMath.Distance(place, own.Position) < near + Floor)
            return Walk(place, near);
        if (walked++ % LookAgain == 0)
        {
            way.Clear();
            NavMeshSceneInstance.FindWay(way, own.Position, place, fullpath: true, maxTimes: 10, sampleClosestPoint: true, sampleDistance: 100, forceAddFinalPoint: true);
        }
        while (way.Count > 1 && MathHelper.HorizontalDistance(way[0], own.Position) < AtCorner)
            way.RemoveAt(0);
        Walk(way.Count > 0 ? way[0] : place, 0);
        return false;
    }
}
