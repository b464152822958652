/*
 * Reads each material file once through MaterialFile, then notes the assets its textures point to
 * and hands the authored values on as JSON.
 */
namespace LastCamp.ContentBuilder;

/// <summary>Takes over materials, and notes which pictures they need.</summary>
sealed class MaterialStep : ContentStep
{
    internal override IEnumerable<string> Units(SourceTree tree) => tree.Below("assets/", ".material").Concat(tree.Below("resources/", ".material"));

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } material)
            return;
        MaterialFile.Read(material, near: null);
        foreach ((_, SourceValue texture) in material["textures"]?.Members ?? [])
        {
            if (texture.Text is ['@', .. string path])
                bench.Needs(Workbench.AssetPath(unit), path, new Place(texture.File, texture.Line));
        }
        bench.Asset(unit, ".material", SourceWriter.Write(material));
    }
}
