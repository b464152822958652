/*
 * Hands the item in args[0] to player.LetGo and lasts a single frame, after which Update opens it
 * to cancelling and starts UpIdle. The argument is required, as nothing stands in for an empty
 * list.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>Letting go of a weapon or item, which the argument names.</summary>
public sealed class DropItem : PlayerAction
{
    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        totalFrame = 1;
        player.LetGo(args[0].Object<Item>());
        Arms.Play("UpIdle", 0, 0.1f, 1, 0.25f, 0, false, false);
        player.UpdateObjEffectRenderers();
    }

    public override void Update()
    {
        base.Update();
        if (!isFinish())
            return;
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        Start(nameof(UpIdle));
    }
}
