namespace LastCamp.Game.FrameSync;

/// <summary>Moves an object by a given way over about half a second, in equal steps.</summary>
public struct SyncCorrection
{
    const float Seconds = 0.5f;

    V3 step;
    int left;

    /// <param name="passSeconds">The length of one update pass.</param>
    public void Start(V3 way, float passSeconds)
    {
        left = passSeconds > 0 ? Math.Max(1, (int)(Seconds / passSeconds)) : 1;
        step = way / left;
    }

    public void Stop() => left = 0;

    public void Move(Node node)
    {
        if (left == 0)
            return;
        left--;
        node.Position += step;
    }
}
