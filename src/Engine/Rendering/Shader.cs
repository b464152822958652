namespace LastCamp.Engine;

/// <summary>A program of the graphics card, found by name.</summary>
public sealed class Shader : Asset
{
    /// <summary>One number for the name of a property.</summary>
    public static int Id(string name) => Animator.Id(name);
}
