namespace LastCamp.Game.Tests.Players;

public class CameraRigTests
{
    const float Step = 1 / 15f;

    [Theory]
    [InlineData(0, 60, 0, 22.32f, 0)]
    [InlineData(0, -60, 0, -11.16f, 0)]
    [InlineData(0, 59, 10, 10.974f, 0.93f)]
    [InlineData(359, 10.752689f, 0, 1, 0)]
    [InlineData(349.026f, 59, 0, 360, 0)]
    public void A_finger_turns_the_rig_and_a_fast_one_turns_it_faster(float yaw, float x, float y, float newYaw, float newPitch)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        CameraCtrl rig = arena.Join(new V3(100, 0, 100)).cameraCtrl;
        rig.SetHV(yaw, 0);
        rig.onTouchMove(x, y);
        Assert.Equal(newYaw, rig.GetH(), 0.0011f);
        Assert.Equal(newPitch, rig.GetV(), 0.0011f);
    }

    [Fact]
    public void Free_look_turns_away_and_comes_back_or_becomes_the_aim()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CameraCtrl rig = player.cameraCtrl;
        player.charData.isFreelook = true;
        rig.onMouseMove(20, 4);
        Assert.Equal((0f, 30f, 6f), (rig.GetH(), rig.FreeAngleH, rig.FreeAngleV));
        arena.Run(3);
        Assert.Equal(30, rig.Node.Euler.Y, 0.001f);

        player.charData.isFreelook = false;
        arena.Run(30);
        Assert.Equal((0f, 0f), (rig.FreeAngleH, rig.FreeAngleV));

        player.charData.isFreelook = true;
        rig.onMouseMove(20, 0);
        rig.CloseFreelook();
        Assert.Equal((30f, 0f), (rig.GetH(), rig.FreeAngleH));
    }

    [Theory]
    [InlineData(GameEnum.CameraFocusType.TargetPoint, 8, 53.1301f)]
    [InlineData(GameEnum.CameraFocusType.TargetPoint, -4, 53.1301f)]
    public void A_focus_that_ends_when_reached_ends_above_and_below_the_horizon(GameEnum.CameraFocusType type, float height, float yaw)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CameraCtrl rig = player.cameraCtrl;
        V3 eye = new(0, 1.6f, 0);
        rig.SetTargetOffsets(eye, default);
        (rig.smoothPivotOffset, rig.smoothCamOffset) = (eye, default);
        player.charData.AFC_Pos = player.trans.Position + eye + new V3(8, height, 6);
        player.CameraFocusChangeType(30, type, true);
        for (int i = 0; i < 40 && rig.cameraFocusType != GameEnum.CameraFocusType.Null; i++)
            Late(rig);
        Assert.Equal(GameEnum.CameraFocusType.Null, rig.cameraFocusType);
        Assert.Equal(yaw, rig.GetH(), 0.1f);
        Assert.Equal(height > 0 ? 38.66f : -21.8f, rig.GetV(), 0.1f);
    }

    [Fact]
    public void A_focus_through_a_sight_brings_the_crosshair_to_its_point()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CameraCtrl rig = player.cameraCtrl;
        player.charData.isScopeAiming = true;
        rig.targetLookAt = new V3(2, -4, 0);
        player.charData.AFC_Pos = player.trans.Position + new V3(8, 3, 6);
        player.CameraFocusChangeType(5, GameEnum.CameraFocusType.TargetPoint, false);
        Late(rig, 60);
        Assert.InRange(SimMath.Angle(rig.Node.Forward, player.charData.AFC_Pos - rig.Node.Position), 0, 0.1f);
    }

    [Theory]
    [InlineData(0f, 6f, 0f)]
    [InlineData(80f, 85f, 81.6f)]
    public void Recoil_is_taken_back_less_what_the_upper_limit_swallowed(float pitch, float raised, float back)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        CameraCtrl rig = arena.Join(new V3(100, 0, 100)).cameraCtrl;
        rig.SetHV(10, pitch);
        for (int shot = 0; shot < 3; shot++)
        {
            rig.FireStart(new MinMaxValue(0.1f, 0.4f), 10, GameEnum.FireType.AUTO, 12, GameEnum.GunNameLink.M4A4);
            rig.SetRecoilAngle(new V2(-0.5f, 2));
            Late(rig, 2);
        }
        rig.FireEnd(false);
        Assert.Equal((8.5f, raised), (rig.GetH(), rig.GetV()));
        Late(rig, 10);
        Assert.Equal(10, rig.GetH(), 0.001f);
        Assert.Equal(back, rig.GetV(), 0.001f);
    }

    [Theory]
    [InlineData(GameEnum.GunNameLink.M4A4, 1f)]
    [InlineData(GameEnum.GunNameLink.SCAR_20, 0f)]
    public void Firing_again_halfway_through_the_recovery_keeps_the_rest_applied(GameEnum.GunNameLink gun, float stays)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        CameraCtrl rig = arena.Join(new V3(100, 0, 100)).cameraCtrl;
        ObjManager.CurrRenderFrameId = 100;
        Burst(rig, gun, 2);
        Assert.Equal(2, rig.GetV(), 0.0001f);
        float seconds = 0.2f / 3;
        for (int i = 0; i < 3; i++, ObjManager.CurrRenderFrameId++)
            Late(rig, 1, seconds);
        Assert.Equal(1, rig.GetV(), 0.001f);
        rig.FireStart(new MinMaxValue(0.1f, 0.4f), 5, GameEnum.FireType.AUTO, 15, gun);
        Assert.Equal(1, rig.GetV(), 0.001f);
        rig.FireEnd(false);
        Late(rig, 10);
        Assert.Equal(stays, rig.GetV(), 0.001f);
    }

    static void Burst(CameraCtrl rig, GameEnum.GunNameLink gun, float pitch)
    {
        rig.FireStart(new MinMaxValue(0.1f, 0.4f), 5, GameEnum.FireType.AUTO, 15, gun);
        rig.SetRecoilAngle(new V2(0, pitch));
        rig.FireEnd(false);
    }

    [Fact]
    public void A_hit_kicks_for_a_moment_and_only_one_more_restarts_it()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        CameraCtrl rig = arena.Join(new V3(100, 0, 100)).cameraCtrl;
        ObjManager.CurrRenderFrameId = 100;
        rig.SetHitRecoil(4);
        Late(rig, 1, 0.15f);
        Assert.Equal(4, rig.GetV(), 0.001f);
        ObjManager.CurrRenderFrameId += 2;
        rig.SetHitRecoil(4);
        Assert.Equal(0, rig.GetV(), 0.001f);
        Late(rig, 1, 0.075f);
        Assert.Equal(3, rig.GetV(), 0.001f);
        rig.SetHitRecoil(4);
        Assert.Equal(3, rig.GetV(), 0.001f);
        Late(rig, 1, 0.23f);
        Assert.Equal(0, rig.GetV(), 0.001f);
    }

    [Fact]
    public void A_wall_stops_the_camera_where_its_sphere_touches_and_a_trigger_does_not_hide_it()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CameraCtrl rig = player.cameraCtrl;
        rig.setMainCamera(new Node("camera").Add<Camera>());
        Late(rig, 30);
        Assert.Equal(97.8f, rig.Node.Position.Z, 0.01f);

        Wall(new V3(100, 5, 99.5f), new V3(10, 10, 0.2f)).IsTrigger = true;
        Wall(new V3(100, 5, 98.5f), new V3(10, 10, 0.2f));
        Late(rig);
        Assert.Equal(98.8f, rig.Node.Position.Z, 0.01f);
    }

    [Fact]
    public void With_a_wall_behind_the_rig_stays_beside_the_head()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        CameraCtrl rig = arena.Join(new V3(100, 0, 100)).cameraCtrl;
        Late(rig, 30);
        V3 free = rig.Node.Position;

        Wall(new V3(100, 5, 99.55f), new V3(10, 10, 0.2f));
        Late(rig);
        Assert.Equal(free.X, rig.Node.Position.X, 0.01f);
        Assert.Equal(free.Y, rig.Node.Position.Y, 0.01f);
        Assert.Equal(99.85f, rig.Node.Position.Z, 0.01f);
    }

    /// <summary>
    /// Walls come near to the right and to the left, so far from the body's middle, and go away again. Over whichever shoulder the rig then looks,
    /// and on the way there, the line of aim keeps off the head, also for whoever fires.
    /// </summary>
    [Theory]
    [InlineData(0.4f, 9f, -1)]
    [InlineData(0.8f, 9f, -1)]
    [InlineData(9f, 0.4f, 1)]
    [InlineData(0.5f, 0.4f, 1)]
    public void Beside_a_wall_the_rig_looks_over_the_shoulder_that_has_room(float right, float left, int side)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CameraCtrl rig = player.cameraCtrl;
        Node toTheRight = Wall(default, new V3(0.2f, 10, 10)).Node, toTheLeft = Wall(default, new V3(0.2f, 10, 10)).Node;
        foreach (bool fires in (bool[])[false, true])
        {
            if (fires)
                player.setCameraAimingOffset(false);
            foreach (float pitch in (float[])[0, 25, -20])
            {
                rig.SetHV(0, pitch);
                Late(rig, 30);
                Come(2, 0);
                Assert.Equal(side, MathF.Sign(rig.Node.Position.X - 100));
                Come(0, 2);
                Assert.True(rig.Node.Position.X > 100);
            }
        }

        void Come(float from, float to)
        {
            for (int i = 0; i <= 40; i++)
            {
                float away = SimMath.Lerp(from, to, i / 20f);
                toTheRight.Position = new V3(100.1f + right + away, 5, 100);
                toTheLeft.Position = new V3(99.9f - left - away, 5, 100);
                V3 last = rig.Node.Position;
                Late(rig);
                V3 way = new V3(100, 1.7f, 100) - rig.Node.Position;
                Assert.InRange(SimMath.Length(way - rig.Node.Forward * SimMath.Dot(way, rig.Node.Forward)), 0.3f, 1);
                Assert.InRange(SimMath.Distance(last, rig.Node.Position), 0, 0.6f);
            }
        }
    }

    /// <summary>A niche behind the other shoulder, from which there is no way to this one, and a wall that stands aslant behind both.</summary>
    [Theory]
    [InlineData(0f, 97.5f, 98.5f, 99.35f, 99f, -2.2f)]
    [InlineData(10f, 100f, 97.3f, 100f, 97.3f, -1.95f)]
    public void What_is_behind_does_not_draw_the_rig_to_the_other_shoulder(float yaw, float x, float z, float pierX, float pierZ, float back)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        CameraCtrl rig = arena.Join(new V3(100, 0, 100)).cameraCtrl;
        rig.SetHV(yaw, 0);
        Wall(new V3(x, 5, z), new V3(4, 10, 1));
        Wall(new V3(pierX, 5, pierZ), new V3(0.5f, 10, 1));
        Late(rig, 30);
        V3 place = rig.Node.Position - new V3(100, 0, 100);
        Assert.Equal(0.46f, SimMath.Dot(place, rig.Node.Right), 0.02f);
        Assert.Equal(back, SimMath.Dot(place, rig.Node.Forward), 0.1f);
    }

    [Theory]
    [InlineData(ELayer.Terrain, 0.3f, 97.8f)]
    [InlineData(ELayer.Terrain, 0.6f, 99.1f)]
    [InlineData(ELayer.IgnoreShot, 9f, 97.8f)]
    public void Posts_and_the_borders_of_a_map_do_not_stop_the_camera(ELayer layer, float wide, float z)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        CameraCtrl rig = arena.Join(new V3(100, 0, 100)).cameraCtrl;
        Wall(new V3(100.46f, 5, 98.9f - wide / 2), new V3(wide, 10, wide)).Node.Layer = (int)layer;
        Late(rig, 30);
        Assert.Equal(z, rig.Node.Position.Z, 0.02f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-30)]
    public void Whoever_stands_right_below_a_ceiling_is_seen_from_below_it(float pitch)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CameraCtrl rig = player.cameraCtrl;
        float ceiling = player.trans.Position.Y + 1.82f;
        BoxCollider slab = new Node("ceiling") { Layer = (int)ELayer.Terrain, Position = new V3(100, ceiling + 0.08f, 100) }.Add<BoxCollider>();
        slab.Size = new V3(10, 0.16f, 10);
        rig.SetHV(0, pitch);
        Late(rig, 30);
        Assert.InRange(rig.Node.Position.Y, ceiling - 0.4f, ceiling - 0.15f);
        Assert.InRange(rig.Node.Position.Z, 97, pitch < 0 ? 100.2f : 98);
    }

    [Fact]
    public void Breath_behind_a_sight_leaves_the_eye_out_of_the_wall_beside_it()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        CameraCtrl rig = player.cameraCtrl;
        Wall(new V3(100.6f, 5, 100), new V3(0.2f, 10, 10));
        player.charData.isScopeAiming = true;
        player.setCameraAimingOffset(true);
        Late(rig, 30);
        rig.SetBreathState(GameEnum.BreathType.Eight, 0);
        float left = 100, right = 100;
        for (int i = 0; i < 200; i++)
        {
            Late(rig);
            (left, right) = (MathF.Min(left, rig.Node.Position.X), MathF.Max(right, rig.Node.Position.X));
        }
        Assert.InRange(right, 100.25f, 100.3f);
        Assert.InRange(left, 100, 100.15f);
    }

    static BoxCollider Wall(V3 place, V3 size)
    {
        BoxCollider wall = new Node("wall") { Layer = (int)ELayer.Terrain, Position = place }.Add<BoxCollider>();
        wall.Size = size;
        return wall;
    }

    static void Late(CameraCtrl rig, int passes = 1, float seconds = Step)
    {
        GameSettings settings = GameSettings.Instance;
        float usual = settings.fixDeltaTime;
        settings.fixDeltaTime = seconds;
        for (int i = 0; i < passes; i++)
            rig.doLateUpdate();
        settings.fixDeltaTime = usual;
    }
}
