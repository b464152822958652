namespace LastCamp.Game.Objects;

// What running actions note down. Snapshots carry it, so that they can go on elsewhere. There are only these few places, which all actions share:
// each calls them by names of its own, and empties them when it ends.
public sealed partial class CharData
{
    public int ActionInt1 { get; private set; }
    public int ActionInt2 { get; private set; }
    public int UpActionInt1 { get; private set; }
    public int UpActionInt2 { get; private set; }
    public float ActionFloat1 { get; private set; }
    public float ActionFloat2 { get; private set; }
    public V3 ActionVec1 { get; private set; }
    public V3 ActionVec2 { get; private set; }

    /// <summary>How hard he leaps; 0 for his own strength.</summary>
    internal float LeapPower { get => ActionFloat1; set => ActionFloat1 = value; }

    /// <summary>A board throws him, and his old movement is over.</summary>
    internal bool IsThrown { get => ActionInt1 == 1; set => ActionInt1 = value ? 1 : 0; }

    /// <summary>The leap ends a run on a wall.</summary>
    internal bool LeapsOffWall { get => ActionFloat2 == 1; set => ActionFloat2 = value ? 1 : 0; }

    /// <summary>0 runs up the wall ahead, 1 along one on the left, 2 along one on the right.</summary>
    internal int WallDirection { get => ActionInt1; set => ActionInt1 = value; }

    internal V3 WallForward { get => ActionVec1; set => ActionVec1 = value; }
    internal V3 WallStart { get => ActionVec2; set => ActionVec2 = value; }

    /// <summary>Where the hook flies.</summary>
    internal V3 HookPoint { get => ActionVec1; set => ActionVec1 = value; }

    /// <summary>It catches something there.</summary>
    internal bool HookHolds { get => ActionInt1 != 0; set => ActionInt1 = value ? 1 : 0; }

    /// <summary>What it catches is another fighter.</summary>
    internal bool HookHoldsFighter { get => ActionInt2 == 1; set => ActionInt2 = value ? 1 : 0; }

    /// <summary>The battle knows that it flies.</summary>
    internal bool HookFlies { get => UpActionInt1 != 0; set => UpActionInt1 = value ? 1 : 0; }

    /// <summary>Its button was let go.</summary>
    internal bool HookLetGo { get => UpActionInt2 == 1; set => UpActionInt2 = value ? 1 : 0; }

    /// <summary>He has jumped by himself, and keeps looking where he looked. Who falls out at the end of the flight looks along it.</summary>
    internal bool JumpedByKey { get => ActionInt1 != 0; set => ActionInt1 = value ? 1 : 0; }

    /// <summary>He comes back into the battle, and begins below the air ship.</summary>
    internal bool FallsBelowShip { get => ActionInt2 == 1; set => ActionInt2 = value ? 1 : 0; }

    /// <summary>How long his eyes are closed then.</summary>
    internal float BlinkSeconds { get => ActionFloat1; set => ActionFloat1 = value; }

    /// <summary>He has just gone down, and falls first.</summary>
    internal bool IsCollapsing { get => ActionInt1 == 1; set => ActionInt1 = value ? 1 : 0; }

    /// <summary>Whom he lifts up, perhaps himself.</summary>
    public int LiftedPvpId { get => ActionInt1; internal set => ActionInt1 = value; }

    /// <summary>How long that still takes.</summary>
    public float LiftSeconds { get => ActionFloat1; internal set => ActionFloat1 = value; }

    /// <summary>What he uses out of his bag.</summary>
    internal int UsedItemPvpId { get => UpActionInt1; set => UpActionInt1 = value; }

    internal int UsedItemId { get => UpActionInt2; set => UpActionInt2 = value; }

    /// <summary>Sets one of the vectors from integers in 1/10000.</summary>
    public void SetVector(int x, int y, int z, int index)
    {
        V3 v = new V3(x, y, z) / 10000;
        if (index == 0)
            ActionVec1 = v;
        else
            ActionVec2 = v;
    }
}
