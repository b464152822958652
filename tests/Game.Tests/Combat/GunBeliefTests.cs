using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Objects;
using LastCamp.Game.Tests.Players;
using ProtoNet;

namespace LastCamp.Game.Tests.Combat;

/// <summary>What a changed program can say of its gun, and what comes of it.</summary>
public sealed class GunBeliefTests
{
    [Fact]
    public void A_gun_hits_no_more_often_than_it_fires()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = arena.Join(new V3(100, 0, 100)), target = arena.Join(new V3(100, 0, 90), camp: 2);
        target.charData.HPCur = target.charData.HpMax = 1_000_000;
        Gun gun = shooter.Arm();
        gun.gunD.CurrentMagzine = 30;
        arena.Run(12);
        Assert.Equal(3, Hits()); // some may come before their shots do
        int fired = Fire(arena, shooter, gun);
        Assert.InRange(fired, 4, 10);
        Assert.Equal(fired, Hits());

        int Hits()
        {
            int counted = 0;
            for (int i = 0; i < 50; i++)
            {
                var hit = new BattleCmdMsg { CmdType = SynCmdType.BulletHit, Value1 = gun.getItemPvpId(), Value4 = target.charData.PvpId };
                (hit.Value5, hit.Value6, hit.SerValue1) = Kept.Thousandths(target.Chest());
                shooter.GetCmdPart().Do(hit);
                counted += hit.Value4 == 0 ? 0 : 1;
            }
            return counted;
        }
    }

    [Fact]
    public void No_magazine_is_endless_because_its_bearer_says_so()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = arena.Join(new V3(100, 0, 100));
        Gun gun = shooter.Arm();
        (gun.gunD.CurrentMagzine, gun.gunD.CurrentBackMagzine) = (30, 0);
        arena.Run(12);
        int fired = 0;
        for (int i = 0; i < 15; i++)
        {
            int before = gun.gunD.CurrentMagzine;
            fired += Fire(arena, shooter, gun);
            shooter.GetCmdPart().Do(new BattleCmdMsg { CmdType = SynCmdType.KeyState, Value1 = GameEnum.KeyInput.SyncBullet, Value2 = before });
        }
        Assert.InRange(fired, 30, 50);
    }

    /// <summary>Holds the trigger for a moment, and gives the rounds that were fired.</summary>
    static int Fire(Arena arena, Player shooter, Gun gun)
    {
        int before = gun.gunD.CurrentMagzine;
        shooter.GetCmdPart().On_Attack(1, 0);
        arena.Run(12);
        shooter.GetCmdPart().On_Attack(0, 0);
        arena.Run(12);
        return before - gun.gunD.CurrentMagzine;
    }
}
