namespace LastCamp.Game.Actions.Framework;

/// <summary>Keeps one object at a place in another's space; it turns as it likes.</summary>
public sealed class Linker_Position : PairLinker
{
    V3 place;

    public Linker_Position initData(IWorldObject linker, IWorldObject target, V3 offset)
    {
        Bind(linker, target);
        place = offset;
        return this;
    }

    protected override void Follow(Node follower, Node leader) => follower.Position = leader.ToWorld(place);
}
