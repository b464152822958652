/*
 * Builds one ".clips" archive from each recipe file. Build lists every version of every recipe,
 * takes recordings where they exist, renders and packs the rest in parallel, and then writes all
 * clips in the order of the list. The array of clips ties the stages together: a slot that is
 * still null after the recordings were read is one that has to be rendered.
 */
using System.IO.Compression;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Makes the sounds of each recipe file and packs them beside the banks. A recorded file "sound/recorded/Gun/Kestrel/Single_0.wav"
/// takes the place of what its recipe would make.
/// </summary>
sealed class SoundStep : ContentStep
{
    const string Recorded = "sound/recorded/";

    internal override string[]? Code => ["tools/ContentBuilder/Sound", "src/Engine/Audio/Packing"];

    internal override IEnumerable<string> Units(SourceTree tree) =>
        tree.Below(BankStep.Folder, ".json").Where(static f => f != BankStep.Source && !f.StartsWith(Recorded, StringComparison.Ordinal));

    internal override void Build(string unit, Workbench bench)
    {
        if (bench.Json(unit) is not { } source)
            return;
        (SoundRecipe Recipe, int Version)[] sounds = [.. RecipeReader.Read(source).SelectMany(static r => Enumerable.Range(0, r.Versions).Select(v => (r, v)))];
        // Recordings are read one after another, so the workbench isn't used from the parallel
        // loop. A recording that can't be read reports an error and leaves null, so its recipe is
        // rendered instead.
        byte[]?[] clips = [.. sounds.Select(s => ReadRecorded($"{Recorded}{s.Recipe.Name}_{s.Version}.wav", bench))];
        try
        {
            // Each turn writes only its own slot, so no lock is needed, and Render takes its
            // chance from name and version, not from the order of threads.
            Parallel.For(0, sounds.Length, i => clips[i] ??= Pack(Synth.Render(sounds[i].Recipe, sounds[i].Version), sounds[i].Recipe.Loop));
        }
        catch (AggregateException e) when (e.InnerException is FormatException mistake)
        {
            // Parallel.For wraps what its body throws; this brings the mistake in a recipe out as
            // a plain FormatException.
            throw mistake;
        }

        using var pack = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block has to end before
        // the bytes are taken from pack.
        using (var zip = new ZipArchive(pack, ZipArchiveMode.Create, leaveOpen: true))
        {
            for (int i = 0; i < sounds.Length; i++)
            {
                ZipArchiveEntry entry = zip.CreateEntry($"{sounds[i].Recipe.Name}/{sounds[i].Version}", CompressionLevel.NoCompression);
                // A fixed time, as the present one would change the bytes with every build.
                entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using Stream to = entry.Open();
                to.Write(clips[i]);
            }
        }
        bench.Add(Target.Listed, Path.GetFileNameWithoutExtension(unit) + ".clips", pack.ToArray());
    }

    static byte[]? ReadRecorded(string file, Workbench bench)
    {
        if (!bench.Has(file))
            return null;
        SoundClip? clip = SoundClip.FromWave(bench.Bytes(file));
        if (clip is null)
            bench.Error(new Place(file, 1), "this is no wave file of 16 bits with one or two channels");
        return clip?.Bytes;
    }

    static byte[] Pack(float[][] channels, bool loop)
    {
        // Channels are interleaved: in stereo, sample 5 is frame 2 of channel 1.
        var samples = new short[channels[0].Length * channels.Length];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = (short)Math.Clamp(MathF.Round(channels[i % channels.Length][i / channels.Length] * short.MaxValue), short.MinValue, short.MaxValue);
        // Silence at the end would only hold a voice.
        int frames = loop ? channels[0].Length : samples.AsSpan().LastIndexOfAnyExcept((short)0) / channels.Length + 1;
        // With the last sound at sample 5 in stereo, 5 / 2 + 1 = 3 whole frames stay. A loop keeps
        // its full length, since cutting it would bring the start round too early.
        return SamplePacker.Pack(samples.AsSpan(0, frames * channels.Length), channels.Length, Synth.Rate);
    }
}
