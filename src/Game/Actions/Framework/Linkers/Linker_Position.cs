namespace LastCamp.Game.Actions.Framework;

/// <summary>Keeps one object at a place in another's space; it turns as it likes.</summary>
public sealed class Linker_Position : PairLinker
{
    V3 _offset;

    public Linker_Position initData(IWorldObject linker, IWorldObject target, V3 offset)
    {
        Bind(linker, target);
        _offset = offset;
        return this;
    }

    protected override void Follow(Node follower, Node leader) => follower.Position = leader.ToWorld(_offset);
}
