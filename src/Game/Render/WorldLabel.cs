namespace LastCamp.Game.Render;

/// <summary>Words that stand in the world, such as the name of a place.</summary>
public sealed class WorldLabel : Component
{
    public string Text = "";
    public float Size = 1;
    public Color Color = Color.White;

    public float Alpha
    {
        get => Color.A;
        set => Color.A = value;
    }
}
