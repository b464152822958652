namespace LastCamp.Game.Tests.Server;

public sealed class BattleOrderTests
{
    [Theory]
    [InlineData("--log", null)]
    [InlineData("-host 10.0.0.5:9801 -uport 9810 -battleid Ab -modeid 10004 -sceneid 7", "10.0.0.5 9801 9810 Ab 10004 7")]
    [InlineData("x -HOST [::1]:9801 -BattleId Ab --log -uport 9810", "::1 9801 9810 Ab 0 0")]
    [InlineData("-battleid Ab -uport", " 0 0 Ab 0 0")]
    [InlineData("-battleid Ab -uport 70000 -host nowhere -modeid many", " 0 0 Ab 0 0")]
    public void A_service_names_the_battle(string line, string? read)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        BattleOrder? order = BattleOrder.Read(line.Split(' '));
        Assert.Equal(read, order is null ? null : $"{order.ServiceAddress} {order.ServicePort} {order.Port} {order.BattleId} {order.ModeId} {order.SceneId}");
    }
}
