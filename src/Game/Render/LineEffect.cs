namespace LastCamp.Game.Render;

/// <summary>An effect drawn as a line through points.</summary>
public class LineEffect : EffectBase
{
    public void SetPosition(int index, V3 point) { }
    public void SetRenderer(List<V3> points) { }
}
