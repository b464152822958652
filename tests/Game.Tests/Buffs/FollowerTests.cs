/*
 * Checks the object that a buff of kind 67 spawns: it moves from caster to holder, sticks to the
 * holder when that one is moved, and leaves the pool's active list once its time is up.
 */
namespace LastCamp.Game.Tests.Buffs;

public class FollowerTests
{
    /// <summary>Without a map of ways it goes straight; there it rides along until its time is up.</summary>
    [Fact]
    public void A_follower_goes_from_the_caster_to_the_holder_and_rides_on_it()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player holder = arena.Join(new V3(100, 0, 110)), caster = arena.Join(new V3(100, 0, 100));
        ExcelData.SpecialObj.Store(200, new ExcelData.SpecialObjItem
        {
            Id = 200,
            SpObjType = 29,
            ModelUrl = "Item/Skill/Marker",
            InitAction = "",
            AutoDeatoryTime = 4,
            Value1 = [5],
            Value2 = [],
        });
        Rows.Buff(1, 67, [200]);
        holder.Add(1, caster.charData.PvpId);
        Follower follower = Assert.Single(arena.Registry.ObjPool.getOnList().OfType<Follower>());
        // Caster and holder stand 10 apart and Value1 is 5 a second, so 15 steps bring it halfway,
        // to Z 105, and 20 more are enough to arrive.
        arena.Run(15);
        Assert.Equal(105, follower.nodeTrans.Position.Z, 0.5f);
        arena.Run(20);
        holder.trans.Position = new V3(130, 0, 130);
        arena.Run();
        Assert.Equal(holder.trans.Position, follower.nodeTrans.Position);
        // With these, 66 steps have run, a little more than the 4 seconds of AutoDeatoryTime.
        arena.Run(30);
        Assert.Empty(arena.Registry.ObjPool.getOnList());
        Assert.Empty(arena.Problems);
    }
}
