namespace LastCamp.Game.Combat;

public partial class Item
{
    /// <summary>Half as high as a gun is thick.</summary>
    const float LyingAt = 0.04f;

    /// <summary>Degrees from one weapon to the next.</summary>
    const float Turn = 137.5f;

    bool OnTheGround => itemData != null && itemData.isOnGround;

    /// <summary>On the ground, an item glows in the colour of its quality.</summary>
    public void initOutline()
    {
        if (!InBattleRoyale)
            return;
        Outlines.OutlineMode? mode = itemData.itemQuality switch
        {
            GameEnum.ItemQuality.white0 => Outlines.OutlineMode.ItemWhite,
            GameEnum.ItemQuality.green1 => Outlines.OutlineMode.ItemGreen,
            GameEnum.ItemQuality.bule2 => Outlines.OutlineMode.ItemBlue,
            GameEnum.ItemQuality.purple3 => Outlines.OutlineMode.ItemPurple,
            GameEnum.ItemQuality.orange4 => Outlines.OutlineMode.ItemOrange,
            _ => null,
        };
        if (mode is { } colour)
            SetOutline(colour);
    }

    public void CreatOnGroundEffect()
    {
        if (GameSettings.IsServerPort || onGroundEffectId == 0 || onGroundEffect is not null)
            return;
        onGroundEffect = ObjManager.Instance.CreatEffectById(onGroundEffectId, null, GameEnum.EffectType.Effect, true);
        onGroundEffect.SetParent(nodeTrans, true);
    }

    public void ClearOnGroundEffect()
    {
        onGroundEffect?.recycleSelfImm();
        onGroundEffect = null;
    }

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        LayModel();
        CastShadows(!OnTheGround);
        if (OnTheGround)
        {
            initOutline();
            CreatOnGroundEffect();
        }
        else
        {
            ownerPlayer?.UpdateObjEffectRenderers();
        }
    }

    public override void removeViewObj()
    {
        base.removeViewObj();
        ClearOnGroundEffect();
    }

    /// <summary>Weapons lie on their side on the ground, each in a direction of its own, and point ahead in a hand.</summary>
    void LayModel()
    {
        if (GameSettings.IsServerPort || this is not Weapon || ViewGameObj is not { } model)
            return;
        bool lies = OnTheGround;
        model.SetLocal(lies ? new V3(0, LyingAt, 0) : default, lies ? SimMath.Euler(0, getItemPvpId() * Turn, 90) : Q.Identity);
    }

    void CastShadows(bool on)
    {
        if (viewNode is { } view)
            view.CastingShadow = on;
    }
}
