using System.Globalization;

namespace LastCamp.Game.Core;

/// <summary>Vectors of single precision, layers of whole trees of nodes, and cameras that look past their own middle.</summary>
public static class Kelvor_Math
{
    /// <summary>Marks what shows a skill's reach; it may keep its own layer.</summary>
    const string SkillIndicator = "SCI";

    public static float Dot3(V3 a, V3 b) => SimMath.Dot(a, b);
    public static float Dot3(V3 a, V4 b) => SimMath.Dot(a, b.toVec3());
    public static float DotXZ(V3 a, V3 b) => a.X * b.X + a.Z * b.Z;
    public static V3 Mul(V3 a, V3 b) => a * b;
    public static V3 Mul(V3 a, V3 b, float f) => a * b * f;

    public static float XZSqrMagnitude(V3 a, V3 b)
    {
        float x = a.X - b.X, z = a.Z - b.Z;
        return x * x + z * z;
    }

    public static V2 xz(this V3 a) => new(a.X, a.Z);
    public static V3 toVec3(this V4 a) => new(a.X, a.Y, a.Z);
    public static V4 toVec4(this V3 v, float a) => new(v, a);
    public static string ToString2(this V3 a) => string.Create(CultureInfo.InvariantCulture, $"({a.X},{a.Y},{a.Z})");

    /// <summary>Turns a vector about the upright axis, by radians.</summary>
    public static V3 RotateY(this V3 v, float angle)
    {
        float s = IntMathExf.Sin(angle), c = IntMathExf.Cos(angle);
        return new V3(c * v.X + s * v.Z, v.Y, c * v.Z - s * v.X);
    }

    /// <summary>Does a transform turn right hands into left ones?</summary>
    public static bool isMirror(this M4 m) =>
        SimMath.Dot(new V3(m.M31, m.M32, m.M33), SimMath.Cross(new V3(m.M11, m.M12, m.M13), new V3(m.M21, m.M22, m.M23))) < 0;

    public static V2 Lerp(V2 left, V2 right, float lerp) => new(IntMathExf.Lerp(left.X, right.X, lerp), IntMathExf.Lerp(left.Y, right.Y, lerp));
    public static V3 Lerp(V3 left, V3 right, float lerp) => SimMath.Lerp(left, right, lerp);
    public static V4 Lerp(V4 left, V4 right, float lerp) => Lerp(left.toVec3(), right.toVec3(), lerp).toVec4(IntMathExf.Lerp(left.W, right.W, lerp));

    /// <summary>Gives a node and all below it a layer. Signs of a skill's reach can be left out, with all below them.</summary>
    public static void SetLayer(this Node go, int layer, bool bFileSkillIndicator) => go.SetLayer(layer, layer, bFileSkillIndicator);

    public static void SetLayer(this Node go, string layerName, bool bFileSkillIndicator) => go.SetLayer(Layer(layerName), bFileSkillIndicator);

    public static void SetLayerRecursively(this Node go, int layer, bool bFileSkillIndicator) => go.SetLayer(layer, bFileSkillIndicator);

    public static void SetLayer(this Node go, string layerName, string layerNameParticles, bool bFileSkillIndicator) =>
        go.SetLayer(Layer(layerName), Layer(layerNameParticles), bFileSkillIndicator);

    /// <summary>The same with a layer of their own for particles.</summary>
    public static void SetLayer(this Node go, int layer, int layerParticles, bool bFileSkillIndicator)
    {
        if (bFileSkillIndicator && go.Tag == SkillIndicator)
            return;
        go.Layer = go.Get<Particles>() is null ? layer : layerParticles;
        foreach (Node child in go.Children)
            child.SetLayer(layer, layerParticles, bFileSkillIndicator);
    }

    public static SkinnedRenderer? GetSkinnedMeshRendererInChildren(this Node go) => FirstBelow<SkinnedRenderer>(go);
    public static MeshRenderer? GetMeshRendererInChildren(this Node go) => FirstBelow<MeshRenderer>(go);

    /// <summary>Moves the picture sideways without turning the camera; 1 is half its width.</summary>
    public static void SetOffsetX(this Camera camera, float offsetX)
    {
        float height = 2 * IntMathExf.Tan(camera.Fov * IntMathExf.Deg2Rad * 0.5f) * camera.Near;
        float width = height * camera.Aspect;
        float right = (width - IntMathExf.Clamp(offsetX, -1, 1) * width) * 0.5f;
        SetPerspectiveOffCenter(camera, right - width, right, -height / 2, height / 2, camera.Near, camera.Far);
    }

    /// <summary>Has a camera see through a window that is given by its edges on the near plane.</summary>
    public static void SetPerspectiveOffCenter(this Camera camera, float left, float right, float bottom, float top, float near, float far) =>
        camera.FixedProjection = new M4
        {
            M11 = 2 * near / (right - left),
            M22 = 2 * near / (top - bottom),
            M31 = (right + left) / (right - left),
            M32 = (top + bottom) / (top - bottom),
            M33 = -(far + near) / (far - near),
            M34 = -1,
            M43 = -2 * far * near / (far - near),
        };

    static int Layer(string name) => Enum.TryParse(name, out ELayer layer) ? (int)layer : 0;

    static T? FirstBelow<T>(Node go) where T : Renderer
    {
        if (go.Get<T>() is { } own)
            return own;
        foreach (Node child in go.Children)
        {
            if (FirstBelow<T>(child) is { } found)
                return found;
        }
        return null;
    }
}
