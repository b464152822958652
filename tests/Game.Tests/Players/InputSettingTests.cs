/*
 * Checks that InputSetting starts from default values and takes over what LocalCache holds once
 * ON_SETTING_UPDATE is sent. One test goes through three stages on the same settings object and
 * the same local player: defaults, a batch of stored choices, then one more choice on top. Each
 * stage builds on the cache left by the one before, so their order matters.
 */
namespace LastCamp.Game.Tests.Players;

public class InputSettingTests
{
    [Fact]
    public void Stored_choices_win_over_the_table_and_reach_the_player_at_once()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.JoyCtrl);
        ObjManager.setMyPlayer(player);
        InputSetting settings = InputSetting.Instance;
        Assert.Equal((45, -2, GameEnum.FireMode.DirectFire, true, true, -1),
            (settings.sensitivityTurn, settings.GetSensitivity(9999), settings.fireMode, settings.NeedAutoPick, settings.NeedReplaceHighSlot, settings.autoPickUpCountMap[300400001]));
        Assert.Equal((1, false, GameEnum.CtrlType.JoyCtrl), (LocalCache.GetInt("setting_1307", 0), arena.Settings.isKeybordCtrl, player.ctrlType));

        LocalCache.SetInt("setting_3201", 160);
        LocalCache.SetInt("setting_1306", 1);
        LocalCache.SetInt("setting_1307", 0);
        LocalCache.SetInt("setting_pickup_5101", 30);
        LocalCache.SetBool("setting_isMixFire", true);
        LocalCache.SetInt("setting_shoot_2013", 1);
        // No frame runs between this event and the asserts, so settings and player must have
        // changed by the time the call returns.
        EventCenter.sendForNative(SystemEvent.ON_SETTING_UPDATE);
        Assert.Equal((2f, GameEnum.CtrlType.keyBordCtrl, 30), (player.OnInputHandler(1), player.ctrlType, settings.autoPickUpCountMap[300400001]));
        Assert.Equal((true, GameEnum.FireMode.ScopeFire, GameEnum.FireMode.DirectFire),
            (player.charData.LockedForwardMove, player.charData.SR_FireMode, player.charData.AR_FireMode));

        LocalCache.SetInt("setting_pickup_5115", -1);
        EventCenter.sendForNative(SystemEvent.ON_SETTING_UPDATE);
        // The count reads 0 although setting_pickup_5101 still holds 30: the -1 overrides it.
        Assert.Equal((false, 0, false), (settings.NeedAutoPick, settings.autoPickUpCountMap[300400001], player.charData.autoPickupNearItem));
    }
}
