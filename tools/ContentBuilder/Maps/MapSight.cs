namespace LastCamp.ContentBuilder;

/// <summary>Shows an author a map from above, with its walkable ground and its markers, without building anything else.</summary>
static class MapSight
{
    internal static int Print(string content, string map, string file, TextWriter errors)
    {
        string output = Directory.CreateTempSubdirectory("map-").FullName;
        var problems = new Problems();
        using var peer = new Peer(new PeerSettings { Headless = true });
        using Peer.Scope _ = peer.Enter();
        LogSink log = peer.Get<LogSink>();
        log.ToConsole = false;
        log.Written += (level, line) =>
        {
            if (level == Level.Error)
                errors.WriteLine(line);
        };
        try
        {
            var bench = new Workbench(new SourceTree(content), new BuildCache(output), problems);
            new MapStep((view, build, ways, ground, terrain) => File.WriteAllBytes(file, Draw(view, build, ways, ground, terrain))).Build($"maps/{map}", bench);
            foreach (string line in problems.Lines("content"))
                errors.WriteLine(line);
            return problems.Count > 0 ? 1 : 0;
        }
        finally
        {
            Directory.Delete(output, recursive: true);
        }
    }

    static byte[] Draw(MiniMap area, MapBuild build, NavData ways, Ground? ground, Terrain? terrain)
    {
        var view = TopView.Of(area, 1600, build, ground, terrain);
        view.Add(ways);
        List<Node> nodes = [];
        foreach ((string tag, int color) in (ReadOnlySpan<(string, int)>)[(TagHelper.BornPoint, 0xFF4040), (TagHelper.Ladder, 0xFFE040), (TagHelper.PreviewPoint, 0xFF80FF)])
        {
            Node.WithTag(tag, nodes);
            foreach (Node n in nodes)
                view.Dot(n.Position, 4, Rgba.Hex(color));
        }
        Mark<PatrolPosDisplay>(3, 0xFFFFFF);
        Mark<Board>(5, 0x40FFC0);
        Mark<MoveCube>(5, 0x4040FF);
        Mark<SceneDoor>(4, 0xFF9030);
        return view.ToPicture().Png();

        void Mark<T>(int radius, int color) where T : Component
        {
            List<T> all = [];
            Component.All(all);
            all.ForEach(c => view.Dot(c.Node.Position, radius, Rgba.Hex(color)));
        }
    }
}

/// <summary>Gets to see a map while it is being built.</summary>
delegate void MapLook(MiniMap view, MapBuild build, NavData ways, Ground? ground, Terrain? terrain);
