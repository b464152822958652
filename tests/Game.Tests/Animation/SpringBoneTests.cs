using LastCamp.Game.Render;
using static LastCamp.Game.Animation.SpringBoneColliderEntity;

namespace LastCamp.Game.Tests.Animation;

public class SpringBoneTests
{
    const int Moss = 101030001, Wren = 101060001;

    // A ball of 0.1 m against one of 0.5 m, or a standing capsule of that radius, 3 m high.
    [Theory]
    [InlineData(Bound.Outside, 0, 0.2f, 0, 0.6f, 0)]
    [InlineData(Bound.Outside, 0, 0.7f, 0, 0.7f, 0)]
    [InlineData(Bound.Outside, 3, 0.2f, 0.9f, 0.6f, 0.9f)]
    [InlineData(Bound.Outside, 3, 0, 1.2f, 0, 1.6f)]
    [InlineData(Bound.Inside, 0, 0.9f, 0, 0.4f, 0)]
    [InlineData(Bound.Inside, 3, 0.9f, -0.5f, 0.4f, -0.5f)]
    [InlineData(Bound.Inside, 3, 0.3f, 0.8f, 0.3f, 0.8f)]
    public void A_body_keeps_cloth_on_its_side(Bound bound, float height, float x, float y, float toX, float toY)
    {
        using var peer = new Peer();
        using Peer.Scope _ = peer.Enter();
        V3 middle = new(3, 1, 2), at = middle + new V3(x, y, 0);
        SpringBoneColliderEntity body = new Node("Body") { Position = middle }.Add<SpringBoneColliderEntity>();
        (body.m_Bound, body.m_Height) = (bound, height);
        Assert.Equal((x, y) != (toX, toY), body.Collide(ref at, 0.1f));
        Assert.InRange(SimMath.Distance(at, middle + new V3(toX, toY, 0)), 0, 1e-5f);
    }

    [Theory]
    [InlineData(1, 0, 0.01f)]
    [InlineData(0.1f, 20, 120)]
    public void Cloth_trails_behind_a_runner_unless_it_is_stiff_and_falls_back_when_let_go(float stiffness, float least, float most)
    {
        using var peer = new Peer();
        using Peer.Scope _ = peer.Enter();
        var runner = new Node("Runner");
        var top = new Node("Top", runner) { LocalPosition = new V3(0, 1.5f, 0) };
        var low = new Node("Low", top) { LocalPosition = new V3(0, -0.3f, 0) };
        var chain = new SpringBoneEntity();
        chain.SetData(new SpringBoneData { m_Root = top, m_Damping = 0.1f, m_Elasticity = 0.05f, m_Stiffness = stiffness, m_EndLength = 1, m_Gravity = new V3(0, -0.0015f, 0) }, runner);
        for (int i = 0; i < 60; i++)
        {
            runner.Position += new V3(0, 0, 0.08f);
            chain.Swing(1);
        }
        Assert.InRange(SimMath.Angle(top.Position - low.Position, V3.UnitY), least, most);
        Assert.True(low.Position.Z <= top.Position.Z + 1e-4f);
        Assert.InRange(SimMath.Distance(top.Position, low.Position), 0.2999f, 0.3001f);
        chain.DoDisable();
        Assert.Equal((Q.Identity, Q.Identity, new V3(0, -0.3f, 0)), (top.LocalRotation, low.LocalRotation, low.LocalPosition));
    }

    [Fact]
    public void A_cape_swings_while_it_is_worn_and_the_player_wants_it()
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        Node cape = fighter.Player.avatar.GetBones()["Cape1"];
        Q rest = cape.LocalRotation;
        Wear(Wren);
        fighter.Hands.Keys.Add(Key.W);
        fighter.Run(0.5f);
        Assert.True(SimMath.Angle(rest, cape.LocalRotation) > 3);
        GameQualitySettings.ClothPhysics.Value = false;
        fighter.Run(0.1f);
        Assert.Equal(rest, cape.LocalRotation);
        GameQualitySettings.ClothPhysics.Value = true;
        fighter.Run(0.1f);
        Assert.NotEqual(rest, cape.LocalRotation);
        Wear(Moss);
        fighter.Run(0.1f);
        Assert.Equal(rest, cape.LocalRotation);

        void Wear(int avatar)
        {
            fighter.Player.initAvatarById(avatar, null);
            fighter.RunUntil(() => fighter.Player.avatar is { inited: true, IsDressing: false });
        }
    }
}
