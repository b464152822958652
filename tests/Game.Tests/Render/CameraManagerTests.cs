using LastCamp.Game.Tests.Combat;
using LastCamp.Game.Tests.Moves;

namespace LastCamp.Game.Tests.Render;

public class CameraManagerTests
{
    static CameraManager Cameras => Viewer.Cameras;

    [Fact]
    public void The_camera_rides_with_one_player_at_a_time_and_remembers_the_side()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        Player red = viewer.Arena.Join(new V3(100, 0, 100), camp: 1), blue = viewer.Arena.Join(new V3(200, 0, 100), camp: 2);
        Assert.True(Cameras.isTargetPlayerTeam(1) && Cameras.isTargetPlayerTeam(2));

        Cameras.FocusPlayer(red);
        Cameras.FocusPlayer(blue);
        viewer.Arena.Run();
        Assert.Equal((false, true), (red.isCamTarget(), blue.isCamTarget()));
        Assert.InRange(SimMath.Distance(viewer.Eye.Position, blue.trans.Position), 2, 4);

        Cameras.FocusPlayer(null);
        Assert.Null(viewer.Eye.Parent);
        Assert.Equal((false, true, true), (Cameras.isTargetPlayerTeam(1), Cameras.isTargetPlayerTeam(2), Cameras.getTargetPlayerIsDead()));
    }

    [Fact]
    public void Whoever_leaves_a_battle_dead_sees_all_colours_again()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        ScreenMood mood = new Node("Moods") { Layer = (int)ELayer.PostProcessing }.Add<Volume>().Profile.Get<ScreenMood>()!;
        Player player = viewer.Arena.Join(new V3(100, 0, 100));
        Cameras.FocusPlayer(player);
        player.ChangeState(GameEnum.CharState.Char_Dead, null, false);
        Assert.Equal((1, -2), (mood.Sepia, mood.Saturation));

        Cameras.FocusPlayer(null);
        viewer.Arena.Registry.ClearAll();
        Cameras.ResetMainCamera();
        Assert.Equal((0, 0), (mood.Sepia, mood.Saturation));
    }

    [Fact]
    public void The_colours_of_poison_come_and_go_with_whoever_stands_in_it_and_end_with_his_life()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        ColorAdjustments colors = new Node("Moods").Add<Volume>().Profile.Get<ColorAdjustments>()!;
        Player poisoned = viewer.Arena.Join(new V3(100, 0, 100)), safe = viewer.Arena.Join(new V3(200, 0, 100));
        Cameras.FocusPlayer(poisoned);
        poisoned.cameraCtrl.colorAdjustments.SetAdjustmentsType(GameEnum.CameraColorAdjustmentsType.Poisoning, Cameras.cam!, gradual: true);
        viewer.Arena.Run(30);
        ColorAdjustments purple = Now();
        Assert.True(purple is { Active: true, Saturation: < 0 });

        Cameras.FocusPlayer(safe);
        Assert.Equivalent(new { Active = false, Saturation = 0f }, Now());
        Cameras.FocusPlayer(poisoned);
        Assert.Equivalent(purple, Now());

        Cameras.FocusPlayer(null);
        poisoned.recycleSelfImm();
        Player next = viewer.Arena.Join(new V3(100, 0, 100));
        Assert.Same(poisoned, next);
        Cameras.FocusPlayer(next);
        Assert.False(colors.Active);

        ColorAdjustments Now() => new() { Active = colors.Active, Saturation = colors.Saturation, HueShift = colors.HueShift };
    }

    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(9)]
    public void The_view_answers_the_mouse_in_the_same_picture(int pictures)
    {
        using var viewer = new Viewer(pictures);
        using Peer.Scope _ = viewer.Arena.Enter();
        Player player = viewer.Arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        Cameras.FocusPlayer(player);
        viewer.Arena.Run(2);
        ((KeyboardMouseController)player.GetCtrl()!).UnLockMouse(false);
        for (int i = 0; i < 40; i++)
        {
            float before = viewer.Eye.Euler.Y;
            viewer.Arena.Feed(new InputFrame { MouseMove = new V2(1, 0) });
            // No screen keeps time with the logic.
            Peer.Current.RunFrame(viewer.Arena.Settings.fixDeltaTime / pictures * (i % 3 == 0 ? 0.6 : 1.1));
            Assert.True(SimMath.DeltaAngle(before, viewer.Eye.Euler.Y) > 0.1f, $"picture {i}");
            Assert.Equal(0, SimMath.DeltaAngle(player.cameraCtrl.GetH(), viewer.Eye.Euler.Y), 0.01f);
        }
    }

    /// <summary>Whoever held the button until the flight over the map began was invisible in the round.</summary>
    [Fact]
    public void A_gun_that_is_lowered_while_the_camera_is_elsewhere_leaves_the_view_too()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        Player player = viewer.Arena.Join(new V3(100, 0, 100));
        Gun gun = player.GiveGun();
        Viewer.Cameras.FocusPlayer(player);
        player.charData.Btn_Aim = true;
        player.Start("ScopeAiming");
        viewer.Arena.Run(5);
        Assert.Equal(player.cameraCtrl.m_ArmsRoot, gun.nodeTrans.Parent);

        Viewer.Cameras.FocusPlayer(null);
        player.charData.Btn_Aim = false;
        viewer.Arena.Run(5);
        Viewer.Cameras.FocusPlayer(player);
        Assert.NotEqual(player.cameraCtrl.m_ArmsRoot, gun.nodeTrans.Parent);
    }

    [Fact]
    public void Raising_the_gun_brings_the_view_nearer_without_a_jump()
    {
        using var viewer = new Viewer(pictures: 4);
        using Peer.Scope _ = viewer.Arena.Enter();
        Player player = Armed(viewer);
        V3 last = viewer.Eye.Position;
        player.GetCmdPart().On_Attack(1, 0);
        for (int i = 0; i < 16; i++)
        {
            Peer.Current.RunFrame(viewer.Arena.Settings.fixDeltaTime / 4);
            Assert.InRange(viewer.Eye.Position.Z - last.Z, -0.01f, 0.2f);
            last = viewer.Eye.Position;
        }
        Assert.InRange(100 - last.Z, 1.4f, 1.9f);
    }

    [Theory]
    [InlineData(2, 20, true)]
    [InlineData(1, 20, false)]
    [InlineData(2, 230, false)]
    public void A_gun_fires_by_itself_at_an_enemy_in_range_who_stays_under_the_crosshair(int camp, float distance, bool fires)
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        Player player = Armed(viewer);
        player.charData.AR_FireMode = GameEnum.FireMode.AutoFire;
        viewer.Arena.Run();
        Player other = viewer.Arena.Join(new V3(viewer.Eye.Position.X, 0, 100 + distance), camp);
        other.charData.beGod = true;
        player.cameraCtrl.SetHV(0, MathF.Atan2(other.Chest().Y - viewer.Eye.Position.Y, distance + 2.4f) * SimMath.Degrees);
        viewer.Arena.Run(4);
        Assert.False(player.charData.Btn_Fire);
        Assert.Equal(camp == 2 ? other : null, Cameras.lastHitter);
        viewer.Arena.Run(5);
        Assert.Equal(fires, player.charData.Btn_Fire);

        other.trans.Position += new V3(30, 0, 0);
        viewer.Arena.Run(12);
        Assert.False(player.charData.Btn_Fire);
        Assert.Null(Cameras.lastHitter);
    }

    static Player Armed(Viewer viewer)
    {
        Player player = viewer.Arena.Join(new V3(100, 0, 100));
        player.charData.isMyPlayer = true;
        player.charData.AutoAimmingHelp = 0;
        (player.charData.aimPivotOffset, player.charData.aimCamOffset) = (new V3(0.85f, 1.15f, 0), new V3(0, 0.55f, -1.6f));
        player.Arm();
        Cameras.FocusPlayer(player);
        viewer.Arena.Run(20);
        return player;
    }
}
