namespace LastCamp.Game.Actions.Framework;

/// <summary>Keeps one object at a place in another's space, turned like it.</summary>
public sealed class Linker_PosRotateOffset : PairLinker
{
    V3 place;

    public Linker_PosRotateOffset initData(IWorldObject linker, IWorldObject target, V3 offset)
    {
        Bind(linker, target);
        place = offset;
        return this;
    }

    protected override void Follow(Node follower, Node leader)
    {
        follower.Position = leader.ToWorld(place);
        follower.Rotation = leader.Rotation;
    }
}
