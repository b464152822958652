namespace LastCamp.Game.Actions.Library;

/// <summary>Taking something while swimming: only the hands do it.</summary>
public sealed class UpLayerPickup : PickUpAction
{
    public UpLayerPickup() => totalFrame = FramesIn(0.667f);

    /// <summary>Arguments are the item and whether the game picked it up by itself.</summary>
    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        pickItem = args[0].Object<Item>();
        Bend();
        if (!Take(args.Count < 2 || args[1].Bool))
            onPickUpEnd();
    }

    public override void onPickUpEnd() => StartNow(nameof(UpIdle));
}
