namespace LastCamp.Game.DevTools;

/// <summary>Shows where an action of a body hits.</summary>
public sealed class HitBoxSystem : BoxHolder
{
    public HitBox_Serializable? hitData;
    public bool isMulplyHit;
    public int atkRange = 10;
    public HitType hitType;

    public void LoadData()
    {
        if (hitData is not { } data)
            return;
        (isMulplyHit, atkRange, hitType) = (data.isMulplyHit, data.atkRange, data.hitType);
        Take(data.actionName, (data.totalFrame, data.startFrame, data.endFrame), data.position, data.rotate, data.sizeValue, new Color(1, 0.2f, 0.1f, 1));
    }
}
