/*
 * Drives a lift between its starting place and an end node. The trigger callbacks set one of two
 * flags, out or back, and clear the other, while doUpdate moves the node and drops the flag on
 * arrival. Bodies inside become children of the lift, so that they move along with it.
 */
namespace LastCamp.Game.World;

/// <summary>A lift that goes to its end while somebody stands in it, and back afterwards. Each peer moves its own.</summary>
public sealed class AutoCube : Component, IUpdate
{
    const float Speed = 4;

    /// <summary>Stands where the lift goes.</summary>
    public Node? end;

    V3 defultPos, endPos;
    bool liftActivated, backActivate;
    MotorSound motor;

    protected override void OnStart()
    {
        defultPos = Node.Position;
        // Without an end both places are the same, and the lift stays where it is.
        endPos = end ? end.Position : defultPos;
        ObjManager.AddUpdate(this);
        ObjManager.ShowEvenly(Node);
    }

    protected override void OnDispose() => ObjManager.DelUpdate(this);

    protected override void OnTriggerEntered(Collider other)
    {
        liftActivated = true;
        backActivate = false;
        other.Node.SetParent(Node);
    }

    protected override void OnTriggerLeft(Collider other)
    {
        liftActivated = false;
        backActivate = true;
        // A body that has been given another parent meanwhile keeps it.
        if (other.Node.Parent == Node)
            other.Node.SetParent(null);
    }

    public void doUpdate()
    {
        if (liftActivated)
            liftActivated = !Move(endPos);
        if (backActivate)
            backActivate = !Move(defultPos);
        motor.Set(liftActivated || backActivate, Node);
    }

    /// <summary>
    /// Tells whether the target is reached. A step of 0.05 seconds covers at most 0.2.
    /// </summary>
    bool Move(V3 to)
    {
        Node.Position = SimMath.MoveTowards(Node.Position, to, Speed * ObjManager.CurrentTweenDeltaTime);
        return Node.Position == to;
    }
}
