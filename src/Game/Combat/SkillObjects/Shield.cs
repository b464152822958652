namespace LastCamp.Game.Combat;

/// <summary>A shield that stands between its owner and the shots, until its points are used up.</summary>
[AutoRegistLua]
public sealed class Shield : SpecialActionObj
{
    public ShieldData? shieldData;

    public Shield()
    {
        charType = GameEnum.ObjType.Shield;
        nodeTrans.Layer = (int)ELayer.Shield;
    }

    public override void initData()
    {
        if (shieldData == null)
        {
            dataNode ??= nodeTrans;
            shieldData = dataNode.Add<ShieldData>();
        }
        objData = shieldData;
        shieldData.init(this);
        noChkCameraDic = serverUseViewBody = true;
        noViewBody = false;
        StandStill();
        StartAction();
    }

    /// <summary>Its body stops shots, so it is there wherever the camera is, also where nobody looks.</summary>
    public override bool checkInView()
    {
        if (viewNode is null)
            initView("");
        return true;
    }

    public override void onRelease()
    {
        shieldData = null;
        base.onRelease();
    }
}
