using LastCamp.Game.Tests.App;

namespace LastCamp.Game.Tests.Platform;

/// <summary>What the real game plays, with its scripts and the shipped content.</summary>
public sealed class HeardGameTests : IDisposable
{
    const int Rate = 30, Brawl = 10004, Training = 20001;

    readonly ShippedGame game = new() { Rate = Rate };
    readonly Ears ears = new();

    public HeardGameTests()
    {
        using Peer.Scope _ = game.Enter();
        Peer.Current.Get<AudioFront>().Device = ears;
        Audio.Recording = true;
        game.StartToTitle();
        ShippedGame.RunScript("Backend.enter('Tester')");
        game.Wait(1);
    }

    public void Dispose() => game.Dispose();

    static Player Me => ObjManager.MyPlayer!;

    static IEnumerable<Voice> GunLoops => Peer.Current.Get<AudioFront>().Voices.Where(static v => v is { Over: false, Sound.Shots: > 0 });

    static bool IsInLivingHands(Voice loop) => ObjManager.Instance.playerOnList.Any(p => !p.IsDeadState() && p.weaponSystem.getActiveGun()?.nodeTrans == loop.At);

    void Hold(double seconds, Key key) => game.Hold(game.Hands.Keys, key, (int)(seconds * Rate), after: Rate / 2);

    void Fire(double seconds) => game.Hold(game.Hands.Buttons, MouseButton.Left, (int)(seconds * Rate), after: Rate / 2);

    void Enter(int mode)
    {
        ShippedGame.RunScript($"Backend.profile().mode = {mode} Flow.start()");
        game.RunUntil(() => BattleManager.Instance!.LogicStarted);
        game.Wait(1);
    }

    void Leave()
    {
        BattleManager.Instance!.StopBattle();
        game.RunUntil(() => ShippedGame.IsOpen("Lobby"));
        game.Wait(3);
    }

    void AskedOnlyForWhatExists()
    {
        Assert.DoesNotContain(Audio.Log, static call => call.StartsWith("post unknown"));
        Assert.DoesNotContain("nothing", ears.Heard);
    }

    [Fact]
    public void Camp_and_battles_take_turns_and_leave_no_loop_behind()
    {
        using Peer.Scope _ = game.Enter();
        string[] camp = ["Ambience/Birds", "Ambience/Fire", "Music/Lobby"];
        Assert.Equal(camp, Ears.Loops);
        for (int battle = 0; battle < 2; battle++)
        {
            ears.Heard.Clear();
            Enter(Brawl);
            Assert.Equal(["Ambience/Birds", "Ambience/Quarry", "Ambience/Wind"], Ears.Loops);
            // Long enough for the first fights, and left in the middle of one.
            int enough = ears.LoopShots + 400, orphanFrames = 0;
            for (int frame = 0; frame < 120 * Rate && (ears.LoopShots < enough || !GunLoops.Any()); frame++)
            {
                game.Run();
                orphanFrames = GunLoops.All(IsInLivingHands) ? 0 : orphanFrames + 1;
                Assert.True(orphanFrames < Rate / 5, "A gun's loop outlives its shooter");
            }
            Assert.Equal(["UI/Count", "UI/Count", "UI/Count", "UI/Start"], ears.Heard.Where(static s => s.StartsWith("UI/")));
            Assert.Contains("Hit/Meat", ears.Heard);
            Leave();
            Assert.Equal(camp, Ears.Loops);
        }
        AskedOnlyForWhatExists();
    }

