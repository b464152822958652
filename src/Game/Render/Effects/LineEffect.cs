namespace LastCamp.Game.Render;

/// <summary>An effect drawn as a line through points: a rope, the way a grenade will take.</summary>
[AutoRegistLua]
public class LineEffect : EffectBase
{
    readonly List<LineRenderer> lineRendererList = [];

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        lineRendererList.Clear();
        node.AllBelow(lineRendererList, inactive: true);
    }

    public override void onRecycle()
    {
        Clear();
        base.onRecycle();
    }

    public override void onRelease()
    {
        lineRendererList.Clear();
        base.onRelease();
    }

    public void Clear()
    {
        foreach (LineRenderer line in lineRendererList)
        {
            if (line != null)
                line.Count = 0;
        }
    }

    /// <summary>Sets one point; the line grows as needed. The first one carries the effect itself.</summary>
    public void SetPosition(int index, V3 point)
    {
        if (GameSettings.Instance.isServer || index < 0)
            return;
        if (index == 0)
            Move(point);
        foreach (LineRenderer line in lineRendererList)
        {
            if (line == null)
                continue;
            Fit(line, index + 1);
            line.Count = Math.Max(line.Count, index + 1);
            line.Points[index] = point;
        }
    }

    public void SetRenderer(List<V3> points)
    {
        if (GameSettings.Instance.isServer || points.Count == 0)
            return;
        Move(points[0]);
        foreach (LineRenderer line in lineRendererList)
        {
            if (line == null)
                continue;
            Fit(line, points.Count);
            line.Count = points.Count;
            points.CopyTo(line.Points);
        }
    }

    void Move(V3 point)
    {
        node.Position = point;
        checkInView();
    }

    static void Fit(LineRenderer line, int count)
    {
        if (line.Points.Length < count)
            Array.Resize(ref line.Points, Math.Max(count, line.Points.Length * 2));
    }
}
