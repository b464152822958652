namespace LastCamp.Game.World;

/// <summary>A place of the map that does something to whoever steps on it, by a command that all peers run.</summary>
public abstract class Board : Component
{
    protected sealed override void OnTriggerEntered(Collider other)
    {
        if (other.Node.Tag == TagHelper.Player && ObjManager.Instance.GetCharacterByBody(other.Node) is { } player && player.CanTrigger())
            Touch(player);
    }

    protected abstract void Touch(Player player);
}
