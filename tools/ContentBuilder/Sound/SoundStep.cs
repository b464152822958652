using System.IO.Compression;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Makes the sounds of each recipe file and packs them beside the banks. A recorded file "sound/recorded/Gun/Kestrel/Single_0.wav"
/// takes the place of what its recipe would make.
/// </summary>
sealed class SoundStep : ContentStep
{
    const string Folder = "sound/", Recorded = "sound/recorded/", Banks = "sound/banks.json";

    internal override string[]? Code => ["tools/ContentBuilder/Sound"];

    internal override IEnumerable<string> Units(SourceTree tree) =>
        tree.Below(Folder, ".json").Where(static f => f != Banks && !f.StartsWith(Recorded, StringComparison.Ordinal));

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } source)
            return;
        List<SoundRecipe> recipes = RecipeReader.Read(source);
        (string Name, SoundRecipe Recipe, int Version)[] sounds =
            [.. recipes.SelectMany(static r => Enumerable.Range(0, r.Versions).Select(v => ($"{r.Name}_{v}.wav", r, v)))];
        var files = new byte[sounds.Length][];
        for (int i = 0; i < sounds.Length; i++)
        {
            string recorded = Recorded + sounds[i].Name;
            if (bench.Has(recorded))
                files[i] = bench.Bytes(recorded);
        }
        Parallel.For(0, sounds.Length, i => files[i] ??= Wave.Write(Synth.Render(sounds[i].Recipe, sounds[i].Version)));

        using var pack = new MemoryStream();
        using (var zip = new ZipArchive(pack, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (int i in Enumerable.Range(0, sounds.Length).OrderBy(i => sounds[i].Name, StringComparer.Ordinal))
            {
                ZipArchiveEntry entry = zip.CreateEntry(sounds[i].Name, CompressionLevel.Fastest);
                entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using Stream to = entry.Open();
                to.Write(files[i]);
            }
        }
        bench.Add(Target.Bank, Path.GetFileNameWithoutExtension(unit) + ".clips", pack.ToArray());
    }
}
