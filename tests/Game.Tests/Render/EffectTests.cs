using LastCamp.Game.Render;

namespace LastCamp.Game.Tests.Render;

public class EffectTests
{
    const int StoneHit = 3008, ThrowLine = 55, FallTrail = 17, Ripples = 56;

    [Theory]
    [InlineData(40, true)]
    [InlineData(41, false)]
    public void A_look_loads_only_near_the_camera(float distance, bool loads)
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        viewer.Eye.Position = new V3(500, 0, 0);
        EffectBase effect = Viewer.Show(Ripples);
        effect.trans.Position = new V3(500, 0, distance);
        viewer.Arena.Run();
        Viewer.FinishLoading();
        Assert.Equal(loads, effect.initViewFin);

        viewer.Eye.Position += V3.UnitZ;
        viewer.Arena.Run();
        Viewer.FinishLoading();
        Assert.NotNull(effect.node.GetBelow<Particles>());
        Assert.Equal(new V3(500, 0, distance), effect.trans.Position);
    }

    [Fact]
    public void A_look_that_comes_after_the_end_stays_hidden_and_serves_the_next_use()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        EffectBase first = Viewer.Show(StoneHit), released = Viewer.Show(Ripples);
        first.Dead();
        released.Release();
        Viewer.FinishLoading();
        Assert.True(first.initViewFin && !first.node.Active);
        Assert.False(released.initViewFin);

        Node look = first.node;
        Assert.Same(first, Viewer.Show(StoneHit));
        Assert.True(first.node == look && look.Active && !first.isDead);
    }

    [Fact]
    public void Only_the_last_lifetime_counts_and_none_outlives_its_use()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        EffectBase effect = Viewer.Show(Ripples);
        effect.autoDestroy(0.2f);
        effect.autoDestroy(1);
        effect.autoDestroy(0);
        viewer.Arena.Run(13);
        Assert.False(effect.isDead);
        viewer.Arena.Run(4);
        Assert.True(effect.isDead);

        Viewer.Show(Ripples).autoDestroy(0.2f);
        effect.Dead();
        Assert.Same(effect, Viewer.Show(Ripples));
        viewer.Arena.Run(30);
        Assert.False(effect.isDead || effect.hasAutoDeadTime());
    }

    [Fact]
    public void A_trail_lingers_after_the_rest_has_gone()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        EffectBase effect = Viewer.Show(FallTrail);
        Viewer.FinishLoading();
        effect.Dead();
        Assert.Equal((true, true, false), (effect.node.Active, effect.node.Child("Trail")!.Active, effect.node.Child("Wind")!.Active));
        viewer.Arena.Run(17);
        Assert.False(effect.node.Active);
        Assert.True(Viewer.Show(FallTrail).node.Child("Wind")!.Active);
    }

    [Fact]
    public void What_was_asked_of_particles_before_they_came_holds_for_them()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        var effect = (PsEffect)Viewer.Show(Ripples, GameEnum.EffectType.PsEffect);
        effect.setEmissionRate(5);
        effect.Stop();
        Viewer.FinishLoading();
        Particles particles = effect.node.GetBelow<Particles>()!;
        Assert.Equal((5f, false), (particles.Rate, particles.Playing));

        effect.Play();
        effect.StopNextFrame();
        viewer.Arena.Run(2);
        Assert.True(particles.Playing);
        viewer.Arena.Run(3);
        Assert.False(particles.Playing);
    }

    [Fact]
    public void A_line_grows_to_its_points_and_forgets_them_at_its_end()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        var effect = (LineEffect)Viewer.Show(ThrowLine, GameEnum.EffectType.LineEffect);
        Viewer.FinishLoading();
        LineRenderer line = effect.node.GetBelow<LineRenderer>()!;
        effect.SetRenderer([V3.UnitX, V3.UnitY]);
        effect.SetRenderer([]);
        effect.SetPosition(3, V3.UnitZ);
        Assert.Equal((4, V3.UnitY, V3.UnitZ, V3.UnitX), (line.Count, line.Points[1], line.Points[3], effect.trans.Position));
        effect.Dead();
        Assert.Equal(0, line.Count);
    }

    [Fact]
    public void After_the_loading_screen_nothing_loads_and_a_hail_of_hits_makes_no_garbage()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        Stock();
        viewer.Eye.Position = new V3(900, 0, 900);
        foreach (ExcelData.EffectItem row in ExcelData.Effect.Values)
            Assert.True(GameAssetManager.Instance!.LoadAsset<Template>(row.EffectUrlName).GetAsset(0) is not null, row.EffectUrlName);
        foreach (ExcelData.GunWpItem row in ExcelData.GunWp.Values)
            Assert.True(GameAssetManager.Instance!.LoadAsset<Template>(row.ModelUrl).GetAsset(0) is not null, row.ModelUrl);

        Hail();
        Assert.Equal(60, Hail());
        Assert.Equal(0, Garbage.Of(() => Hail()));

        int Hail()
        {
            int ready = 0;
            for (int i = 0; i < 60; i++)
            {
                ready += Viewer.Show(StoneHit).initViewFin ? 1 : 0;
                viewer.Arena.Run();
            }
            return ready;
        }
    }

    [Fact]
    public void No_effect_with_a_lifetime_is_cut_off_while_its_particles_still_show()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        Stock();
        List<string> cut = [];
        foreach (ExcelData.EffectItem row in ExcelData.Effect.Values.Where(r => r.EffectLiftTime > 0))
        {
            List<Particles> parts = [];
            Viewer.Show(row.Id).node.AllBelow(parts, inactive: true);
            cut.AddRange(parts.Where(p => (p.Rate > 0 && p.Duration == 0) || p.Delay + p.Duration + p.Life.Y > row.EffectLiftTime + 0.001f)
                .Select(p => $"{row.EffectUrlName} {p.Node.Name}"));
        }
        Assert.True(cut.Count == 0, string.Join('\n', cut));
    }

    static void Stock()
    {
        ViewStock stock = ObjManager.Instance.Node.Add<ViewStock>();
        Routine filling = stock.StartRoutine(stock.Fill(static _ => { }));
        Viewer.Until(() => filling.Done);
    }
}
