namespace LastCamp.Engine;

/// <summary>
/// Finds the ground on which characters can walk: it asks on a fine grid where one fits, outlines the free ground, and cuts it into convex polygons.
/// Equal colliders give equal bytes, whatever the number of threads.
/// </summary>
public static class NavBaker
{
    /// <summary>What stops walkers, and the water they would swim in.</summary>
    const int Scenery = 0x075022D4;

    /// <summary>Bakes the fixed colliders of the current program: all that run, block characters and lie on these layers.</summary>
    public static NavData Bake(int mask = Scenery, int threads = 0)
    {
        List<Collider> all = [];
        Component.All(all);
        return Bake(all.Where(c => c.Running && !c.IsTrigger && c is not CharacterController && (1 << c.Node.Layer & mask) != 0), threads);
    }

    public static NavData Bake(IEnumerable<Collider> colliders, int threads = 0)
    {
        NavScene scene = new(colliders);
        if (scene.Extent.Min.X > scene.Extent.Max.X)
            return new NavData();

        int x0 = TileAt(scene.Extent.Min.X), x1 = TileAt(scene.Extent.Max.X), z0 = TileAt(scene.Extent.Min.Z), z1 = TileAt(scene.Extent.Max.Z);
        int columns = x1 - x0 + 1;
        var tiles = new List<NavPolygon>[columns * (z1 - z0 + 1)];
        ParallelOptions options = new() { MaxDegreeOfParallelism = threads > 0 ? threads : Environment.ProcessorCount };
        Parallel.For(0, tiles.Length, options, () => new Worker(scene), (i, _, worker) =>
        {
            tiles[i] = worker.Bake(x0 + i % columns, z0 + i / columns);
            return worker;
        }, static _ => { });
        return NavJoiner.Join(scene, [.. tiles.SelectMany(static t => t)]);
    }

    /// <summary>What one thread needs; most of it is memory to be used again.</summary>
    sealed class Worker
    {
        readonly NavTile tile;
        readonly NavOutliner outliner;

        public Worker(NavScene scene)
        {
            tile = new NavTile(scene);
            outliner = new NavOutliner(tile);
        }

        public List<NavPolygon> Bake(int x, int z)
        {
            tile.Fill(x, z);
            return outliner.Outline();
        }
    }

    static int TileAt(float x) => (int)MathF.Floor(x / NavTile.Size);
}
