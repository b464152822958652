using System.Collections.Concurrent;

namespace LastCamp.ContentBuilder;

/// <summary>Runs all steps over the content folder and packs what they make. Any fault stops the build and leaves the last good result in place.</summary>
sealed class Builder
{
    readonly SourceTree tree;
    readonly BuildCache cache;
    readonly Problems problems = new();
    readonly string output;
    readonly string program;
    readonly TextWriter errors;

    Builder(string content, string output, TextWriter errors)
    {
        this.errors = errors;
        this.output = Path.GetFullPath(output);
        tree = new SourceTree(content);
        cache = new BuildCache(this.output);
        program = Hashes.Of(string.Join('|', new[] { typeof(Builder), typeof(ExcelData), typeof(Node), typeof(Md.Login) }.Select(t => t.Module.ModuleVersionId)));
    }

    /// <summary>One for each kind of input. The order does not matter.</summary>
    internal static ContentStep[] Steps =>
    [
        new TableStep(),
        new MessageStep(),
        new RecordStep(),
        new TimelineStep(),
        new TemplateStep(),
        new MaterialStep(),
        new ShaderStep(),
        new PropStep(),
        new BodyStep(),
        new LikenessStep(),
        new GearStep(),
        new PortraitStep(),
        new ClipStep(),
        new AnimatorStep(),
        new MapStep(),
        new ScreenStep(),
        new IconStep(),
        new PhotoStep(),
        new ScriptStep(),
        new PlainStep(),
        new TextStep(),
        new SettingsStep(),
        new SoundStep(),
        new BankStep(),
        new CodeStep(),
    ];

    internal static int Run(string content, string output, TextWriter errors)
    {
        if (!Directory.Exists(content))
        {
            errors.WriteLine($"{content}(1): error: there is no such folder");
            return 1;
        }
        return new Builder(content, output, errors).Run() ? 0 : 1;
    }

    /// <summary>Builds, signs the result and adds it to the folder that games fetch new content from.</summary>
    internal static int Publish(string content, string output, string keyFile, TextWriter errors)
    {
        if (!File.Exists(keyFile))
        {
            errors.WriteLine($"There is no key {keyFile}: --key makes one.");
            return 1;
        }
        int result = Run(content, output, errors);
        if (result == 0)
            new WebFolder(Path.Combine(output, "Web")).Publish(new PackagedBuild(output), Release.Read(new SourceTree(content), new Problems()), File.ReadAllText(keyFile));
        return result;
    }

    /// <summary>Builds into a folder that is thrown away.</summary>
    internal static int Check(string content, TextWriter errors)
    {
        string output = Directory.CreateTempSubdirectory("content-check-").FullName;
        try
        {
            return Run(content, output, errors);
        }
        finally
        {
            Directory.Delete(output, recursive: true);
        }
    }

    bool Run()
    {
        cache.Open();
        string stamp = Hashes.Of(program + string.Join('\n', tree.Files.Select(f => $"{f.Key}|{f.Value.Size}|{f.Value.Time}")));
        var packer = new Packer(cache, problems, output);
        if (stamp == cache.Stamp && packer.IsComplete())
            return true;

        tree.Recall(cache.Files);
        cache.Units = BuildUnits();
        // What a failed unit would have provided is missing only because of its own fault.
        if (problems.Count == 0)
            new Awaited(tree, problems).Check(cache.Units.Values);
        if (problems.Count == 0)
            packer.Pack(cache.Units.Values, Release.Read(tree, problems));

        cache.Stamp = problems.Count == 0 ? stamp : "";
        cache.Save(tree);
        foreach (string line in problems.Lines(Path.GetFileName(tree.Root)))
            errors.WriteLine(line);
        return problems.Count == 0;
    }

    Dictionary<string, UnitResult> BuildUnits()
    {
        var built = new ConcurrentDictionary<string, UnitResult>();
        var work = Steps.SelectMany(step => step.Units(tree).Select(unit => (step, unit)));
        var width = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };
        Parallel.ForEach(work, width, job =>
        {
            (ContentStep step, string unit) = job;
            string key = $"{step.GetType().Name}:{unit}";
            string code = (step.Code is { } files ? tree.HashOfCode(files) : null) ?? program;
            if (cache.Units.TryGetValue(key, out UnitResult? last) && IsCurrent(last, code))
                built[key] = last;
            else if (BuildUnit(step, unit, code) is { } result)
                built[key] = result;
        });
        return built.OrderBy(u => u.Key, StringComparer.Ordinal).ToDictionary();
    }

    bool IsCurrent(UnitResult last, string code) =>
        last.Code == code
        && last.Read.TrueForAll(r => Workbench.IsSame(tree, r.Key, r.Value))
        && last.Products.TrueForAll(p => cache.Holds(p.Hash));

    UnitResult? BuildUnit(ContentStep step, string unit, string code)
    {
        var bench = new Workbench(tree, cache, problems);

        // Readers of the game and the engine report what is wrong with a file in the log: here each such line is a fault.
        using var peer = new Peer(new PeerSettings { Headless = true });
        using Peer.Scope entered = peer.Enter();
        LogSink log = peer.Get<LogSink>();
        log.ToConsole = false;
        log.Written += (level, line) =>
        {
            if (level == Level.Error)
                bench.Error(unit, line);
        };
        try
        {
            step.Build(unit, bench);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or FormatException)
        {
            bench.Error(new Place(unit, 1), e.Message);
        }
        return bench.Failed ? null : bench.Finish(code);
    }
}
