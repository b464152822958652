namespace LastCamp.Game.Ui;

/// <summary>A filled disc, made of slices.</summary>
[AutoRegistLua]
public record struct CircleValue
{
    public V2 offset;
    public float radius;
    public int segment;
}
