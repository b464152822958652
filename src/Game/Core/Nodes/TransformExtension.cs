namespace LastCamp.Game.Core;

/// <summary>How scripts place nodes without making a vector for it.</summary>
[AutoRegistLua]
public static class TransformExtension
{
    public static void SetX(this Node node, float x) => node.Position = node.Position with { X = x };
    public static void SetY(this Node node, float y) => node.Position = node.Position with { Y = y };
    public static void SetZ(this Node node, float z) => node.Position = node.Position with { Z = z };

    public static float GetX(this Node node) => node.Position.X;
    public static float GetY(this Node node) => node.Position.Y;
    public static float GetZ(this Node node) => node.Position.Z;

    public static void SetPosition(this Node node, float x, float y, float z) => node.Position = new V3(x, y, z);
    public static void SetLocalPosition(this Node node, float x, float y, float z) => node.LocalPosition = new V3(x, y, z);
    public static void SetLocalScale(this Node node, float x, float y, float z) => node.LocalScale = new V3(x, y, z);

    /// <summary>Places a node in the world as a matrix says; its scale becomes the local one.</summary>
    public static void SetLocalToWorldMatrix(this Node node, in M4 matrix)
    {
        var right = new V3(matrix.M11, matrix.M12, matrix.M13);
        var up = new V3(matrix.M21, matrix.M22, matrix.M23);
        var forward = new V3(matrix.M31, matrix.M32, matrix.M33);
        node.Position = matrix.Translation;
        node.Rotation = SimMath.Look(SimMath.Normalize(forward), SimMath.Normalize(up));
        node.LocalScale = new V3(SimMath.Length(right), SimMath.Length(up), SimMath.Length(forward));
    }

    /// <summary>Gives a node the parent and scale of another and, if asked, its position and rotation.</summary>
    internal static void TakePlaceOf(this Node node, Node old, bool withPose)
    {
        node.SetParent(old.Parent);
        if (withPose)
        {
            node.Position = old.Position;
            node.Rotation = old.Rotation;
        }
        node.LocalScale = old.LocalScale;
    }

    /// <summary>Makes a node the child of another, at the very place of it.</summary>
    internal static void HangOn(this Node node, Node? place, float scale = 1)
    {
        node.SetParent(place, false);
        node.SetLocal(default, Q.Identity);
        node.LocalScale = new V3(scale, scale, scale);
    }

    public static void SetEnable(this Component component, bool enabled)
    {
        if (component.Enabled != enabled)
            component.Enabled = enabled;
    }

    public static void SetObjActive(this Component component, bool active) => component.Node.SetActiveEx(active);
}
