using System.IO.Compression;
using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>A file in a bundle.</summary>
/// <param name="Path">With extension.</param>
readonly record struct BundleEntry(string Path, string Type, byte[] Bytes);

/// <summary>Writes zip files that are equal byte by byte when their content is.</summary>
static class BundleFile
{
    static DateTimeOffset Time => new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>A bundle: the assets, sorted, behind an index that names them.</summary>
    internal static byte[] Write(List<BundleEntry> assets)
    {
        byte[] index = JsonSerializer.SerializeToUtf8Bytes(new
        {
            scene = assets.Exists(a => a.Path.EndsWith(".scene", StringComparison.Ordinal)),
            assets = assets.Select(a => new { path = a.Path, type = a.Type, entry = a.Path }),
        });
        return WritePlain([new BundleEntry("index.json", "", index), .. assets]);
    }

    internal static byte[] WritePlain(List<BundleEntry> entries)
    {
        using var memory = new MemoryStream();
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (BundleEntry e in entries)
            {
                ZipArchiveEntry entry = zip.CreateEntry(e.Path, CompressionLevel.Optimal);
                entry.LastWriteTime = Time;
                entry.ExternalAttributes = 0;
                using Stream to = entry.Open();
                to.Write(e.Bytes);
            }
        }
        return memory.ToArray();
    }
}
