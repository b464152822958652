namespace LastCamp.Game.Tests.Platform;

/// <summary>Which banks and events the game asks for, read from the engine's record of calls.</summary>
public sealed class SoundManagerTests : IDisposable
{
    readonly Peer peer = new(new PeerSettings { Headless = false });

    public SoundManagerTests()
    {
        using var _ = peer.Enter();
        peer.Get<LogSink>().ToConsole = false;
        Audio.Recording = true;
    }

    public void Dispose() => peer.Dispose();

    static int Count(string start) => Audio.Log.Count(l => l.StartsWith(start, StringComparison.Ordinal));

    [Fact]
    public void A_bank_loads_once_for_each_set_and_again_after_muting()
    {
        using var _ = peer.Enter();
        SoundManager.LoadBank("GunCommon", BankType.Battle);
        SoundManager.LoadBank("GunCommon", BankType.Battle);
        Assert.Equal(1, Count("load guncommon"));
        SoundManager.LoadBank("GunCommon", BankType.Lobby);
        Assert.Equal(2, Count("load guncommon"));
        SoundManager.SetMuteState(true);
        SoundManager.LoadBank("GunCommon", BankType.Battle);
        Assert.Equal(2, Count("load guncommon"));
        SoundManager.SetMuteState(false);
        SoundManager.LoadBank("GunCommon", BankType.Battle);
        Assert.Equal(3, Count("load guncommon"));
    }

    [Fact]
    public void The_factor_scales_every_volume_and_is_kept_between_0_and_1()
    {
        using var _ = peer.Enter();
        SoundManager.SetVolumeParameter(SoundType.sfx, 0.5f);
        SoundManager.VolumeFactor = 0.2f;
        SoundManager.VolumeFactor = 1.7f;
        SoundManager.VolumeFactor = 1;
        Assert.Equal(["parameter sfx_vol 0.5", "parameter sfx_vol 0.1", "parameter sfx_vol 0.5"], Audio.Log.Where(static l => l.StartsWith("parameter")));
    }

    [Fact]
    public void The_heart_beats_once_and_not_in_battle_royale()
    {
        using var _ = peer.Enter();
        GameSettings.Instance.modeType = GameEnum.BattleModeType.BattleRoyale;
        SoundManager.SetHeartbeatState(false);
        GameSettings.Instance.modeType = GameEnum.BattleModeType.TeamMode;
        SoundManager.SetHeartbeatState(false);
        SoundManager.SetHeartbeatState(false);
        SoundManager.ClearAllBanks();
        Assert.Equal(["Play_Heartbeat", "Play_Heartbeat_stop"], Audio.Log.Where(static l => l.StartsWith("post")).Select(static l => l.Split(' ')[2]));
    }

    [Fact]
    public void A_mesh_tells_the_surface_of_each_triangle()
    {
        using var _ = peer.Enter();
        ComponentTypes.Register(typeof(SurfaceIdentifier).Assembly);
        Node wall = Template.Read("""
            {"v":1,"name":"Wall","components":[{"type":"SurfaceIdentifier","set":{"m_SurfaceList":[
              {"m_SurfaceType":"Stone"},{"m_SurfaceType":"Wood","m_Penetration":true}]}}]}
            """, "Wall")!.Copy();
        var mesh = new Mesh { Vertices = new V3[4] };
        mesh.SetTriangles(0, [0, 1, 2, 1, 2, 3]);
        mesh.SetTriangles(1, [0, 1, 3]);
        wall.Add<MeshRenderer>().Mesh = mesh;
        SurfaceIdentifier surfaces = wall.Get<SurfaceIdentifier>()!;
        Assert.Equal([SurfaceType.Stone, SurfaceType.Stone, SurfaceType.Wood, SurfaceType.Stone], ((int[])[-1, 1, 2, 3]).Select(t => surfaces.GetSurfaceType(default, t)));
        Assert.Equal((false, true), (surfaces.CanPenetrate(1), surfaces.CanPenetrate(2)));
    }

    [Theory]
    [InlineData("Glass", "Glass")]
    [InlineData("", "Stone")]
    [InlineData(null, "Stone")]
    public void A_surface_is_named_by_its_material(string? material, string word) => Assert.Equal(word, SurfaceHelper.GetSurfaceType(material));

    [Fact]
    public void The_strongest_paint_decides_what_the_ground_is()
    {
        using var _ = peer.Enter();
        var material = new Material();
        material.Set(Shader.Id("_Control"), Texture.Of(2, 1, [new Rgba(50, 50, 20, 0), new Rgba(0, 0, 0, 200)]));
        material.Set(Shader.Id("_Splat0"), new Texture { Name = "Stone_and_Grass" });
        material.Set(Shader.Id("_Splat3"), new Texture { Name = "FineSand" });
        Assert.Equal("Grass", SurfaceHelper.GetTerrainMeshType(new V2(0, 0), material));
        Assert.Equal("Sand", SurfaceHelper.GetTerrainMeshType(new V2(1, 1), material));
        Assert.Equal("Stone", SurfaceHelper.GetTerrainMeshType(new V2(0, 0), null));
    }
}
