namespace LastCamp.Game.Tests.Combat;

public class SightTests
{
    /// <summary>Somebody like this stands in the way, and an enemy behind: whom does each query find?</summary>
    [Theory]
    [InlineData("nobody", "enemy", "enemy", true)]
    [InlineData("team mate", "enemy", "enemy", true)]
    [InlineData("hidden", "enemy", "enemy", true)]
    [InlineData("dead", "", "", false)]
    [InlineData("dead god", "other", "other", true)]
    [InlineData("wall", "", "", true)]
    public void A_look_meets_who_counts(string between, string crosshair, string ray, bool point)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player viewer = arena.Join(new V3(100, 0, 100)), enemy = arena.Join(new V3(100, 0, 120), camp: 2), other = arena.Join(new V3(between is "nobody" or "wall" ? 150 : 100, 0, 110), camp: between == "team mate" ? 1 : 3);
        arena.Run(10);
        other.charData.isHideBody = between == "hidden";
        other.charData.beGod = between.Contains("god");
        if (between.Contains("dead"))
            other.ChangeState(GameEnum.CharState.Char_Dead, null, false);
        if (between == "wall")
            new Node("wall") { Layer = (int)ELayer.Stones, Position = new V3(100, 1, 110) }.Add<BoxCollider>().Size = new V3(4, 4, 0.2f);

        V3 eye = viewer.trans.Position + new V3(0, 1.3f, 0), way = enemy.Chest() - eye;
        string Name(Player? found) => found == enemy ? "enemy" : found == other ? "other" : found is null ? "" : "?";
        Assert.Equal(crosshair, Name(DamageHelper.RayGetCharacter_HitPoint_New(eye, way, 50, viewer, 1)));
        Assert.Equal(ray, Name(DamageHelper.RayGetCharacter_HitPoint(eye, way, 50, viewer, 1)));
        Assert.Equal(point, DamageHelper.GetHitPoint(eye, way, 50, viewer, 1, LayerHelper.GetAimLayerMask(), out Hit hit));
        Assert.Equal(point, hit.Collider is not null);
        Assert.Equal(between == "nobody", DamageHelper.RayCheckFocusTarget_HitPoint(enemy, eye, way, 50, viewer, 1));
    }

    /// <summary>Shots at the outline of a body pass it, but whoever fires by himself wants to know of it.</summary>
    [Fact]
    public void The_crosshair_remembers_whose_outline_it_passed()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player viewer = arena.Join(new V3(100, 0, 100)), enemy = arena.Join(new V3(100, 0, 120), camp: 2);
        new Node("wall") { Layer = (int)ELayer.Stones, Position = new V3(100, 1, 130) }.Add<BoxCollider>().Size = new V3(9, 9, 0.2f);
        arena.Run(10);
        V3 eye = new(100.17f, 1.65f, 100);
        Assert.Null(DamageHelper.RayGetCharacter_HitPoint_New(eye, new V3(0, 0, 1), 50, viewer, 1));
        Assert.Equal(enemy, DamageHelper.TempAutoFirePlayer);
        Assert.Null(DamageHelper.RayGetCharacter_HitPoint_New(eye + new V3(3, 0, 0), new V3(0, 0, 1), 50, viewer, 1));
        Assert.Null(DamageHelper.TempAutoFirePlayer);
    }

    [Fact]
    public void A_ball_does_not_stop_at_what_it_touches_at_its_start()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        int wall = 1 << (int)ELayer.Stones;
        foreach (float z in (float[])[100.1f, 110])
            new Node("wall") { Layer = (int)ELayer.Stones, Position = new V3(100, 1, z) }.Add<BoxCollider>().Size = new V3(4, 4, 0.1f);
        Assert.True(DamageHelper.GetSpherePoint(new V3(100, 1, 100), 0.5f, new V3(0, 0, 1), 50, null, -1, wall, out Hit hit));
        Assert.Equal(109.95f, hit.Point.Z, 0.01);
    }
}
