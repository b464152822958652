namespace LastCamp.Game.Actions.Library;

/// <summary>Bending down for an item, standing or crouched. The legs may go on meanwhile.</summary>
public sealed class PickUp() : PickUpAction(Stick.Both)
{
    /// <summary>Arguments are the item and whether the game picked it up by itself.</summary>
    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        totalFrame = FramesIn(0.667f);
        pickItem = args[0].Object<Item>();
        bool isAutoPickUp = args.Count < 2 || args[1].Bool;
        if (player is null || pickItem is not { itemData: not null } || !pickItem.nodeTrans)
        {
            onPickUpEnd();
            return;
        }

        Bend();
        // A hook stays in hand: on his own device, where he bends down later, he may have thrown it by now.
        if (!player.KeepsWorking(pickItem) && Data.currentUpLayerAction != nameof(UseGrapple))
            StartNow(nameof(UpIdle));
        // What the hands did before may end this very action.
        if (isRecycleState)
            return;
        string? clip = player.GetCurStateID() switch
        {
            GameEnum.CharState.Char_Idle => "PickUp",
            GameEnum.CharState.Char_Crouch => "CrouchPickUp",
            _ => null,
        };
        if (clip is not null)
        {
            totalFrame = FramesIn(0.5f);
            Body.Play(clip, 0, 0.667f, 1, 0, 1, false, false);
        }
        if (!Take(isAutoPickUp))
            onPickUpEnd();
    }

    public override void onPickUpEnd()
    {
        if (obj is null)
            return;
        if (player is null)
        {
            Start(nameof(Stand));
            return;
        }
        Player who = player;
        bool moves = who.NeedToMove;
        switch (who.GetCurStateID())
        {
            case GameEnum.CharState.Char_Idle:
                Start(!moves ? nameof(Stand) : IsAiming ? nameof(Walk) : nameof(Run));
                break;
            case GameEnum.CharState.Char_Crouch:
                Start(!moves ? nameof(Crouch) : IsAiming ? nameof(CrouchWalk) : nameof(CrouchRun));
                break;
        }
        // Whoever still holds the trigger fires on.
        if (who.charData is { HoldsTrigger: true, currentUpLayerAction: nameof(UpIdle) })
            who.checkAimFireBtn();
    }

    public override void onJoyMove(CmdEvt_Joy_Move evt) => player.MoveByEvt(evt);

    public override void onJoyUp(CmdEvt_Joy_Up evt) => StopMove(jumpToo: false);
}
