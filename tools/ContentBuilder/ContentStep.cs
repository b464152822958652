namespace LastCamp.ContentBuilder;

/// <summary>
/// Turns one kind of input into content. Its work falls into units that are built side by side, each only when a file that it read
/// last time has changed.
/// </summary>
abstract class ContentStep
{
    /// <summary>Names the units there are: for most kinds of input the files themselves.</summary>
    internal abstract IEnumerable<string> Units(SourceTree tree);

    internal abstract void Build(string unit, Workbench bench);

    /// <summary>
    /// The program's files and folders that decide the result. Slow steps name them, so that a change elsewhere in the game does not build them
    /// anew; null stands for the whole program.
    /// </summary>
    internal virtual string[]? Code => null;

    /// <summary>What decides the result of every step that draws models.</summary>
    protected static string[] Drawing =>
    [
        "tools/ContentBuilder/Models/Shapes", "tools/ContentBuilder/Models/Recipe.cs", "tools/ContentBuilder/Models/ModelMaterials.cs",
        "src/Engine/Maths", "src/Engine/Rendering/Mesh.File.cs",
    ];
}
