namespace LastCamp.Game.Buffs;

/// <summary>The Ravlen buffs that a player has chosen.</summary>
public class RavlenPart
{
    public void Init(Character chars) { }
    public void SynUpdate(bool isSyn) { }
    public void SetMultiScopeFall(bool isBool) { }

    /// <summary>Hit points on top of the character's own.</summary>
    public int GetAddHpMax() => 0;

    /// <summary>Takes the skills that the player's record brings.</summary>
    public void InitPlayerRavlenSkill() { }

    public void Reset() { }
    public void Release() { }
}