    [Fact]
    public void Every_gun_sounds_the_shots_that_it_fires_and_its_reload()
    {
        using Peer.Scope _ = game.Enter();
        Enter(Training);
        (int Id, string Name, int ShotsOfSingle)[] guns =
        [
            (201101000, "Kestrel", 1), (201102000, "Badger", 1), (201103000, "Trident", 3), (201201000, "Heron", 1),
            (201301000, "Condor", 1), (201401000, "Mammoth", 1), (201501000, "Wasp", 1), (201601000, "Boar", 1),
        ];
        foreach ((int id, string name, int shotsOfSingle) in guns)
        {
            Me.EquipGunWeapon(id, GameSceneManager.Instance!.getItemPvpId(), 1);
            Hold(2, Key.D1);
            Gun gun = Me.weaponSystem.getActiveGun()!;
            (int loaded, int loopShots) = (gun.gunD.CurrentMagzine, ears.LoopShots);
            Fire(0.9);
            game.Wait(1.5);
            int singles = ears.Heard.Count(s => s == $"Gun/{name}/Single");
            Assert.Contains($"Gun/{name}/Single", ears.Heard);
            Assert.Equal((name, loaded - gun.gunD.CurrentMagzine), (name, singles * shotsOfSingle + ears.LoopShots - loopShots));
            Hold(6, Key.R);
            Assert.Contains($"Gun/{name}/ClipIn", ears.Heard);
        }

        Gun last = Me.weaponSystem.getActiveGun()!;
        ears.Heard.Clear();
        foreach (WeaponSoundType kind in (WeaponSoundType[])[WeaponSoundType.SingleFire_Silencer, WeaponSoundType.StopFire, WeaponSoundType.ClipOut])
            SoundManager.PlayWeaponSound(kind, last, isMe: false);
        Assert.Equal(["Gun/Boar/SingleSil", "Gun/Boar/EndSil", "Gun/Boar/ClipOut"], ears.Heard);
        AskedOnlyForWhatExists();
    }

    [Fact]
    public void Steps_tell_every_ground_also_after_the_banks_were_cleared()
    {
        using Peer.Scope _ = game.Enter();
        Enter(Training);
        // The first level place of each kind.
        Dictionary<string, V3> grounds = [];
        for (float x = -38; x < 38; x += 0.5f)
        {
            for (float z = -20; z < 38; z += 0.5f)
            {
                if (Physics.Ray(new V3(x, 2, z), -V3.UnitY, out Hit hit, 2.2f, LayerHelper.GetGroundLayerMask()) && hit.Normal.Y > 0.99f)
                    grounds.TryAdd(SurfaceHelper.GetSurfaceType(SurfaceHelper.SurfaceOf(hit)), hit.Point);
            }
        }
        Assert.Superset(new HashSet<string> { "Grass", "Sand", "Stone", "Wood", "Metal" }, grounds.Keys.ToHashSet());

        SoundManager.ClearAllBanks();
        foreach ((string ground, V3 place) in grounds)
        {
            ears.Heard.Clear();
            Me.nodeTrans.Position = CameraManager.Instance!.mainCameraTrans!.Position = place;
            Me.FootstepComponent!.ExecuteFootstep(FootstepComponent.FootSide.left, "JumpLand");
            Me.FootstepComponent.ExecuteFootstep(FootstepComponent.FootSide.right, "Run");
            Assert.Contains($"Step/{(ground == "Glass" ? "Wood" : ground)}/Run", ears.Heard);
        }

        ears.Heard.Clear();
        Me.nodeTrans.Position += V3.UnitY * 41;
        Me.FootstepComponent!.ExecuteFootstep(FootstepComponent.FootSide.left, "JumpLand");
        Assert.Empty(ears.Heard);
    }

    [Fact]
    public void Buttons_answer_to_keys_and_volumes_follow_the_settings()
    {
        using Peer.Scope _ = game.Enter();
        ears.Heard.Clear();
        Hold(0.1, Key.Enter);
        Hold(0.1, Key.Down);
        Hold(0.1, Key.Escape);
        Assert.Equal(["UI/Confirm", "UI/Hover", "UI/Back"], ears.Heard);

        ShippedGame.RunScript("LocalCache.SetInt('setting_6101', 50) LocalCache.SetInt('setting_6102', 0) Sound.applyVolumes()");
        AudioFront front = Peer.Current.Get<AudioFront>();
        Assert.Equal((0, 0.25f, 0.25f), (front.Parameter("music_vol"), front.Parameter("sfx_vol"), front.Parameter("amb_vol")));
    }
}
