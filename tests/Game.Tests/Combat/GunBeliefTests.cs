using ProtoNet;

namespace LastCamp.Game.Tests.Combat;

/// <summary>What a changed program can say of its gun, and what comes of it.</summary>
public sealed class GunBeliefTests
{
    /// <summary>He says that he has fired nothing, or that he has loaded in no time.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_magazine_is_endless_because_its_bearer_says_so(bool tellsShots)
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
            shooter.GetCmdPart().Do(new BattleCmdMsg
            {
                CmdType = SynCmdType.KeyState,
                Value1 = GameEnum.KeyInput.SyncBullet,
                Value2 = before,
                Value4 = gun.getItemPvpId(),
                Value5 = tellsShots ? gun.RoundsFired : 0,
            });
        }
        Assert.InRange(fired, 30, 50);
    }

    /// <summary>His device says that he is through with it. Only after a silence can that be, as he may have loaded in it.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(30, 1)]
    public void Nobody_reloads_in_no_time(int silence, int reloads)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player shooter, Gun gun) = Enter(arena);
        int begun = ObjManager.CurrRenderFrameId, loaded = 0;
        Hear(shooter, begun);
        arena.Run(silence);
        for (int i = 0; i < 10; i++)
        {
            (gun.gunD.CurrentMagzine, gun.gunD.CurrentBackMagzine) = (5, 100);
            Hear(shooter, begun, Reload(gun, i * 2 + 1));
            Hear(shooter, int.MaxValue, new BattleCmdMsg { CmdType = SynCmdType.Attack, Value1 = 1, ClientFirstIdx = i * 2 + 1 });
            loaded += gun.gunD.CurrentMagzine > 5 ? 1 : 0;
            Hear(shooter, int.MaxValue, new BattleCmdMsg { CmdType = SynCmdType.Attack, ClientFirstIdx = i * 2 + 2 });
            arena.Run();
        }
        Assert.Equal(reloads, loaded);
    }

    /// <summary>After each silence his device tells of an old frame first, and then of the present one.</summary>
    [Fact]
    public void Nobody_reloads_sooner_by_telling_late()
    {
        Assert.Equal(FramesToReload(silence: 0), FramesToReload(silence: 20));

        static int FramesToReload(int silence)
        {
            using var arena = new Arena();
            using Peer.Scope _ = arena.Enter();
            (Player shooter, Gun gun) = Enter(arena);
            (gun.gunD.CurrentMagzine, gun.gunD.CurrentBackMagzine) = (5, 100);
            int begun = ObjManager.CurrRenderFrameId, told = begun;
            Hear(shooter, begun, Reload(gun, 1));
            while (gun.gunD.CurrentMagzine == 5)
            {
                arena.Run();
                if (ObjManager.CurrRenderFrameId - told <= silence)
                    continue;
                Hear(shooter, told + 1);
                Hear(shooter, told = ObjManager.CurrRenderFrameId);
            }
            return ObjManager.CurrRenderFrameId - begun;
        }
    }

    /// <summary>He may have let go long ago; without this, his magazine was empty when his network was back.</summary>
    [Theory]
    [InlineData(false, 1, 8)]
    [InlineData(true, 20, 30)]
    public void A_gun_rests_while_its_bearer_is_not_heard(bool isHeard, int least, int most)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        (Player shooter, Gun gun) = Enter(arena);
        gun.gunD.CurrentMagzine = 30;
        Hear(shooter, 0, new BattleCmdMsg { CmdType = SynCmdType.Attack, Value1 = 1, ClientFirstIdx = 1 });
        for (int frame = 0; frame < 45; frame++)
        {
            arena.Run();
            if (isHeard)
                Hear(shooter, 0);
        }
        Assert.InRange(30 - gun.gunD.CurrentMagzine, least, most);
    }

    /// <summary>His device told of it before the server fired it, too. His second shot comes when his rifle is ready there.</summary>
    [Fact]
    public void A_shot_that_was_counted_twice_delays_nobody()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player shooter = arena.Join(new V3(100, 0, 100));
        Gun gun = shooter.Arm();
        (gun.gunD.FireRate, gun.gunD.CurrentMagzine) = (1.5f, 5);
        arena.Run(30);
        Assert.True(IsBelieved(fired: 1), "the first");
        Assert.Equal(1, Fire(arena, shooter, gun));
        Assert.True(IsBelieved(fired: 1), "the first once more");
        Assert.True(IsBelieved(fired: 2), "the second");

        bool IsBelieved(int fired)
        {
            var count = new BattleCmdMsg { CmdType = SynCmdType.KeyState, Value1 = GameEnum.KeyInput.SyncBullet, Value2 = 5 - fired, Value4 = gun.getItemPvpId(), Value5 = fired };
            shooter.GetCmdPart().Do(count);
            return count.SerValue1 == 0;
        }
    }

    /// <summary>A person with a gun in hand.</summary>
    static (Player Shooter, Gun Gun) Enter(Arena arena)
    {
        Player shooter = arena.Join(new V3(100, 0, 100));
        shooter.charData.Is_AI = false;
        Gun gun = shooter.Arm();
        arena.Run(12);
        return (shooter, gun);
    }

    /// <summary>His device speaks, in this frame of its own.</summary>
    static void Hear(Player shooter, int frame, params BattleCmdMsg[] said) =>
        SyncCmd.ExecuteOneCmd(new CharBattleCmdList { PvpId = shooter.charData.PvpId, SendId = 1, CurFrame = frame, CmdList = { said } });

    static BattleCmdMsg Reload(Gun gun, int index) =>
        new() { CmdType = SynCmdType.KeyStateClientFirst, Value1 = GameEnum.KeyInput.Reload, Value2 = 5, Value4 = gun.getItemPvpId(), ClientFirstIdx = index };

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
