namespace LastCamp.Game.Buffs;

/// <summary>A change to a character for a while.</summary>
public class Buff : PoolObj
{
    public void Finish() => recycleSelf();
}
