using System.Collections;

namespace LastCamp.Game.World;

/// <summary>A door that swings away from whoever comes near, and stays open.</summary>
public sealed class SceneDoor : Component
{
    const float Close = 0.1f;

    public int SyncId = 1;

    /// <summary>Mirrors which side is the inside.</summary>
    public bool isRight;

    /// <summary>The leaf that turns.</summary>
    public Node? doortrans;

    public Q outY = SimMath.Euler(0, 90, 0);
    public Q inY = SimMath.Euler(0, -90, 0);
    public Q closeY = Q.Identity;

    /// <summary>Shares of the remaining turn in a second.</summary>
    public float speed = 5;

    readonly List<Node> inDoorList = [];
    DoorState state;
    Q targetY;

    /// <summary>The side of the latest opener.</summary>
    public InOrOut in_out { get; private set; }

    protected override void OnCreate() => Node.Name = "Door_" + SyncId;

    protected override void OnTriggerEntered(Collider other)
    {
        Node body = other.Node;
        if (body.Layer != (int)ELayer.Player || inDoorList.Contains(body))
            return;
        inDoorList.Add(body);
        if (state == DoorState.Opening)
            return;
        state = DoorState.Opening;
        float side = Node.ToLocal(body.Position).Z;
        bool inside = isRight ? side > 0 : side < 0;
        in_out = inside ? InOrOut.Inside : InOrOut.Outside;
        // A door that already stands open this way does not move.
        if (targetY != (inside ? inY : outY))
            SoundManager.PlaySound(GameSoundId.DoorOpens, Node, isMe: true);
        targetY = inside ? inY : outY;
        StopRoutines();
        StartRoutine(OpenDoor());
    }

    protected override void OnTriggerLeft(Collider other) => inDoorList.Remove(other.Node);

    public IEnumerator OpenDoor() => Turn(DoorState.Opening);

    public IEnumerator CloseDoor()
    {
        targetY = closeY;
        SoundManager.PlaySound(GameSoundId.DoorCloses, Node, isMe: true);
        return Turn(DoorState.Closeing);
    }

    IEnumerator Turn(DoorState during)
    {
        while (state == during && doortrans)
        {
            // The leaf is solid, so it swings alike whether anybody looks or not.
            Q leaf = SimMath.Slerp(doortrans.LocalRotation, targetY, speed * Time.Delta);
            doortrans.LocalRotation = leaf;
            if (MathF.Abs(SimMath.ReadEuler(leaf).Y - SimMath.ReadEuler(targetY).Y) <= Close)
            {
                doortrans.LocalRotation = targetY;
                state = DoorState.Default;
            }
            yield return null;
        }
    }

    /// <summary>What a door does.</summary>
    public enum DoorState
    {
        Default = 0,
        Opening = 1,
        Closeing = 2,
    }

    /// <summary>A side of a door.</summary>
    public enum InOrOut
    {
        Inside = 0,
        Outside = 1,
    }
}
