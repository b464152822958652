using LastCamp.Game.Battle;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;
using LastCamp.Game.Tests.Players;

namespace LastCamp.Game.Tests.Moves;

public class DeathTests
{
    [Theory]
    [InlineData(GameEnum.BattleModeType.TeamMode, 10)]
    [InlineData(GameEnum.BattleModeType.BattleRoyale, 90)]
    public void The_dead_stay_as_long_as_the_mode_wants_also_after_a_battle_in_another_mode(GameEnum.BattleModeType mode, int frames)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player first = arena.Join(new V3(120, 0, 100));
        arena.Run(3);
        first.Start("Dead");
        first.Start("Stand");

        arena.Settings.modeType = mode;
        Player player = arena.Join(new V3(100, 0, 100));
        int id = player.charData.PvpId, camp = player.charData.camp;
        var events = new List<string>();
        EventCenter.eventDispatcher.addListener<Player>(SystemEvent.CHARACTER_ON_ENTER_DEAD, who => events.Add($"enters {who.charData.PvpId}, recycled {who.isRecycled}"));
        EventCenter.eventDispatcher.addListener<int, int>(SystemEvent.CHARACTER_ON_DEAD, (who, side) => events.Add($"dead {who} of {side}"));
        player.Start("Dead");
        arena.Run(frames - 1);
        Assert.Empty(events);
        Assert.Equal((GameEnum.CharDeadState.Dead, false), (player.charData.serverDead, player.isRecycled));
        arena.Run(2);
        Assert.Equal([$"enters {id}, recycled False", $"dead {id} of {camp}"], events);
        Assert.True(player.isRecycled);
        Assert.DoesNotContain(player, arena.Registry.playerOnList);
    }

    [Theory]
    [InlineData(0, 0, 201101001)]
    [InlineData(201301003, 0, 201301001)]
    [InlineData(0, 201501022, 201501001)]
    [InlineData(201301003, 201501022, 201301001)]
    public void The_record_keeps_the_plain_form_of_the_last_gun(int first, int second, int expected)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.Info = new PlayerBattleInfo();
        if (first != 0)
            player.weaponSystem.EquipWeapon(Armoury.MakeGun(first), 1);
        if (second != 0)
            player.weaponSystem.EquipWeapon(Armoury.MakeGun(second), 2);
        player.Start("Dead");
        Assert.Equal(expected, player.Info.deadGunItemId);
    }
}
