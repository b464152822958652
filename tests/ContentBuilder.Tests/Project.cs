namespace LastCamp.ContentBuilder.Tests;

/// <summary>A copy of the game's content that tests may spoil, with what the builder says about it.</summary>
public sealed class Project : IDisposable
{
    /// <summary>It takes as long to build as all the rest, so a single box stands for it.</summary>
    static readonly string Island = Path.Combine("maps", "Island");

    readonly string folder = Directory.CreateTempSubdirectory("lastcamp-content-").FullName;

    public Project()
    {
        foreach (string file in Directory.EnumerateFiles(Source, "*", SearchOption.AllDirectories).Where(f => !f.Contains(Island)))
            Write(Path.GetRelativePath(Source, file), File.ReadAllText(file));
        Write($"{Island}/map.json", """{"v":1,"name":"Island","children":[{"name":"Floor","piece":{"generator":"Box"}}]}""");
        Write($"{Island}/terrain.json", "{}");
    }

    public string Output => Path.Combine(folder, "out");

    internal static string Source => Path.Combine((string)AppContext.GetData("LastCamp.Content")!, "../../../content");

    public string Read(string file) => File.ReadAllText(Path.Combine(folder, "content", file));

    public void Write(string file, string text)
    {
        string path = Path.Combine(folder, "content", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    public void Delete(string file) => File.Delete(Path.Combine(folder, "content", file));

    /// <summary>Builds; gives what is wrong, a line each.</summary>
    public string[] Build(string? output = null)
    {
        var errors = new StringWriter();
        int code = Builder.Run(Path.Combine(folder, "content"), output ?? Output, errors);
        string[] lines = errors.ToString().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        Assert.Equal(lines.Length > 0 ? 1 : 0, code);
        return lines;
    }

    /// <summary>Builds and offers the result, signed with a key of its own.</summary>
    public void Publish()
    {
        string key = Path.Combine(folder, "key.pem");
        var output = new StringWriter();
        if (!File.Exists(key))
            Assert.Equal(0, KeyFile.Make(key, output, output));
        Assert.Equal(0, Builder.Publish(Path.Combine(folder, "content"), Output, key, output));
    }

    /// <summary>All finished files with their bytes.</summary>
    public static Dictionary<string, string> Files(string output) =>
        Directory.EnumerateFiles(Path.Combine(output, "Packaged"), "*", SearchOption.AllDirectories)
            .ToDictionary(f => Path.GetRelativePath(output, f), f => Hashes.Of(File.ReadAllBytes(f)));

    public void Dispose() => Directory.Delete(folder, recursive: true);
}

/// <summary>All tests of whole builds share one project: the first build of all content takes its time, the others build what changed.</summary>
[CollectionDefinition(nameof(Project))]
public sealed class ProjectCollection : ICollectionFixture<Project>;
