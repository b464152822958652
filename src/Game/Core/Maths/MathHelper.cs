namespace LastCamp.Game.Core;

/// <summary>The thousandths in which messages carry places, and a handful of formulas for cameras, drops and hits.</summary>
public static class MathHelper
{
    public const float HALF_PI = 1.5707964f;
    public const float THREEHALF_PI = 4.712389f;
    public const float HIT_HZ = 0.3f;
    public const float HALF_HIT_HZ = 0.15f;
    public const int MAX_HIT_COUNT = 2;
    public const ulong KB = 1024;
    public const ulong MB = 1024 * KB;
    public const ulong GB = 1024 * MB;

    /// <summary>Whole thousandths, halves rounded up.</summary>
    public static int FloatToInt(float v) => (int)MathF.Floor(v * 1000 + 0.5f);

    public static float IntToFloat(int v) => v / 1000f;

    public static Vet3Int VectorFToVectorI(V3 v) => new(FloatToInt(v.X), FloatToInt(v.Y), FloatToInt(v.Z));

    public static void VectorFToVectorI(V3 v, out int x, out int y, out int z) =>
        (x, y, z) = (FloatToInt(v.X), FloatToInt(v.Y), FloatToInt(v.Z));

    public static V3 VectorIToVectorF(Vet3Int v) => VectorIToVectorF(v.x, v.y, v.z);
    public static V3 VectorIToVectorF(int x, int y, int z) => new(IntToFloat(x), IntToFloat(y), IntToFloat(z));

    /// <summary>The first three numbers; missing ones are 0.</summary>
    public static V3 ArrayToVector3(float[]? a) => a is null ? default : new V3(At(a, 0), At(a, 1), At(a, 2));

    /// <summary>The field of view that shows everything so many times larger.</summary>
    public static float GetMagnificationFov(float rate, float defaultFov)
    {
        if (MathF.Abs(rate - 1) < 1e-6f)
            return defaultFov;
        return SimMath.Atan2(SimMath.Tan(defaultFov * 0.5f * SimMath.Radians) / rate, 1) * SimMath.Degrees * 2;
    }

    /// <summary>Where the centre of a moving ball was when it touched.</summary>
    public static V3 GetSphereHitCenterPoint(in Hit hit, float radius, V3 origin, V3 direction)
    {
        float along = SimMath.Dot(hit.Point - origin, direction);
        V3 aside = origin + direction * along - hit.Point;
        float back = MathF.Sqrt(MathF.Max(0.000001f, radius * radius - SimMath.LengthSquared(aside)));
        return origin + direction * (along - back);
    }

    public static float ClampAngle(float angle, float min, float max)
    {
        if (angle < -360)
            angle += 360;
        if (angle > 360)
            angle -= 360;
        return Math.Clamp(angle, min, max);
    }

    /// <summary>A valley from 0 at 0 down to -amplitude at the frequency and back to 0 at twice that.</summary>
    public static float GetUpPowerFuncValue(float frequency, float amplitude, float x) =>
        amplitude / (frequency * frequency) * ((x - frequency) * (x - frequency) - frequency * frequency);

    /// <summary>The same as a hill.</summary>
    public static float GetDownPowerFuncValue(float frequency, float amplitude, float x) =>
        amplitude / (frequency * frequency) * (frequency * frequency - (x - frequency) * (x - frequency));

    /// <summary>Where a line cuts a circle: 0, 1 or 2 points.</summary>
    public static int CalculatePointIntersectBetweenLineAndCircle(
        V2 circleCenter, float radius, V2 linePoint, V2 lineDirection, out V2 point1, out V2 point2)
    {
        V2 toCenter = circleCenter - linePoint;
        float length = Length(toCenter);
        float angle = AngleBetween(toCenter, lineDirection) * SimMath.Degrees * SimMath.Radians;
        float away = length * SimMath.Sin(angle);
        if (away > radius)
        {
            point1 = point2 = linePoint;
            return 0;
        }

        V2 along = lineDirection / Length(lineDirection);
        V2 foot = linePoint + along * (length * SimMath.Cos(angle));
        if (away == radius)
        {
            point1 = point2 = foot;
            return 1;
        }
        float half = MathF.Sqrt(radius * radius - away * away);
        point1 = foot - along * half;
        point2 = foot + along * half;
        return 2;
    }

    /// <summary>The distance on the map, heights left out.</summary>
    public static float HorizontalDistance(V3 a, V3 b) => MathF.Sqrt((a.X - b.X) * (a.X - b.X) + (a.Z - b.Z) * (a.Z - b.Z));

    static float At(float[] a, int i) => i < a.Length ? a[i] : 0;

    static float Length(V2 v) => MathF.Sqrt(v.X * v.X + v.Y * v.Y);

    static float AngleBetween(V2 a, V2 b)
    {
        float size = MathF.Sqrt((a.X * a.X + a.Y * a.Y) * (b.X * b.X + b.Y * b.Y));
        return size < 1e-15f ? 0 : SimMath.Acos(Math.Clamp((a.X * b.X + a.Y * b.Y) / size, -1, 1));
    }
}
