using LastCamp.Game.Render;
using static LastCamp.Game.Render.Outlines;

namespace LastCamp.Game.Tests.Render;

public sealed class ObjectEffectTests : IDisposable
{
    const string Mask = "Project/Effect/OutlineMask", Fill = "Project/Effect/OutlineFill";

    readonly Easel easel = new();

    [Fact]
    public void Marked_bodies_are_masked_and_all_but_the_watched_one_get_a_line()
    {
        using Peer.Scope _ = easel.Enter();
        RenderFeatures.Install();
        easel.Put("Rock", 3);
        Outline("Watched", 4, OutlineMode.OutlineMask);
        Outline("Loot", 5, OutlineMode.ItemBlue);
        Outlines enemy = Outline("Enemy", 6, OutlineMode.Enemy);
        Assert.Equal(["Watched", "Loot", "Enemy"], easel.Things(Mask));
        Assert.Equal(["Enemy", "Loot"], easel.Things(Fill));

        enemy.Enabled = false;
        enemy.Mode = OutlineMode.Teammate;
        Assert.Equal(["Loot"], easel.Things(Fill));
    }

    [Fact]
    public void A_teammate_behind_walls_may_not_be_culled_and_other_marks_stay()
    {
        using Peer.Scope _ = easel.Enter();
        Outlines outlines = Outline("Friend", 5, OutlineMode.Enemy);
        MeshRenderer body = outlines.Node.Get<MeshRenderer>()!;
        body.RenderLayers |= 1 << 20;
        List<bool> told = [];
        ObjEffectManager.Get(body.Node).onOcclusionChanged += manager => told.Add(manager.AllowOcclusionWhenDynamic);
        // The body rests in its pool and comes back.
        body.Node.Active = false;
        body.Node.Active = true;

        outlines.Mode = OutlineMode.Teammate;
        outlines.Mode = OutlineMode.TeammateHidden;
        Assert.Equal((false, 1u | 16 | 1 << 20), (body.OccludeWhileMoving, body.RenderLayers));

        outlines.Enabled = false;
        Assert.Equal((true, 1u | 1 << 20), (body.OccludeWhileMoving, body.RenderLayers));
        Assert.Equal([false, true], told);
    }

    [Fact]
    public void The_corners_of_a_cube_get_one_normal_each_for_a_line_without_cracks()
    {
        using Peer.Scope _ = easel.Enter();
        Mesh cube = Outline("Cube", 5, OutlineMode.Enemy).Node.Get<MeshRenderer>()!.Mesh!;
        Assert.Equal(cube.Vertices.Select(v => SmoothNormalBaker.GetCompressedSmoothedNormals(SimMath.Normalize(v))), cube.UV(3));
        V2 packed = SmoothNormalBaker.GetCompressedSmoothedNormals(V3.UnitX);
        Assert.Equal((248, 0.5f), ((int)MathF.Round(packed.X * 255), packed.Y));
    }

    [Fact]
    public void A_shadow_of_its_own_is_made_of_the_coarsest_level_and_of_all_that_has_none()
    {
        using Peer.Scope _ = easel.Enter();
        RenderFeatures.Install();
        Node thing = new("Thing");
        MeshRenderer fine = easel.Put("Fine", 4), coarse = easel.Put("Coarse", 4), hidden = easel.Put("Hidden", 4), loose = easel.Put("Loose", 5);
        foreach (MeshRenderer part in (MeshRenderer[])[fine, coarse, hidden, loose])
            part.Node.SetParent(thing);
        hidden.Node.Active = false;
        thing.Add<LodGroup>().Levels = [new LodLevel { Height = 0.5f, Renderers = [fine] }, new LodLevel { Renderers = [coarse, hidden] }];
        ProjectionShadow shadow = thing.Add<ProjectionShadow>();
        Assert.Equal([coarse, loose], shadow.FindRenderers());
        Assert.Equal(["Coarse", "Loose"], easel.Things("Project/ProjectionShadow"));

        shadow.StencilRef = 300;
        Assert.Equal(255, shadow.StencilRef);
        shadow.Enabled = false;
        Assert.Empty(easel.Things("Project/ProjectionShadow"));
    }

    [Fact]
    public void A_scan_runs_its_way_and_then_fades()
    {
        using Peer.Scope _ = easel.Enter();
        ScanEffectObj scan = new Node("Scan").Add<ScanEffectObj>();
        (scan.scanDuration, scan.disappearDuration) = (2, 1);
        (float Seconds, float Radius, float Intensity)[] course = [(1, 5, 1), (1, 10, 1), (0.5f, 10, 0.5f), (1, 10, 0)];
        foreach ((float seconds, float radius, float intensity) in course)
        {
            for (float t = 0; t < seconds - 0.001f; t += 0.1f)
                easel.Test.Run(1, 0.1);
            Assert.Equal((radius, intensity), (scan.Radius, scan.Intensity), (a, b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.01f);
        }
    }

    [Fact]
    public void Transparency_works_on_one_copy_and_lowers_only_the_queue_it_raised()
    {
        using Peer.Scope _ = easel.Enter();
        var glow = new Material(Shader.Find("Project/Effect/Highlight"));
        MeshRenderer body = easel.Put("Body", 5);
        body.Shared = [easel.Lit, glow];

        MaterialUtils.SetTransparent(body, false, 1, 5, 10);
        Material copy = body.Shared[0]!;
        Assert.Equal(2000, copy.Queue);

        MaterialUtils.SetTransparent(body, true, 0.3f, 5, 10);
        MaterialUtils.SetTransparent(body, true, 0.4f, 5, 10);
        Assert.Equal([copy, glow], body.Shared);
        Assert.Equal((3000, 0.4f, false), (copy.Queue, copy.Get(ShaderPropertyName.BaseColorID).W, copy.Pass("ShadowCaster")));
        Assert.Equal((2000, 1), (easel.Lit.Queue, easel.Lit.Get(ShaderPropertyName.BaseColorID).W));

        MaterialUtils.SetTransparent(body, false, 1, 5, 10);
        Assert.Equal((2000, true), (copy.Queue, copy.Pass("ShadowCaster")));
    }

    [Fact]
    public void Combined_meshes_take_over_the_levels_they_have()
    {
        using Peer.Scope _ = easel.Enter();
        var node = new Node("House") { Position = new V3(0, 0, 5) };
        LodGroup group = node.Add<LodGroup>();
        group.Levels = [Level("Near"), Level("Far")];
        MeshCombiner combiner = node.Add<MeshCombiner>();
        combiner.SetOriginalLODS(group.Levels);
        combiner.SetCombinedLODs([Level("Joined")]);

        combiner.ApplyCombinedLODs();
        Assert.Equal(["Joined"], easel.Things());
        combiner.ApplyOriginalLODs();
        Assert.Equal(["Near"], easel.Things());

        LodLevel Level(string name) => new() { Renderers = [easel.Put(name, 5)] };
    }

    public void Dispose() => easel.Dispose();

    Outlines Outline(string name, float z, OutlineMode mode)
    {
        Node node = easel.Put(name, z).Node;
        Outlines outlines = node.Add<Outlines>();
        ObjEffectManager.Get(node).UpdateRenderers();
        outlines.Mode = mode;
        return outlines;
    }
}
