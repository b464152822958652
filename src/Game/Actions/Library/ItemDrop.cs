namespace LastCamp.Game.Actions.Library;

/// <summary>A dropped item: a hop, a fall, and weapons turn over in the air.</summary>
public sealed class ItemDrop : DropAction
{
    const float DegreesPerSecond = 1000;

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        ObjBase dropped = obj!;
        if (!movePart.jumping || movePart.jumpState == GameEnum.JumpState.JumpRise)
            onBeginJump(frame);
        else if (movePart.jumpState == GameEnum.JumpState.JumpOnGround)
            onJumpToGround();
        (dropped as Item)?.onGroundScale();
    }

    public void onBeginJump(int frame)
    {
        Fall(12, 0.2f);
        obj!.nodeTrans.SetParent(null);
    }

    public override void Update()
    {
        Node node = obj!.nodeTrans;
        if (node.Parent)
            node.SetParent(null);
        if (obj is Weapon)
            node.Rotation = SimMath.Turn(node.Right, GameSettings.Instance.fixDeltaTime * DegreesPerSecond) * node.Rotation;
        base.Update();
    }

    public override void onJumpToGround()
    {
        if (obj is Item item)
        {
            item.SettleDown();
            item.OnGround();
        }
        obj?.Act(nameof(ItemDefault));
    }
}
