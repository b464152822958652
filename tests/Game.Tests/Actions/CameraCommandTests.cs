/*
 * Checks the timeline commands that steer a player's camera rig: turning the focus, the field of
 * view and the zoom. Each test authors a short timeline, starts it by label and reads the rig's
 * fields straight afterwards. What a command changed must come back when its time is up or when
 * another action takes over, except for the view angle of a player who aims.
 */
namespace LastCamp.Game.Tests.Actions;

public class CameraCommandTests
{
    /// <summary>
    /// Spliced into the events that have to restore the rig when their action is cancelled.
    /// </summary>
    const string Undone = """<bool name="onActinCancel" value="true"/>""";

    static void Start(Player player, string label) => player.GetSkillPart().doActionSkillByLabel(label, 0, false, default, 0, false);

    [Theory]
    [InlineData(true, GameEnum.CameraFocusType.PlayTargetChest)]
    [InlineData(false, GameEnum.CameraFocusType.Null)]
    public void The_rig_turns_for_the_time_of_the_command_but_without_a_target_only_when_told_to(bool anyway, GameEnum.CameraFocusType expected)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Player player = Stage.Spawn(1);
        Stage.Author("Look", 30, $"""
            <E time="0" eventName="CameraFocus" isDuration="true" length="0.4"><int name="cameraFocusType" value="3"/><float name="cameraFocusSpeed" value="9"/>
            <bool name="targetNullToForward" value="{anyway}"/></E>
            """);
        Start(player, "Look");
        Assert.Equal(expected, player.cameraCtrl.cameraFocusType);
        // The command lasts 0.4 s, 6 frames at 15 a second, so 8 updates go past its end while the
        // action of 30 frames still runs.
        for (int i = 0; i < 8; i++)
            player.GetSkillPart().SynUpdate();
        Assert.Equal((GameEnum.CameraFocusType.Null, 2.5f), (player.cameraCtrl.cameraFocusType, player.cameraCtrl.smoothCameraFocus));
    }

    [Theory]
    [InlineData(GameEnum.AimState.Null)]
    [InlineData(GameEnum.AimState.AimingFinish)]
    public void An_action_that_is_broken_off_gives_the_view_back_but_leaves_an_aim_its_angle(GameEnum.AimState aim)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Player player = Stage.Spawn(1);
        CameraCtrl rig = player.cameraCtrl;
        (V3 pivot, V3 offset, float angle) = (rig.targetPivotOffset, rig.targetCamOffset, rig.targetFOV);
        Stage.Author("Rest", 30);
        // The pivot offset is written but its need flag is false, so the rig must keep its old
        // pivot and take only the camera offset.
        Stage.Author("Zoom", 30, $"""
            <E time="0" eventName="CameraFov" isDuration="false"><float name="targetFOV" value="33"/>{Undone}</E>
            <E time="0" eventName="CameraZoom" isDuration="false"><float name="smooth" value="4"/><vector3 name="PivotOffset" x="1" y="2" z="3"/><vector3 name="CameraOffset" x="0" y="0" z="-9"/>
            <bool name="needPivotOffset" value="false"/><bool name="needCameraOffset" value="true"/>{Undone}</E>
            """);
        Start(player, "Zoom");
        Assert.Equal((33f, 4f, pivot, new V3(0, 0, -9)), (rig.targetFOV, rig.smooth, rig.targetPivotOffset, rig.targetCamOffset));
        player.charData.aimState = aim;
        // Zoom has run none of its 30 frames, so starting Rest is what breaks it off.
        Start(player, "Rest");
        // The smoothing returns to 10 either way, but the angle stays at 33 while the player aims.
        Assert.Equal((aim == GameEnum.AimState.Null ? angle : 33, 10f), (rig.targetFOV, rig.smooth));
        if (aim == GameEnum.AimState.Null)
            Assert.Equal(offset, rig.targetCamOffset);
    }
}
