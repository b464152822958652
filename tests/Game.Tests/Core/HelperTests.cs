namespace LastCamp.Game.Tests.Core;

public class HelperTests
{
    [Fact]
    public void Masks_are_those_that_maps_and_scripts_were_made_for()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        Assert.Equal(
            [
                0x07502294, 0x07536010, 0x00010000, 0x07516010, 0x07516810, 0x07582800, 0x07502010, 0x075022C0, 0x07502AC0, 0x075022C4,
                0x40, 0x80, 0x10, 0x07502280, 0x07502290, 0x07502290, 0x075020C0, 0x07502200, 0x07512240, 0x07506000, 595968,
            ],
            [
                LayerHelper.GetNavMeshLayerMask(), LayerHelper.GetHitLayerMask(), LayerHelper.GetHitDamageableLayerMask(),
                LayerHelper.GetAimLayerMask(), LayerHelper.GetUIHitLayerMask(), LayerHelper.GetSignLayerMask(),
                LayerHelper.GetIKCameraLayerMask(), LayerHelper.GetGrapplingLayerMask(false), LayerHelper.GetGrapplingLayerMask(true),
                LayerHelper.GetGrapplingColliderLayerMask(), LayerHelper.LadderLayerMask, LayerHelper.WallRunLayerMask,
                LayerHelper.WaterLayerMask, LayerHelper.GetGroundLayerMask(), LayerHelper.GetItemGroundLayerMask(),
                LayerHelper.GetParachutingLayerMask(), LayerHelper.GetWallRunLayerMask(), LayerHelper.GetCameraGunLayerMask(),
                LayerHelper.GetGrenadeLayerMask(), LayerHelper.GetGrenadeBarrierLayerMask(), PhysicsHelper.DynamicLayerMask,
            ]);
        Assert.Equal([7, 9, 13, 20, 22, 24, 25, 26], LayerHelper.GetLayers(LayerHelper.GetGroundLayerMask()).Select(l => (int)l));
    }

    [Fact]
    public void Hit_boxes_keep_their_layer_when_a_character_moves_to_the_menu()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var body = new Node("body") { Layer = (int)ELayer.Player };
        var box = new Node("box", body) { Layer = (int)ELayer.Damageable };
        var hidden = new Node("hidden", body) { Active = false };
        LayerHelper.SetObjLayerWithOutDamageable(body, ELayer.UI, includeInactive: false);
        Assert.Equal([(int)ELayer.UI, (int)ELayer.Damageable, 0], [body.Layer, box.Layer, hidden.Layer]);
    }

    [Fact]
    public void Every_easing_runs_from_0_to_1()
    {
        foreach (EaseHelper.Function f in Enum.GetValues<EaseHelper.Function>())
        {
            Assert.Equal(0, EaseHelper.Interpolate(0, f), 0.001f);
            Assert.Equal(1, EaseHelper.Interpolate(1, f), 0.001f);
            // Both halves of a form that turns in its middle meet there.
            Assert.Equal(EaseHelper.Interpolate(0.49999f, f), EaseHelper.Interpolate(0.5f, f), 0.01f);
        }
        Assert.Equal(0.75f, EaseHelper.Interpolate(0.5f, EaseHelper.Function.QuadraticEaseOut));
        Assert.Equal(0.3f, EaseHelper.Interpolate(0.3f, (EaseHelper.Function)31));
    }

    [Theory]
    [InlineData(0.0015f, 2)]
    [InlineData(-0.0015f, -1)]
    [InlineData(-0.0005f, 0)]
    [InlineData(12.3456f, 12346)]
    public void Lengths_travel_as_thousandths(float length, int sent)
    {
        Assert.Equal(sent, MathHelper.FloatToInt(length));
        Assert.Equal(length, MathHelper.IntToFloat(sent), 0.00051f);
    }

    [Theory]
    [InlineData(0, 5, 2, 4f, 6f)]
    [InlineData(1, 0, 1, 0f, 0f)]
    [InlineData(3, 5, 0, 0f, 0f)]
    public void A_line_cuts_a_circle(float y, float x, int points, float first, float second)
    {
        int n = MathHelper.CalculatePointIntersectBetweenLineAndCircle(new V2(x, y), 1, default, V2.UnitX, out V2 a, out V2 b);
        Assert.Equal(points, n);
        Assert.Equal(first, a.X, 0.01f);
        Assert.Equal(second, b.X, 0.01f);
    }

    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(1, -1, 45)]
    [InlineData(0, -1, 90)]
    [InlineData(-1, 1, 225)]
    [InlineData(0, 0, 0)]
    public void Headings_turn_downwards(float x, float y, float heading)
    {
        Assert.Equal(heading, MyMath.angleCompute(0, 0, x, y), 0.001f);
        if (x != 0 || y != 0)
            Assert.Equal(0, SimMath.Angle(MyMath.getSpeedA(10, heading), new V3(x, y, 0)), 0.1f);
    }

    [Theory]
    [InlineData(0, 45, 5)]
    [InlineData(50, 45, -1)]
    [InlineData(170, 180, 5)]
    public void A_target_is_seen_within_the_cone(float aside, float cone, float answer)
    {
        V3 target = SimMath.Rotate(SimMath.Euler(0, aside, 0), new V3(0, 0, 5));
        Assert.Equal(answer, MyMath.withinSight(target, default, V3.UnitZ, 10, cone), 0.001f);
        Assert.Equal(-1, MyMath.withinSight(target, default, V3.UnitZ, 4, cone));
    }

    [Fact]
    public void Texts_are_read_the_same_on_every_device()
    {
        Assert.Equal(new V3(1.5f, 2, -3), "{{1.5, 2,-3}}".ToVector3());
        Assert.Throws<FormatException>(() => "(1,2,3)".ToVector3());
        Assert.Throws<FormatException>(() => "1,2".ToVector3());
        Assert.Equal(new V3(-170, 170, 180), new V3(190, -190, 540).NormalizeAngle());
        Assert.Equal(91.49f, Extensions.GetHorizontalFOV(16 / 9f, 60), 0.01f);
    }

    [Fact]
    public void Lists_sort_stably_and_find_the_place_of_a_new_entry()
    {
        List<(int Score, char Name)> players = [(3, 'a'), (1, 'b'), (3, 'c'), (2, 'd'), (1, 'e')];
        players.InsertionSort((x, y) => y.Score - x.Score);
        Assert.Equal("acdbe", string.Concat(players.Select(p => p.Name)));
        int[] sorted = [9, 1, 3, 5, 9];
        Assert.Equal([1, 3, 4, 1], ((int[])[0, 4, 9, 1]).Select(v => sorted.BinarySearchInsert(1, 3, v, Comparer<int>.Default)));
    }

    [Theory]
    [InlineData("", null)]
    [InlineData("plain", null)]
    [InlineData("""{ "a": 5, b: [ "x y", true ], "c": "" ]""", """{"a":"5","b":["x y","true"]}""")]
    [InlineData("""{"a":1,"b":2,"a":3}""", """{"a":"3","b":"2"}""")]
    [InlineData("""["q\"b\\n\n\u0041"]""", """["q\"b\\n\u000aA"]""")]
    [InlineData("""{"a":1,"b":2""", """{"a":"1"}""")]
    [InlineData("}", "Too many closing brackets")]
    [InlineData("""{"a":"b}""", "messed up")]
    [InlineData("""["\u00g0"]""", "four hexadecimal digits")]
    public void Small_json_forgives_much(string text, string? becomes)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        string? result;
        try
        {
            var writer = new StringWriter();
            JsonNode? node = SmallJson.ParseJson(text);
            node?.Serialize(writer, -1, space: false);
            result = node is null ? null : writer.ToString();
            if (result is not null)
                Assert.Equal(result.Length, Again(result).Length);
        }
        catch (FormatException e)
        {
            result = e.Message;
        }
        if (becomes is null)
            Assert.Null(result);
        else
            Assert.Contains(becomes, result);

        static string Again(string text)
        {
            var writer = new StringWriter();
            SmallJson.ParseJson(text)!.Serialize(writer, -1, space: false);
            return writer.ToString();
        }
    }

    [Fact]
    public void Each_account_has_its_own_settings()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        LocalCache.SetInt("setting_3001", 7);
        LocalCache.KeyHead = "A";
        Assert.Equal(-2, LocalCache.GetInt("setting_3001", -2));
        LocalCache.SetInt("setting_3001", 8);
        LocalCache.SetBool("setting_isMixFire", true);
        LocalCache.SetBool("PREFS_BLOOM_ENABLED", true);
        LocalCache.SetString("Language", "de-DE");
        Assert.Equal([8, 1, 1, 7], [Prefs.Int("Asetting_3001"), Prefs.Int("AAsetting_isMixFire"), Prefs.Int("PREFS_BLOOM_ENABLED"), Prefs.Int("setting_3001")]);
        Assert.True(LocalCache.GetBool("setting_isMixFire", false));
        LocalCache.KeyHead = "B";
        Assert.False(LocalCache.GetBool("setting_isMixFire", false));
        Assert.Equal("de-DE", LocalCache.GetString("Language", "en-US"));
    }

    [Fact]
    public void Files_move_onto_others_and_trees_are_copied()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        using var folder = new TestFolder();
        string a = folder.Write("from/a.txt", "new"), b = folder.Write("to/deep/b.txt", "old");
        Assert.Equal("8f00b204e9800998", File_Utils.MD5File(folder.Write("empty", ""), shorten: true));
        Assert.Equal(("", "d41d8cd98f00b204e9800998ecf8427e"), (File_Utils.md5buff(null), File_Utils.md5buff([])));
        Assert.Equal(File_Utils.sha256("new"), File_Utils.sha256File(a));
        File_Utils.MoveFileSafely(a, b);
        Assert.Equal("new", File.ReadAllText(b));
        File_Utils.MoveFileSafely(a, b);
        Assert.Equal("new", File.ReadAllText(b));

        string copy = Path.Combine(folder.Path, "copy");
        Assert.True(File_Utils.CopyDirectory(Path.Combine(folder.Path, "to"), copy, overwriteexisting: false));
        Assert.Equal("new", File.ReadAllText(Path.Combine(copy, "deep", "b.txt")));
        Assert.True(File_Utils.MoveDirectory(copy, Path.Combine(folder.Path, "moved"), delSource: true));
        Assert.False(Directory.Exists(copy));
        Assert.Equal("new", File.ReadAllText(Path.Combine(folder.Path, "moved", "deep", "b.txt")));
    }

    [Fact]
    public void A_routine_without_a_component_pauses_and_stops()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        int steps = 0;
        bool? stopped = null;
        RoutineHandler handler = RoutineEx.Start(Count()).OnComplete(s => stopped = s);
        Assert.Equal(0, steps);
        test.Run(3);
        Assert.Equal(3, steps);
        handler.Pause();
        test.Run(3);
        Assert.Equal(3, steps);
        handler.Stop();
        handler.Resume();
        Assert.Null(stopped);
        test.Run(2);
        Assert.Equal((3, true), (steps, stopped));

        System.Collections.IEnumerator Count()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
    }
}
