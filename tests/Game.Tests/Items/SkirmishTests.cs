/*
 * Tests that battles are repeatable and that false commands are refused. The first test compares
 * the stories of whole skirmishes in two programs and then in one that is used again. The second
 * sends one false command to a small battle and compares the hash of its state before and after.
 */
using static LastCamp.Game.Tests.Items.Finds;

namespace LastCamp.Game.Tests.Items;

public class SkirmishTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void Two_programs_agree_on_bags_magazines_and_hit_points(int pictures)
    {
        using var one = new Skirmish(pictures);
        string expected = one.Run();
        using var other = new Skirmish(pictures);
        Assert.Equal(expected, other.Run());
        // The second run in the same program must not be swayed by anything that the first left in
        // the pools.
        other.Leave();
        Assert.Equal(expected, other.Run());

        // It shot, reloaded, was hurt by a grenade, healed, and has taken the bandages that its foe had dropped.
        string[] first = [.. expected.Split('\n').Where(line => line.Contains(": 101 "))];
        Assert.Contains(first, line => line.Contains("Reloading"));
        Assert.Contains(first, line => line.Contains("204010001x1 ") && line.Contains("300600001x3") && line.Contains("UseItem"));
        Assert.Contains("300600001x2", first[^1]);
        Assert.DoesNotContain("300600001", first[^3]);
    }

    /// <summary>A command may say what it likes; the battle knows better.</summary>
    [Theory]
    [InlineData("drop what another carries")]
    [InlineData("pick up what another carries")]
    [InlineData("pick up what is not there")]
    [InlineData("hit with an unknown gun")]
    [InlineData("hit with the gun of the victim")]
    [InlineData("hit from afar")]
    public void False_commands_change_nothing_and_are_written_down(string command)
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100)), other = arena.Join(new V3(100, 0, 110), camp: 2);
        Item own = Make(201101000), gun = Make(201101000);
        player.EquipItem(own, false);
        other.EquipItem(gun, false);
        int bandage = other.Take(Bandage, 2).getItemPvpId(), id = other.charData.PvpId;
        arena.Run(20);
        arena.Problems.Clear();
        var noticed = new List<string>();
        // Listens only from here on, so that lines written while the battle was set up cannot pass
        // for the answer to the command.
        Peer.Current.Get<LogSink>().Written += (_, line) => noticed.Add(line);
        var hash = new BattleHash();
        ulong before = hash.Now();
        CmdPart cmd = player.GetCmdPart();
        // The true place of the chest, so that the hits with a wrong gun are false in nothing but
        // the gun. The hit from afar has the right gun and misses the chest by 6.
        V3 chest = other.RuleBone(HumanBone.Chest);
        switch (command)
        {
            case "drop what another carries": cmd.On_KeyState(GameEnum.KeyInput.DropItem, 1, bandage); break;
            case "pick up what another carries": cmd.On_KeyState(GameEnum.KeyInput.PickUp, bandage, 0); break;
            case "pick up what is not there": cmd.On_KeyState(GameEnum.KeyInput.PickUp, 77777, 0); break;
            case "hit with an unknown gun": cmd.On_Char_BulletHit(77777, 10, 0, id, chest); break;
            case "hit with the gun of the victim": cmd.On_Char_BulletHit(gun.getItemPvpId(), 10, 0, id, chest); break;
            case "hit from afar": cmd.On_Char_BulletHit(own.getItemPvpId(), 10, 0, id, chest + new V3(0, 0, 6)); break;
        }
        // No frame has run since the first hash, so any difference would be the work of the
        // command.
        Assert.Equal(before, hash.Now());
        Assert.NotEmpty(noticed);
    }
}
