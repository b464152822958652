namespace LastCamp.Game.Tests.Players;

public sealed class KillerViewTests
{
    [Fact]
    public void The_camera_of_the_fallen_stays_out_of_what_their_killer_runs_past()
    {
        using var arena = new Arena(pictures: 4);
        using Peer.Scope _ = arena.Enter();
        Player killer = arena.Join(new V3(500, 0, 500));
        Put(new V3(500, 5, 515), new V3(200, 10, 1));
        var pillar = new Box(new V3(508, 2, 503), new V3(0.5f, 2, 0.4f));
        Put(pillar.Center, pillar.Half * 2);
        (Camera camera, KillerView view) = Fall(new V3(500, 0, 530), killer, new V3(500, 2, 505));

        for (int i = 0; i < 150; i++)
        {
            arena.RunPictures(1);
            killer.trans.Position = new V3(500 + i * 0.13f, 0, 500);
            view.Show(camera, killer);

            Assert.False(pillar.Contains(camera.Node.Position), $"{camera.Node.Position} lies in the pillar");
        }
        Assert.True(camera.Node.Position.X > pillar.Max.X + 5);
    }

    [Fact]
    public void The_camera_of_the_fallen_sees_a_killer_who_leans_against_a_house()
    {
        using var arena = new Arena(pictures: 4);
        using Peer.Scope _ = arena.Enter();
        Player killer = arena.Join(new V3(500.1f, 0, 500));
        Put(new V3(498.4f, 3, 500), new V3(3, 6, 20));
        (Camera camera, KillerView view) = Fall(new V3(490, 0, 500), killer, new V3(490, 2, 500));

        for (int i = 0; i < 30; i++)
        {
            arena.RunPictures(1);
            view.Show(camera, killer);
        }

        Assert.True(camera.Node.Position.X > 499.9f, $"{camera.Node.Position} is not on his side of the house");
    }

    static (Camera, KillerView) Fall(V3 at, Player killer, V3 eye)
    {
        Camera camera = new Node("eye").Add<Camera>();
        camera.Node.Position = eye;
        var view = new KillerView();
        view.Begin(at, killer);
        return (camera, view);
    }

    static void Put(V3 at, V3 size) => new Node("wall") { Layer = (int)ELayer.Terrain, Position = at }.Add<BoxCollider>().Size = size;
}
