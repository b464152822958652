namespace LastCamp.Game.World;

/// <summary>A platform that carries people: up while they stand on it and back afterwards, or to and fro by itself.</summary>
public sealed class MoveCube : Component, IUpdate
{
    const float Above = 0.5f;

    /// <summary>Feet that stand on the platform may be this far below its top.</summary>
    const float Sole = 0.05f;

    public int SyncId = 1;
    public float speed = 4;

    /// <summary>Shuttles by itself, with a pause at each end.</summary>
    public bool isLoopMove;

    public float endStopTime = 1;

    /// <summary>The far end, in the world.</summary>
    public V3 MovePos;

    /// <summary>Seconds between two looks whether somebody has sunk below the platform.</summary>
    public float checkTime = 1;

    /// <summary>What moves; without it, the own node.</summary>
    public Node? trans;

    readonly List<Player> inMoveCubeList = [];
    V3 defultPos;
    float pause, untilCheck;
    MotorSound motor;
    Node? lastRaised;

    public bool liftActivated { get; private set; }
    public bool backActivate { get; private set; }

    static MoveCubes All => Peer.Current.Get<MoveCubes>();

    protected override void OnCreate()
    {
        Node.Name = "MoveCube_" + SyncId;
        All.BySyncId[SyncId] = this;
    }

    protected override void OnStart()
    {
        trans = trans ? trans : Node;
        defultPos = trans.Position;
        untilCheck = checkTime;
        ObjManager.AddUpdate(this);
        ObjManager.ShowEvenly(trans);
    }

    protected override void OnDispose()
    {
        if (All.BySyncId.GetValueOrDefault(SyncId) == this)
            All.BySyncId.Remove(SyncId);
        inMoveCubeList.Clear();
        ObjManager.DelUpdate(this);
    }

    protected override void OnTriggerEntered(Collider other)
    {
        Node body = other.Node;
        if (!Carries(body))
            return;
        Go(up: true);
        Raise(body);
        if (body.Layer == (int)ELayer.Player && ObjManager.Instance.GetCharacterByBody(body) is { } player)
        {
            // Who fell here never stepped off.
            if (!inMoveCubeList.Contains(player))
                inMoveCubeList.Add(player);
            if (player.GetCurStateID() == GameEnum.CharState.Char_AirShip)
                return;
        }
        body.SetParent(trans);
    }

    protected override void OnTriggerLeft(Collider other)
    {
        Node body = other.Node;
        if (!Carries(body))
            return;
        Go(up: false);
        if (body.Layer == (int)ELayer.Player && ObjManager.Instance.GetCharacterByBody(body) is { } player)
            inMoveCubeList.Remove(player);
        // Whoever went into a pool or aboard the air ship hangs there by now.
        if (body.Parent == trans)
            body.SetParent(null);
    }

    public void doUpdate()
    {
        if (!trans)
            return;
        if (isLoopMove && !liftActivated && !backActivate)
            liftActivated = true;
        float dt = ObjManager.CurrentTweenDeltaTime;
        if (liftActivated && pause <= 0 && Move(MovePos, dt))
        {
            liftActivated = false;
            if (isLoopMove)
            {
                pause = endStopTime;
                backActivate = true;
                sendSyncPos();
            }
        }
        if (backActivate && pause <= 0 && Move(defultPos, dt))
        {
            backActivate = false;
            if (isLoopMove)
            {
                pause = endStopTime;
                liftActivated = true;
            }
            sendSyncPos();
        }
        motor.Set(pause <= 0 && (liftActivated || backActivate), trans);
        if (pause > 0)
            pause -= dt;
    }

    /// <summary>Tells everybody where the platform stands and what it does.</summary>
    public void sendSyncPos() => Order(liftActivated, backActivate);

    void Order(bool lift, bool back) => SyncServerGameFrame.Instance?.addSyncSceneMoveCubeCmd(SyncId, (trans ? trans : Node).Position, lift, back, isLoopMove);

    /// <summary>
    /// Who steps on or off here may be ahead of the others, or behind them. It moves when whoever decides the battle says so, for all alike.
    /// </summary>
    void Go(bool up)
    {
        if (!isLoopMove && (up ? !liftActivated : !backActivate))
            Order(up, !up);
    }

    /// <summary>Carries out the order. While the platform moves, all have it in the same place anyway.</summary>
    public static void onSyncPosCmd(int syncPvpId, int value2, int value3, int value4, int value5, int value6, int servalue1)
    {
        if (!All.BySyncId.TryGetValue(syncPvpId, out MoveCube? cube))
            return;
        if (!cube.liftActivated && !cube.backActivate)
            (cube.trans ? cube.trans : cube.Node).Position = MathHelper.VectorIToVectorF(value2, value3, value4);
        cube.backActivate = value6 == 1;
        cube.liftActivated = value5 == 1;
        cube.isLoopMove = servalue1 == 1;
    }

    bool Move(V3 to, float dt)
    {
        trans!.Position = SimMath.MoveTowards(trans.Position, to, speed * dt);
        untilCheck -= dt;
        if (untilCheck <= 0)
        {
            untilCheck = checkTime;
            // Whoever fell or was put elsewhere has not stepped off, and lives on far from here. Whoever leaves during the look is not skipped over.
            for (int i = inMoveCubeList.Count - 1; i >= 0; i--)
            {
                if (inMoveCubeList[i].nodeTrans is { } body && body.Parent == trans)
                    Raise(body);
                else
                    inMoveCubeList.RemoveAt(i);
            }
        }
        return trans.Position == to;
    }

    /// <summary>Puts a body that sank below the platform back on top.</summary>
    void Raise(Node body)
    {
        V3 at = body.Position;
        float floor = trans!.Position.Y;
        if (floor - Sole <= at.Y)
            return;
        // Who stands in the platform's way is raised in every frame.
        if (body != lastRaised)
            DebugLog.Log("On a moving platform:", floor, at.Y);
        lastRaised = body;
        body.Position = new V3(at.X, floor + Above, at.Z);
    }

    static bool Carries(Node body) => body.Layer is (int)ELayer.Player or (int)ELayer.Item;
}
