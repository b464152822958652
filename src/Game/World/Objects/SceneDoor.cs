namespace LastCamp.Game.World;

/// <summary>A door that swings away from whoever comes near, and stays open.</summary>
public sealed class SceneDoor : Component, IUpdate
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

    /// <summary>Whoever opens the door at the moment.</summary>
    int opener;

    /// <summary>The side of the latest opener.</summary>
    public InOrOut in_out { get; private set; }

    protected override void OnCreate() => Node.Name = "Door_" + SyncId;

    protected override void OnStart()
    {
        ObjManager.AddUpdate(this);
        if (doortrans)
            ObjManager.ShowEvenly(doortrans);
    }

    protected override void OnDispose() => ObjManager.DelUpdate(this);

    protected override void OnTriggerEntered(Collider other)
    {
        Node body = other.Node;
        if (body.Layer != (int)ELayer.Player || inDoorList.Contains(body))
            return;
        inDoorList.Add(body);
        int comer = ObjManager.Instance.GetCharacterByBody(body)?.charData.PvpId ?? 0;
        // Of two who come from both sides at once, each is first on his own device. The same one must open it for all.
        if (state == DoorState.Opening && comer >= opener)
            return;
        opener = comer;
        float side = Node.ToLocal(body.Position).Z;
        in_out = (isRight ? side > 0 : side < 0) ? InOrOut.Inside : InOrOut.Outside;
        OpenDoor();
    }

    protected override void OnTriggerLeft(Collider other) => inDoorList.Remove(other.Node);

    public void OpenDoor()
    {
        Q open = in_out == InOrOut.Inside ? inY : outY;
        // A door that already stands open this way does not move.
        if (targetY != open)
            SoundManager.PlaySound(GameSoundId.DoorOpens, Node, isMe: true);
        (targetY, state) = (open, DoorState.Opening);
    }

    public void CloseDoor()
    {
        SoundManager.PlaySound(GameSoundId.DoorCloses, Node, isMe: true);
        (targetY, state) = (closeY, DoorState.Closeing);
    }

    /// <summary>The leaf is solid, so it swings in the battle's time.</summary>
    public void doUpdate()
    {
        if (state == DoorState.Default || !doortrans)
            return;
        Q leaf = SimMath.Slerp(doortrans.LocalRotation, targetY, speed * ObjManager.CurrentTweenDeltaTime);
        bool there = MathF.Abs(SimMath.ReadEuler(leaf).Y - SimMath.ReadEuler(targetY).Y) <= Close;
        doortrans.LocalRotation = there ? targetY : leaf;
        if (there)
            state = DoorState.Default;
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
