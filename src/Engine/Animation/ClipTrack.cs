namespace LastCamp.Engine;

/// <summary>How one node moves in a clip, relative to its parent. What is empty stays as it is.</summary>
public sealed class ClipTrack
{
    /// <summary>The path below the animated node, or the name of a node anywhere below it; "" is that node.</summary>
    public string Node { get; init; } = "";

    public V3[] Places { get; init; } = [];
    public Q[] Turns { get; init; } = [];
    public V3[] Scales { get; init; } = [];

    /// <summary>Moves a node by a share from where it is towards the pose at a time.</summary>
    internal void Pose(Node node, float time, float share)
    {
        if (Places.Length > 0)
        {
            (int i, float t) = Clip.Find(time, Places.Length);
            node.LocalPosition = SimMath.Lerp(node.LocalPosition, SimMath.Lerp(Places[i], Places[Next(i, Places.Length)], t), share);
        }
        if (Turns.Length > 0)
        {
            (int i, float t) = Clip.Find(time, Turns.Length);
            node.LocalRotation = SimMath.Slerp(node.LocalRotation, SimMath.Slerp(Turns[i], Turns[Next(i, Turns.Length)], t), share);
        }
        if (Scales.Length > 0)
        {
            (int i, float t) = Clip.Find(time, Scales.Length);
            node.LocalScale = SimMath.Lerp(node.LocalScale, SimMath.Lerp(Scales[i], Scales[Next(i, Scales.Length)], t), share);
        }
    }

    internal static int Next(int i, int count) => Math.Min(i + 1, count - 1);
}
