namespace LastCamp.Game.World;

/// <summary>Gives a text in the world its words, by the key of the texts.</summary>
[AutoRegistLua]
public sealed class ItemDisplay : Component
{
    public int itemId;
}
