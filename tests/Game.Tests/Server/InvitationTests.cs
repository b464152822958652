using LastCamp.Game.Tests.GameData;
using Md;

namespace LastCamp.Game.Tests.Server;

/// <summary>How a battle server takes over what a service says of a participant.</summary>
public sealed class InvitationTests
{
    const int Usual = 201101000, Brought = 201102000;

    [Theory]
    [InlineData(Brought, 3, Brought, 3)]
    [InlineData(0, 0, Usual, 0)]
    [InlineData(201103000, 77, Usual, 1)] // a gun that he doesn't bring, and a level that no table has
    public void Nobody_begins_without_a_gun_or_a_level(int chosen, int level, int gun, int known)
    {
        using TestPeer test = Tables.From(Tables.Shipped);
        using Peer.Scope _ = test.Peer.Enter();
        new Node("Objects").Add<ObjManager>();
        var user = new BattleUserInfo { UID = "a", CampId = 1, CharacterId = 101010000, ActiveWeapon = chosen, AiLevel = level, WeaponModel = { [1] = new WeaponModel { WeaponId = Brought } } };
        PlayerBattleInfo player = BattleData.Instance.AddPlayer(user);
        player.Bring(user);
        Assert.Equal((gun, known), (player.GetWeaponMain01(), player.AILevel));
    }
}
