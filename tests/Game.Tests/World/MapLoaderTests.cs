using LastCamp.Game.Tests.Battle;

namespace LastCamp.Game.Tests.World;

public sealed class MapLoaderTests(MapPack map) : IClassFixture<MapPack>
{
    const string Path = "Scene/Battle/Quarry";

    [Fact]
    public void A_map_comes_in_steps_and_goes_whole()
    {
        using var program = new BattleProgram(map);
        using Peer.Scope _ = program.Enter();
        GameSettings.Instance.isFirstBattle = true;
        List<int> steps = [];
        EventCenter.eventDispatcher.addListener<int>(SystemEvent.ON_SEND_EVENT_TARCKING, steps.Add);
        GameAssetManager assets = GameAssetManager.Instance!;
        int held = assets.LoadedAssetsCount;
        var loader = new MapLoader(Path, loadMaterialsBackground: false);

        List<float> load = Follow(loader.StartLoad());
        Assert.Equal(load.Order(), load);
        Assert.Equal([0, 0.4f, 0.6f, 0.8f, 1], load.Where(p => p is 0 or 0.4f or 0.6f or 0.8f or 1).Distinct());
        Assert.Equal([1, 1, 1], load[^3..]);
        Assert.Equal([200002, 200003, 200004, 200005, 200006, 200007], steps);
        Assert.Equal("Quarry", Scenes.Current.Name);
        Assert.Contains(Scenes.Current.Roots, n => n.Name == "Colliders");

        List<float> unload = Follow(loader.StartUnload());
        Assert.Equal(unload.Order(), unload);
        assets.UnloadUnusedAssets();
        program.Run(5);
        Assert.Null(Scenes.Get("Quarry"));
        Assert.Equal(held, assets.LoadedAssetsCount);
        program.HadNoProblems();

        List<float> Follow(IEnumerator<float> sequence)
        {
            List<float> progress = [];
            program.RunUntil(() =>
            {
                if (!sequence.MoveNext())
                    return true;
                progress.Add(MathF.Round(sequence.Current, 3));
                return false;
            });
            return progress;
        }
    }

    [Fact]
    public void Every_battle_begins_with_whole_reflections()
    {
        using var test = new TestPeer(windowed: true);
        using Peer.Scope _ = test.Peer.Enter();
        for (int battle = 0; battle < 2; battle++)
        {
            var loader = new MapLoader(Path, loadMaterialsBackground: false);
            loader.SetMapConfig(new ExcelData.MapItem { EnviromentReflectionFactor = [0.5f, 0.5f, 0.5f, 0.5f, 0.5f] });
            loader.OnQualityLevelChanged();
            Assert.Equal(0.5f, Look.Reflection);
            loader.StartUnload().MoveNext();
        }
    }
}
