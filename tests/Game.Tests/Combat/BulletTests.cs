namespace LastCamp.Game.Tests.Combat;

public class BulletTests
{
    /// <summary>Somebody stands 20 m away, with this in between.</summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("Terrain", false)]
    [InlineData("Bound, leaves", true)]
    [InlineData("Water", true)]
    [InlineData("Shield", false)]
    [InlineData("Shield, no tag", true)]
    [InlineData("team mate", true)]
    [InlineData("dead", true)]
    [InlineData("god", false)]
    [InlineData("Stones", true, true)]
    [InlineData("Stones, two", false, true)]
    public void A_bullet_stops_at_what_stops_it(string between, bool arrives, bool penetrates = false)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = arena.Join(new V3(100, 0, 100)), victim = arena.Join(new V3(100, 0, 120), camp: 2);
        Gun gun = shooter.Arm();
        shooter.charData.CanPenetrate = penetrates;
        // Through a scope, so that the bullet starts at the eye.
        shooter.charData.isScopeAiming = true;
        arena.Run(10);
        if (between is "team mate" or "dead" or "god")
        {
            Player other = arena.Join(new V3(100, 0, 110), camp: between == "team mate" ? 1 : 3);
            other.charData.beGod = between == "god";
            arena.Run(10);
            if (between == "dead")
                other.ChangeState(GameEnum.CharState.Char_Dead, null, false);
        }
        else if (between.Length > 0)
        {
            for (int i = 0; i < (between.Contains("two") ? 2 : 1); i++)
            {
                string layer = between.Split(',')[0];
                var block = new Node("block") { Layer = (int)Enum.Parse<ELayer>(layer), Position = new V3(100, 1, 108 + 4 * i) };
                block.Tag = between == "Shield" ? "Shield" : "";
                BoxCollider box = block.Add<BoxCollider>();
                box.Size = new V3(4, 4, 0.2f);
                box.Surface = between.Contains("leaves") ? "TreeLeaf" : "Stone";
            }
        }
        Bullet bullet = gun.Shoot<Bullet>(victim.Chest());
        int before = victim.charData.HPCur;
        arena.Run(6);
        Assert.Equal((arrives, true), (victim.charData.HPCur < before, bullet.isRecycled));
    }

    [Theory]
    [InlineData(0.5f, false, true)]
    [InlineData(1.5f, false, false)]
    [InlineData(0.5f, true, false)]
    public void A_ball_also_hits_beside_its_way_but_not_behind_a_wall(float aside, bool wall, bool hits)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = arena.Join(new V3(100, 0, 100)), victim = arena.Join(new V3(100, 0, 120), camp: 2);
        Gun gun = shooter.Arm();
        arena.Run(10);
        if (wall)
            new Node("wall") { Layer = (int)ELayer.Terrain, Position = new V3(100, 1, 121) }.Add<BoxCollider>().Size = new V3(9, 9, 0.2f);
        BulletBall ball = gun.Shoot<BulletBall>(victim.Chest() + new V3(aside, 0, 0), GameEnum.ObjType.BulletBall);
        ball.hitRadius = 0.5f;
        int before = victim.charData.HPCur;
        arena.Run(6);
        Assert.Equal(hits, victim.charData.HPCur < before);
    }

    /// <summary>The gun hangs lower than the eye, and beside it: the shot must still go where the crosshair stands.</summary>
    [Theory]
    [InlineData(6, 0, true)]
    [InlineData(6, 0.3f, false)]
    [InlineData(6, -0.3f, false)]
    [InlineData(20, 0, true)]
    [InlineData(20, 0.3f, false)]
    [InlineData(20, -0.3f, false)]
    public void A_shot_from_the_hip_beside_a_head_goes_by(float distance, float aside, bool hits)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = arena.Join(new V3(100, 0, 100)), victim = arena.Join(new V3(100, 0, 100 + distance), camp: 2);
        Gun gun = shooter.Arm();
        arena.Run(10);
        gun.Shoot<Bullet>(victim.getBodyTransform(HumanBone.Head).Position + new V3(aside, 0.05f, 0));
        int before = victim.charData.HPCur;
        arena.Run(6);
        Assert.Equal(hits, victim.charData.HPCur < before);
    }

    /// <summary>The frame in which a bullet reaches its range is not tested any more.</summary>
    [Theory]
    [InlineData(159, true)]
    [InlineData(162, false)]
    public void A_bullet_ends_at_its_range(float distance, bool hits)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = arena.Join(new V3(100, 0, 100)), victim = arena.Join(new V3(100, 0, 100 + distance), camp: 2);
        Gun gun = shooter.Arm(change: record => record.BulletSpeed = 600);
        arena.Run(10);
        gun.Shoot<Bullet>(victim.Chest());
        int before = victim.charData.HPCur;
        arena.Run(8);
        Assert.Equal(hits, victim.charData.HPCur < before);
        Assert.Empty(ObjManager.Instance.ObjPool.getOnList());
    }

    /// <summary>A body leans aside on the screen: its viewer hits what he sees, everybody else what the rules say.</summary>
    [Theory]
    [InlineData(true, true, true)]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    [InlineData(false, false, true)]
    public void Whoever_looks_at_the_screen_hits_what_it_shows(bool mine, bool atShown, bool hits)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player shooter = arena.Join(new V3(100, 0, 100)), victim = arena.Join(new V3(100, 0, 120), camp: 2);
        Gun gun = shooter.Arm();
        shooter.charData.isMyPlayer = mine;
        shooter.charData.isScopeAiming = true;
        arena.Run(10);
        var body = new Node("body", victim.trans) { Position = victim.trans.Position };
        body.Add<Animator>();
        var head = new Node("Head", body) { Position = victim.trans.Position + new V3(1, 1.6f, 0) };
        victim.initView(body, false);
        gun.Shoot<Bullet>(atShown ? head.Position : victim.Chest());
        int before = victim.charData.HPCur;
        arena.Run(3);
        Assert.Equal(hits, victim.charData.HPCur < before);
    }

    [Theory]
    [InlineData("Snow", 3007)]
    [InlineData("Wood", 3003)]
    [InlineData("Prototype", 3008)]
    [InlineData("Shield", 1009003)]
    [InlineData("Grass", 3000)]
    [InlineData("Meat", 3002)]
    [InlineData("Meat, god", 3010)]
    [InlineData("Lava", 3008)]
    [InlineData("Snow, boom", 0)]
    public void Each_surface_shows_its_own_effect(string surface, int expected)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = arena.Join(new V3(100, 0, 100)), other = arena.Join(new V3(110, 0, 100), camp: 2);
        other.charData.beGod = surface.Contains("god");
        Bullet bullet = shooter.Arm().Shoot<Bullet>(new V3(100, 1, 200));
        bullet.isBoomBullet = surface.Contains("boom");
        BoxCollider met = new Node("met").Add<BoxCollider>();
        bullet.PlayHitEffectAndSound(surface.Split(',')[0], new Hit { Collider = met, Normal = new V3(0, 1, 0) }, surface.Contains("god") ? other : null, "");
        Assert.Equal(expected, ObjManager.Instance.EffectPool.getOnList() is [.., var shown] ? shown.EffectId : 0);
    }
}
