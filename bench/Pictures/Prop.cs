namespace LastCamp.Bench;

/// <summary>A thing put into a picture: the air ship, a parachute, a chest.</summary>
/// <param name="Model">The path of its template.</param>
sealed record Prop(string Model, float[] Pos, float[]? Euler = null, float[]? Scale = null)
{
    internal Node Place(Stage stage, V3 at)
    {
        Node made = stage.Load<Template>(Model)!.Copy();
        made.Position = at;
        made.Euler = Euler is [var x, var y, var z] ? new V3(x, y, z) : default;
        made.LocalScale = Scale is [var u, var v, var w] ? new V3(u, v, w) : V3.One;
        return made;
    }
}
