namespace LastCamp.Game.Core;

/// <summary>
/// Angles and headings on a plane, and who sees whom. Planar headings run from +x towards -y: 0 is right, 90 down, 180 left, 270 up.
/// The random functions differ between peers and serve shakes of the picture only.
/// </summary>
public static class MyMath
{
    const float HalfTurn = 3.1415927f;

    public static int branch() => Chance.Unit() < 0.5f ? -1 : 1;
    public static int random(float num) => (int)MathF.Floor(Chance.Unit() * num);
    public static int random(int start, int end) => (int)MathF.Floor(start + Chance.Unit() * (end - start + 1));
    public static float random(float start, float end) => start + (end - start) * Chance.Unit();

    /// <summary>The velocity of a speed along a heading.</summary>
    public static V3 getSpeedA(float speed, float angle)
    {
        if (angle >= 360)
            angle -= MathF.Floor(angle / 360) * 360;
        else if (angle < 0)
            angle += 360 + MathF.Floor(angle / -360) * 360;
        switch (angle)
        {
            case 0: return new V3(speed, 0, 0);
            case 90: return new V3(0, -speed, 0);
            case 180: return new V3(-speed, 0, 0);
            case 270: return new V3(0, speed, 0);
        }
        float radians = angle * HalfTurn / 180;
        float y = speed * SimMath.Sin(radians);
        return new V3(speed * SimMath.Cos(radians), angle == 360 ? y : -y, 0);
    }

    /// <summary>The heading of the step from one point to another, from 0 up to, but not, 360.</summary>
    public static float angleCompute(float x1, float y1, float x2, float y2)
    {
        float dx = x2 - x1, dy = y2 - y1;
        if (dx == 0)
            return dy < 0 ? 90 : dy > 0 ? 270 : 0;
        if (dy == 0)
            return dx > 0 ? 0 : 180;
        float steep = MathF.Abs(SimMath.Asin(dy / MathF.Sqrt(dx * dx + dy * dy)) * 180 / HalfTurn);
        if (dx > 0)
            return dy < 0 ? steep : 360 - steep;
        return dy < 0 ? 180 - steep : 180 + steep;
    }

    /// <summary>An angle brought into 0 up to 360.</summary>
    public static float reAngle(float angle)
    {
        float rest = angle % 360;
        return rest < 0 ? rest + 360 : rest;
    }

    public static float intersectionAngle(float agl1, float agl2)
    {
        float d = MathF.Abs(reAngle(agl2) - reAngle(agl1));
        return d > 270 ? 360 - d : d > 180 ? 270 - d : d > 90 ? 180 - d : d;
    }

    public static float angleDifference(float agl1, float agl2)
    {
        float d = MathF.Abs(reAngle(agl2) - reAngle(agl1));
        return d > 180 ? 360 - d : d;
    }

    public static V2 centerCompute(float x1, float y1, float x2, float y2) => new(x1 + (x2 - x1) * 0.5f, y1 + (y2 - y1) * 0.5f);

    public static float mAngle(float angle, float scaleX) => scaleX < 0 ? 180 - angle : angle;

    /// <summary>Which way to turn to reach an angle on the short way: 1 or -1.</summary>
    public static int cheakDeflectionDirection(float angle, float tarAngle)
    {
        float from = reAngle(angle), to = reAngle(tarAngle);
        return to > from ? (to - from < 180 ? 1 : -1) : from - to < 180 ? -1 : 1;
    }

    public static V3 RotateRound(V3 position, V3 center, V3 axis, float angle) =>
        center + SimMath.Rotate(SimMath.Turn(axis, angle), position - center);

    /// <summary>Cuts place and direction of a node to three decimals.</summary>
    public static void FixPosAndForward(Node node)
    {
        node.Position = Fix(node.Position);
        node.Forward = Fix(node.Forward);
    }

    /// <summary>Three decimals, the rest cut off.</summary>
    public static float FixFloat(float val) => (int)(val * 1000) / 1000f;

    /// <summary>The distance to a target that is near enough and within an angle of the view, else -1.</summary>
    public static float withinSight(V3 target, V3 player, V3 forward, float radius, float angle)
    {
        float distance = SimMath.Distance(target, player);
        return distance <= radius && (angle >= 180 || SimMath.Angle(target - player, forward) < angle) ? distance : -1;
    }

    /// <summary>The same with heights left out.</summary>
    public static float withinSightNoY(V3 target, V3 player, V3 forward, float radius, float angle) =>
        withinSight(target with { Y = 0 }, player with { Y = 0 }, forward, radius, angle);

    /// <summary>The same test, but it gives the angle to the target; with an angle of 180 or more still the distance.</summary>
    public static float withinSightOutAngle(V3 target, V3 player, V3 forward, float radius, float angle)
    {
        float distance = SimMath.Distance(target, player);
        if (distance > radius)
            return -1;
        return angle >= 180 ? distance : targetInSight(target, player, forward, angle);
    }

    public static float withDicInSight(V3 target, V3 player, V3 forward, float radius, float angle) =>
        withinSight(target, player, forward, radius, angle);

    /// <summary>The distance to a target that is near enough, else -1.</summary>
    public static float targetInDic(V3 target, V3 player, float inDic)
    {
        float distance = SimMath.Distance(target, player);
        return distance <= inDic ? distance : -1;
    }

    /// <summary>The angle to a target within an angle of the view, else -1.</summary>
    public static float targetInSight(V3 target, V3 player, V3 forward, float angle)
    {
        float aside = targetInSight(target, player, forward);
        return aside < angle ? aside : -1;
    }

    public static float targetInSight(V3 target, V3 player, V3 forward) => SimMath.Angle(target - player, forward);

    /// <summary>Does the main camera show a point that is near enough?</summary>
    public static bool IsInView(V3 worldPos, float inDic)
    {
        if (Camera.Main is not { } camera)
            return false;
        V3 offset = worldPos - camera.Node.Position;
        if (SimMath.Length(offset) > inDic || SimMath.Dot(offset, camera.Node.Forward) <= 0)
            return false;
        V3 seen = camera.ToViewport(worldPos);
        return seen.X is >= 0 and <= 1 && seen.Y is >= 0 and <= 1;
    }

    /// <summary>The first node of a name below another; the direct children come before deeper ones.</summary>
    public static Node? FindChild(Node parent, string name)
    {
        if (parent.Child(name) is { } own)
            return own;
        foreach (Node child in parent.Children)
        {
            if (FindChild(child, name) is { } found)
                return found;
        }
        return null;
    }

    static V3 Fix(V3 v) => new(FixFloat(v.X), FixFloat(v.Y), FixFloat(v.Z));
}
