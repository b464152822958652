/*
 * Checks the way WinnerView leads the camera from behind a winner round to his front when walls
 * stand close. Both tests place the winner at (500, 0, 500) and the camera 3 m behind at z 497,
 * call Begin once, then run a picture and call Show in turn. The first looks only at where the
 * camera ends, the second at its whole way.
 */
namespace LastCamp.Game.Tests.Players;

public sealed class WinnerViewTests
{
    [Theory]
    [InlineData(100)]
    [InlineData(1.9f)]
    public void The_camera_comes_round_to_the_winners_face_also_where_he_stands_before_a_house(float away)
    {
        using var arena = new Arena(pictures: 4);
        using Peer.Scope _ = arena.Enter();
        Player winner = arena.Join(new V3(500, 0, 500));
        new Node("wall") { Layer = (int)ELayer.Terrain, Position = new V3(500, 5, 500 + away + 0.5f) }.Add<BoxCollider>().Size = new V3(20, 10, 1);
        Camera camera = new Node("eye").Add<Camera>();
        camera.Node.Position = new V3(500, 2, 497);
        // He has run towards the camera without turning round.
        winner.nodeTrans.Rotation = SimMath.Euler(0, 180, 0);
        var view = new WinnerView();
        view.Begin(camera, winner);
        for (int i = 0; i < 120; i++)
        {
            arena.RunPictures(1);
            view.Show(camera, winner);
        }
        // The wall's near face is at 500 + away, so with 1.9 only z 501 to 501.9 is left for the
        // camera.
        Assert.InRange(camera.Node.Position.Z, 501, 500 + away);
    }

    [Theory]
    [InlineData(0.9f, 100)]
    [InlineData(100, 0.9f)]
    [InlineData(0.9f, 0.9f)]
    public void No_wall_beside_the_winner_comes_before_him(float left, float right)
    {
        using var arena = new Arena(pictures: 4);
        using Peer.Scope _ = arena.Enter();
        Player winner = arena.Join(new V3(500, 0, 500));
        // The walls are 0.2 m thick, so the extra 0.1 puts their inner faces exactly left and
        // right metres from the winner.
        foreach (float x in (float[])[500 - left - 0.1f, 500 + right + 0.1f])
            new Node("wall") { Layer = (int)ELayer.Terrain, Position = new V3(x, 5, 500) }.Add<BoxCollider>().Size = new V3(0.2f, 10, 20);
        Camera camera = new Node("eye").Add<Camera>();
        camera.Node.Position = new V3(500, 2, 497);
        var view = new WinnerView();
        view.Begin(camera, winner);
        for (int i = 0; i < 600; i++)
        {
            arena.RunPictures(1);
            view.Show(camera, winner);
            // Tested in each picture, because the way round leads past his side, where the walls
            // are, and the end alone would not show a crossing.
            Assert.InRange(camera.Node.Position.X, 500 - left, 500 + right);
        }
        Assert.True(camera.Node.Position.Z > 501);
    }
}
