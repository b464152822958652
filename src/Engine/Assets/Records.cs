namespace LastCamp.Engine;

/// <summary>Reads authored records and plain JSON texts.</summary>
static class Records
{
    /// <summary>The class a JSON file becomes: that it was stored as, else the record class the caller wants, else plain text.</summary>
    internal static Type TypeOf(string stored, Type wanted)
    {
        if (stored != "" && ComponentTypes.TryGetRecord(stored, out Type? known))
            return known;
        return wanted.IsSubclassOf(typeof(Record)) && !wanted.IsAbstract ? wanted : typeof(TextFile);
    }

    internal static Asset? Load(AssetFile file)
    {
        if (file.Read() is not { } bytes)
            return null;
        Type type = TypeOf(file.Type, file.Wanted);
        if (type == typeof(TextFile))
            return new TextFile(bytes);
        if (SourceReader.Read(bytes, file.Place) is not { } source)
            return null;

        source = SourceMerge.Resolve(source, new SourceFiles(file.Store, file.Place).Record);
        if (source.Members is null)
        {
            source.Complain($"a {type.Name} is an object, not a {source.Kind}");
            return null;
        }
        var record = (Record)Activator.CreateInstance(type, nonPublic: true)!;
        new ValueCompiler(file.Store).Fill(record, source);
        record.OnLoaded();
        return record;
    }
}
