using LastCamp.Game.Render;
using LastCamp.Game.Tests.Battle;
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Render;

public class BudgetTests
{
    // This battle has no scripts; the HUD takes up to so much.
    const int HudTriangles = 9500, HudDraws = 40;

    /// <summary>Over the shoulders of all ten, in all directions: while they stand together at the start, and twice in the fight.</summary>
    [Theory]
    [InlineData(0, 150_000, 3)]
    [InlineData(0, 150_000, 12)]
    [InlineData(3, 1_200_000, 3)]
    public void No_view_of_the_quarry_costs_more_than_its_tier_allows(int tier, int triangles, int seed)
    {
        using var program = new BattleProgram(Tables.Packaged, windowed: true);
        using Peer.Scope _ = program.Enter();
        Drawing drawing = Peer.Current.Get<Drawing>();
        var gpu = new RecordingGpu();
        drawing.Gpu = gpu;
        Engine.App.ScreenSize = new V2(1280, 720);
        new BotBattle { ModeId = 10004, SceneId = 7, Seed = seed }.Start();
        program.RunUntil(() => BattleProgram.Manager.BattlePhase == BattlePhase.Battle);
        GameQualitySettings.SetQualityLevel(tier + 1);
        program.Run();

        var tour = new ViewTour();
        (long Triangles, string Where) most = default;
        int mostDraws = 0;
        for (int frame = 0; frame < 720; frame++)
        {
            (tour.Turn, tour.Fighter) = (frame / 2 * 30, frame / 24 * 3);
            gpu.Forget();
            program.Run();
            if (drawing.Triangles > most.Triangles)
                most = (drawing.Triangles, $"{Camera.Main!.Node.Position} towards {Camera.Main.Node.Euler.Y}: {Heaviest(gpu.Lines)}");
            mostDraws = Math.Max(mostDraws, drawing.Draws);
        }
        Assert.True(most.Triangles > triangles / 5 && most.Triangles <= triangles - HudTriangles, $"{most.Triangles} triangles from {most.Where}");
        Assert.InRange(mostDraws, 50, 600 - HudDraws);
    }

    /// <summary>From where people are born all over the Island, with a squad in view.</summary>
    [Fact]
    public void No_view_of_the_island_costs_more_than_the_lowest_tier_allows()
    {
        using var program = new BattleProgram(Tables.Packaged, windowed: true);
        using Peer.Scope _ = program.Enter();
        Drawing drawing = Peer.Current.Get<Drawing>();
        drawing.Gpu = new RecordingGpu();
        Engine.App.ScreenSize = new V2(1280, 720);
        var tour = new MapTour(others: 0);
        new BotBattle { ModeId = 10004, SceneId = 1, Seed = 1 }.Start();
        program.RunUntil(() => BattleProgram.Manager.BattlePhase == BattlePhase.Battle);
        GameQualitySettings.SetQualityLevel(1);

        foreach (V3 place in tour.Places.Take(40))
        {
            for (int yaw = 0; yaw < 360; yaw += 60)
            {
                (tour.Place, tour.Yaw) = (place, yaw);
                program.Run(2);
                Assert.True(drawing.Triangles is > 5000 and <= 150_000 - HudTriangles, $"{drawing.Triangles} triangles from {place} towards {yaw}");
            }
        }
    }

    // Orders read "draw Project/Lit Chunk_3_4_1 3600 x 1"; meshes that differ only in their numbers are added up, but for the level at the end.
    static string Heaviest(List<string> orders) => string.Join(", ", orders.Select(l => l.Split(' ')).Where(w => w[0] == "draw")
        .AggregateBy(w => w[2].Split('_') is [var name, .., var level] ? $"{name} {level}" : w[2], 0, (sum, w) => sum + int.Parse(w[^3]) / 3 * int.Parse(w[^1]))
        .OrderByDescending(p => p.Value).Take(12).Select(p => $"{p.Key}: {p.Value}"));
}
