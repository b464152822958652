namespace LastCamp.Game.Actions.Framework;

/// <summary>Keeps one object where another is, turned like it.</summary>
public sealed class Linker_PosRotate : PairLinker
{
    public Linker_PosRotate initData(IWorldObject linker, IWorldObject target)
    {
        Bind(linker, target);
        return this;
    }

    protected override void Follow(Node follower, Node leader)
    {
        follower.Position = leader.Position;
        follower.Rotation = leader.Rotation;
    }
}
