/*
 * Writes one bundle entry for each shader found in the .glsl files, then sorts the collected names
 * into sets, each stored as a small JSON list. The sets must come last, since they filter the
 * names that the loop gathers.
 */
using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>Packs the shaders, and the lists of those that the game makes ready while it starts.</summary>
sealed class ShaderStep : ContentStep
{
    const string Folder = "shaders/";

    internal override IEnumerable<string> Units(SourceTree tree) => ["shaders"];

    internal override void Build(string unit, Workbench bench)
    {
        List<string> names = [];
        foreach (string file in bench.Below(Folder, ".glsl"))
        {
            string text = bench.Text(file).ReplaceLineEndings("\n"), own = Path.GetFileNameWithoutExtension(file);
            foreach (Shader shader in ShaderText.Read(text))
            {
                names.Add(shader.Name);
                // The name becomes a flat file name: "Project/RimDissolve" is stored as
                // "Shaders/Project_RimDissolve.shader".
                bench.Add(Target.Bundle, $"Shaders/{shader.Name.Replace('/', '_').Replace(' ', '_')}.shader", ShaderLibrary.Write(shader.Name, own, text));
            }
        }
        // The comparison heeds case, so a name that ends with "Unlit" is not taken for one that
        // ends with "Lit".
        string[] things = [.. names.Where(static n => n.EndsWith("Lit", StringComparison.Ordinal) || n == "Project/RimDissolve")];
        Add("Things", things, false);
        Add("Things_ShadowCaster", things, true);
        Add("Ground_ReceiveShadow", ["Project/Ground", "Project/Water"], false);
        Add("Grass_Blades", ["Hidden/Grass"], false);
        Add("Effects", [.. names.Where(static n => n.Contains("/Effect/", StringComparison.Ordinal)), "Hidden/Sprites"], false);
        // Takes the "Hidden/" shaders except the two that already stand in Grass_Blades and
        // Effects.
        Add("Screen", [.. names.Where(static n => n.StartsWith("Hidden/", StringComparison.Ordinal) && n is not "Hidden/Grass" and not "Hidden/Sprites")], false);

        void Add(string name, string[] shaders, bool depthOnly) =>
            bench.Add(Target.Bundle, $"Shaders/{name}.json", JsonSerializer.SerializeToUtf8Bytes(new { Shaders = shaders, DepthOnly = depthOnly }), nameof(ShaderSet));
    }
}
