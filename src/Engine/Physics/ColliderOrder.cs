namespace LastCamp.Engine;

/// <summary>Lets arrays of colliders be sorted without allocation.</summary>
sealed class ColliderOrder : IComparer<Collider>
{
    public static readonly ColliderOrder Instance = new();

    public int Compare(Collider? a, Collider? b) => Collider.Compare(a!, b!);
}
