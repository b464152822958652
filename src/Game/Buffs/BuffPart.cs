namespace LastCamp.Game.Buffs;

/// <summary>The buffs of a character.</summary>
public class BuffPart
{
    public Character char_ = null!;

    public Buff? addBuff(int buffId, int casterPvpId, int casterItemId) => null;
    public void SynUpdate() { }
    public void Reset() { }
    public void Release() { }
    public void ClearAllSamePropBuff(int type, Buff? spared) { }
}
