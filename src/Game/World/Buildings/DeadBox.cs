namespace LastCamp.Game.World;

/// <summary>What a dead player leaves behind, for three minutes. Its glow shows the best thing in it.</summary>
[AutoRegistLua]
public sealed class DeadBox : ChestBox
{
    const float Lifetime = 180, SeenFrom = 40, DeepestWater = 50;
    const int GlowOfWhite = 2861;

    EffectBase? effectBase;

    public DeadBox() => charType = GameEnum.ObjType.DeadBox;

    public override void initData()
    {
        base.initData();
        SeeDic = SeenFrom;
        serverUseViewBody = false;
        noChkCameraDic = false;
    }

    public override void initDeadPlayerToBox(Player player)
    {
        base.initDeadPlayerToBox(player);
        if (GameSettings.isCtrlPort)
        {
            addToUpdateList();
            GetLinkJudgePart().addOverJudge(BattlePool.get<JudgeBuildingTimeToDead>(nameof(JudgeBuildingTimeToDead)).initData(this, Lifetime));
        }
        WaterCheck();
    }

    /// <summary>A box that fell under water comes up.</summary>
    public void WaterCheck()
    {
        V3 at = nodeTrans.Position;
        if (Physics.Ray(at, new V3(0, 1, 0), out Hit surface, DeepestWater, LayerHelper.WaterLayerMask))
            nodeTrans.Position = at with { Y = surface.Collider.Node.Position.Y };
    }

    protected override void changeColor(GameEnum.ItemQuality quality)
    {
        int glow = quality is >= GameEnum.ItemQuality.white0 and <= GameEnum.ItemQuality.orange4 ? GlowOfWhite + (int)quality : 0;
        if (glow != 0 && effectBase?.EffectId == glow)
            return;
        DropGlow();
        if (glow == 0)
            return;
        effectBase = ObjManager.Instance.CreatEffectById(glow, null, GameEnum.EffectType.Effect, true);
        effectBase.SetParent(nodeTrans, true);
        effectBase.checkInView();
    }

    public override void removeViewObj()
    {
        DropGlow();
        base.removeViewObj();
    }

    public override void onRecycle()
    {
        Forget();
        base.onRecycle();
    }

    public override void onRelease()
    {
        Forget();
        base.onRelease();
    }

    void Forget()
    {
        KillPvpid = 0;
        IsSaucerActive = false;
        DropGlow();
    }

    void DropGlow()
    {
        effectBase?.recycleSelfImm();
        effectBase = null;
    }
}
