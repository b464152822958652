namespace LastCamp.Engine;

/// <summary>Draws a line through points, always turned to the camera.</summary>
public sealed class LineRenderer : Renderer
{
    public V3[] Points = [];
    public float Width = 0.05f;

    /// <summary>At the last point; below 0 it is like <see cref="Width"/>.</summary>
    public float EndWidth = -1;

    public Color Color = Color.White;

    /// <summary>0 covers what is behind, 1 adds its light to it.</summary>
    public float Glow;

    /// <summary>The points are given relative to the node.</summary>
    public bool Local;

    /// <summary>How many points count; below 0 all do.</summary>
    public int Count = -1;

    /// <summary>
    /// What is nearer to the eye than this is left out, and the rest is never thick in the picture: a shot that passes by is no beam.
    /// 0 draws all.
    /// </summary>
    public float Near;

    /// <summary>Half the width of what passes by, as a share of its distance.</summary>
    const float Thickest = 0.01f;

    protected override void OnCreate() => Shadows = Shadows.Off;

    public override Box Bounds
    {
        get
        {
            int n = Used;
            if (n == 0)
                return base.Bounds;
            V3 min = new(float.MaxValue), max = new(float.MinValue);
            for (int i = 0; i < n; i++)
            {
                V3 p = At(i);
                min = V3.Min(min, p);
                max = V3.Max(max, p);
            }
            return Box.Between(min - new V3(Width), max + new V3(Width));
        }
    }

    int Used => Count < 0 ? Points.Length : Math.Min(Count, Points.Length);

    V3 At(int i) => Local ? Node.ToWorld(Points[i]) : Points[i];

    internal void Show(SpriteList into)
    {
        int n = Used;
        float last = EndWidth < 0 ? Width : EndWidth;
        for (int i = 0; i + 1 < n; i++)
        {
            float from = Width + (last - Width) * i / (n - 1), to = Width + (last - Width) * (i + 1) / (n - 1);
            if (Near > 0)
                ShowBeyond(into, At(i), At(i + 1), from, to);
            else
                into.AddLine(At(i), At(i + 1), from, to, Color, Glow);
        }
    }

    /// <summary>In pieces short enough for each to have one distance.</summary>
    void ShowBeyond(SpriteList into, V3 a, V3 b, float from, float to)
    {
        int pieces = 1 + (int)(V3.Distance(a, b) / Near);
        V3 step = (b - a) / pieces;
        float change = (to - from) / pieces;
        for (int i = 0; i < pieces; i++, a += step, from += change)
        {
            float away = V3.Distance(a + step / 2, into.Eye), most = away * Thickest;
            if (away >= Near)
                into.AddLine(a, a + step, MathF.Min(from, most), MathF.Min(from + change, most), Color, Glow);
        }
    }
}
