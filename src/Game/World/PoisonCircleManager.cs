/*
 * Counts every position as inside; a character is judged by where he stands.
 */
namespace LastCamp.Game.World;

/// <summary>The safe zone that shrinks.</summary>
public class PoisonCircleManager : ComponentSingleton<PoisonCircleManager>
{
    public bool InCircle(V3 position) => true;
    public bool InCircle(Character character) => InCircle(character.trans.Position);
}
