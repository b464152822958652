namespace LastCamp.Game.Objects;

/// <summary>What changes about an object while it is in a battle. It survives the object's pool and starts afresh with each use.</summary>
[AutoRegistLua]
public class ObjData : Component
{
    public float PlaySpeed = 1; // of movement and actions
    public float RotateSpeed; // of the movement part; 0 turns at once
    public int movePoint = 10000; // 1/10000 of speed
    public int movePointBonus; // the part of it that buffs have added and will take off
    public V3 AFC_Pos; // the point that timeline actions work on
    public V3 dirPos; // where the stick points, zero for nowhere
    public V3 targetPos; // zero for none
    public readonly List<V3> targetPosList = [];
    public int targetPosActionId;
    public int ownerPvpID; // battle id of the player this object belongs to
    public int ownerskillActionId; // the skill that made it

    public ObjBase? obj { get; protected set; }

    public virtual void init(ObjBase obj)
    {
        this.obj = obj;
        reSet();
    }

    /// <summary>Back to the start of a new use.</summary>
    public virtual void reSet()
    {
        PlaySpeed = 1;
        RotateSpeed = movePointBonus = 0;
        targetPosList.Clear();
        targetPos = dirPos = AFC_Pos = default;
    }

    protected override void OnDispose() => obj = null;
}
