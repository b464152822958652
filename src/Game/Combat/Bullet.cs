namespace LastCamp.Game.Combat;

/// <summary>A shot on its way.</summary>
public class Bullet : ObjBase
{
    public int skillActionId;
    public int attackPvpID;
    public int specialHitSoundId;
    public int bodyHitEffectId, metalHitEffectId, sandHitEffectId, snowHitEffectId, stoneHitEffectId, woodHitEffectId, grassHitEffectId,
        treeLeafHitEffectId, iceHitEffectId, waterHitEffectId, glassHitEffectId;

    public virtual void setOwner(Player owner, float moveSpeed) { }
    public void setMaxDic(float maxDic) { }
    public virtual V3 moveToFirePoint() => default;
}
