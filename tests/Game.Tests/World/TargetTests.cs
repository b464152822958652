namespace LastCamp.Game.Tests.World;

public class TargetTests
{
    [Fact]
    public void A_practice_target_falls_and_stands_up_after_five_seconds()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Target target = new Node("Target").Add<Target>();
        target.ProjectileDamage(120, default);
        Assert.False(target.IsDead);
        target.ProjectileDamage(90, default);
        arena.Run(30);
        Assert.True(target.IsDead);
        Assert.Equal(-90, MathF.Round(SimMath.DeltaAngle(0, target.Node.LocalEuler.X)));
        arena.Run(60);
        Assert.False(target.IsDead);
        Assert.InRange(target.Node.LocalPosition.X, -1.42f, 1.46f);
    }
}
