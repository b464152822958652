using LastCamp.Game.Tests.Combat;
using LastCamp.Game.Tests.Moves;

namespace LastCamp.Game.Tests.Render;

public class ShakeTests
{
    const int Blast = 2, Hurt = 4;

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(90, 0, 1)]
    [InlineData(270, 0, 1)]
    public void A_shake_swings_along_its_angle_dies_away_and_ends_where_it_began(float angle, float across, float up)
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        var start = new V3(3, 2, 1);
        viewer.Eye.Position = start;
        int id = ShockEffectSystem.shock(Viewer.Cameras, 100, angle, 5, 1, 0.98f, false, true, false);
        V3 last = default;
        for (int step = 1; step <= 14; step++)
        {
            viewer.Arena.Run();
            V3 off = viewer.Eye.Position - start;
            float left = 1 / 0.98f - step * viewer.Arena.Settings.fixDeltaTime, reach = 0.49f * left * left;
            Assert.Equal(across * reach, MathF.Abs(off.X), 0.001f);
            Assert.Equal(up * reach, MathF.Abs(off.Y), 0.001f);
            Assert.True(SimMath.Dot(off, last) <= 0);
            last = off;
        }
        viewer.Arena.Run(3);
        Assert.Equal(start, viewer.Eye.Position);
        Assert.False(ShockEffectSystem.stopShock(id));
    }

    [Fact]
    public void A_shake_whose_target_is_gone_ends_without_skipping_the_next()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        var ripples = Viewer.Show(56);
        int first = ShockEffectSystem.shock(ripples, 100, 0, 5, 1, 0, false, true, false);
        ShockEffectSystem.shock(Viewer.Cameras, 50, 0, 5, 1, 0, false, true, false);
        ripples.Dead();
        viewer.Arena.Run();
        Assert.Equal(0.5f, MathF.Abs(viewer.Eye.Position.X), 0.001f);
        Assert.False(ShockEffectSystem.stopShock(first));

        ShockEffectSystem.StopAllShock();
        Assert.Equal(default, viewer.Eye.Position);
    }

    [Theory]
    [InlineData(Blast, true, 14, true)]
    [InlineData(Blast, true, 16, false)]
    [InlineData(Blast, false, 1, false)]
    [InlineData(Hurt, true, 0, true)]
    [InlineData(Hurt, false, 0, false)]
    [InlineData(99, true, 0, false)]
    public void The_table_shakes_the_camera_only_for_the_watched_and_the_near(int row, bool watched, float away, bool shakes)
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        Player player = viewer.Arena.Join(new V3(100, 0, 100));
        Viewer.Cameras.FocusPlayer(watched ? player : viewer.Arena.Join(new V3(200, 0, 200)));
        ShockEffectSystem.shockById(row, new V3(100 + away, 0, 100), player);
        viewer.Arena.Run();
        Assert.Equal(shakes, viewer.Eye.LocalPosition != default);
        viewer.Arena.Run(15);
        Assert.Equal(default, viewer.Eye.LocalPosition);
    }

    [Fact]
    public void Whoever_is_taken_out_by_a_blast_goes_on_seeing_where_he_fell()
    {
        using var viewer = new Viewer();
        using Peer.Scope _ = viewer.Arena.Enter();
        Player fallen = viewer.Arena.Join(new V3(100, 0, 100));
        Viewer.Cameras.FocusPlayer(fallen);
        viewer.Arena.Run();
        V3 eye = viewer.Eye.Position;
        ShockEffectSystem.shockById(Blast, fallen.nodeTrans.Position, fallen);
        ShockEffectSystem.shockById(Hurt, default, fallen);
        viewer.Arena.Run();
        Viewer.Cameras.FocusPlayer(null);
        viewer.Arena.Run(15);
        Assert.Equal(eye, viewer.Eye.Position);
    }

    /// <summary>A few centimetres cover half of the picture, so near is the gun.</summary>
    [Fact]
    public void The_gun_before_the_eye_shakes_with_it()
    {
        using var viewer = new Viewer(pictures: 4);
        using Peer.Scope _ = viewer.Arena.Enter();
        Player player = viewer.Arena.Join(new V3(100, 0, 100));
        player.Arm();
        Viewer.Cameras.FocusPlayer(player);
        viewer.Arena.Run(3);
        player.charData.Btn_Aim = true;
        player.Start("ScopeAiming");
        viewer.Arena.Run(30);
        Node arms = player.cameraCtrl.m_ArmsRoot!;
        V3 held = arms.LocalPosition - viewer.Eye.LocalPosition;
        ShockEffectSystem.shockById(Blast, player.nodeTrans.Position, player);
        float shaken = 0, beside = 0;
        for (int picture = 0; picture < 6; picture++)
        {
            viewer.Arena.RunPictures(1);
            shaken = MathF.Max(shaken, SimMath.Length(viewer.Eye.LocalPosition));
            beside = MathF.Max(beside, SimMath.Distance(arms.LocalPosition - viewer.Eye.LocalPosition, held));
        }
        Assert.InRange(shaken, 0.05f, 1);
        Assert.InRange(beside, 0, 0.002f);
    }
}
