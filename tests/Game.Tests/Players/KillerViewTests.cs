/*
 * Checks where KillerView puts the camera when walls stand between the fallen, the killer and the
 * eye. Both tests describe a scene and hand it to Watch, which builds it, moves the killer by
 * script and returns one camera position for each picture. The asserts then read that path, either
 * as a whole or at its end.
 */
namespace LastCamp.Game.Tests.Players;

public sealed class KillerViewTests
{
    [Fact]
    public void The_camera_of_the_fallen_stays_out_of_what_their_killer_runs_past()
    {
        var pillar = new Box(new V3(508, 2, 503), new V3(0.5f, 2, 0.4f));
        V3[] way = Watch(new V3(500, 0, 500), pace: 0.13f, new V3(500, 0, 530), new V3(500, 2, 505), pictures: 150, new Box(new V3(500, 5, 515), new V3(100, 5, 0.5f)), pillar);

        // The killer covers 149 * 0.13 = 19.37 m, to x 519.37. The pillar ends at x 508.5, so the
        // camera has to finish beyond 513.5, having followed him past it.
        Assert.DoesNotContain(way, pillar.Contains);
        Assert.True(way[^1].X > pillar.Max.X + 5);
    }

    [Fact]
    public void The_camera_of_the_fallen_sees_a_killer_who_leans_against_a_house()
    {
        V3[] way = Watch(new V3(500.1f, 0, 500), pace: 0, new V3(490, 0, 500), new V3(490, 2, 500), pictures: 30, new Box(new V3(498.4f, 3, 500), new V3(1.5f, 3, 10)));

        // The house fills x 496.9 to 499.9 and the killer stands 0.2 m from its face, while the
        // camera starts at x 490 on the far side.
        Assert.True(way[^1].X > 499.9f, $"{way[^1]} is not on his side of the house");
    }

    /// <summary>Where the camera is in each picture while the killer runs along x, so many metres a picture.</summary>
    static V3[] Watch(V3 killerAt, float pace, V3 fallen, V3 eye, int pictures, params Box[] walls)
    {
        using var arena = new Arena(pictures: 4);
        using Peer.Scope _ = arena.Enter();
        Player killer = arena.Join(killerAt);
        foreach (Box wall in walls)
            new Node("wall") { Layer = (int)ELayer.Terrain, Position = wall.Center }.Add<BoxCollider>().Size = wall.Half * 2;
        Camera camera = new Node("eye").Add<Camera>();
        camera.Node.Position = eye;
        var view = new KillerView();
        view.Begin(fallen, killer);

        var way = new V3[pictures];
        for (int i = 0; i < pictures; i++)
        {
            arena.RunPictures(1);
            killer.trans.Position = killerAt + new V3(i * pace, 0, 0);
            view.Show(camera, killer);
            way[i] = camera.Node.Position;
        }
        return way;
    }
}
