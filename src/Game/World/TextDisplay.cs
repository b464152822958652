namespace LastCamp.Game.World;

/// <summary>The names of places, written over the map for those who come down from the sky.</summary>
public class TextDisplay : ComponentSingleton<TextDisplay>
{
    /// <summary>Hides the names.</summary>
    public new void Destroy() => Node.Active = false;
}
