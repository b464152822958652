namespace LastCamp.Game.Actions.Library;

/// <summary>A crate on its way from the sky, which everybody can see from afar.</summary>
public sealed class BatBoxAirDrop : DropAction
{
    const int FallingEffect = 36;
    const float SeenFrom = 800;

    EffectBase? dropEffect;

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        if (!movePart.jumping || movePart.jumpState == GameEnum.JumpState.JumpRise)
            onBeginJump(frame);
        else if (movePart.jumpState == GameEnum.JumpState.JumpOnGround)
            onJumpToGround();
    }

    public void onBeginJump(int frame)
    {
        Fall(1, AirBox.MaxUpSpeed);
        EndEffect();
        if (obj is not AirBox box)
            return;
        box.addToUpdateList();
        dropEffect = Show(FallingEffect);
        if (dropEffect is null)
            return;
        box.GetLinkJudgePart().addLinker(BattlePool.get<Linker_EfParent>(nameof(Linker_EfParent)).initData(box, dropEffect, true, HumanBone.Chest, null));
        dropEffect.nodeTrans.LocalScale = new V3(1, 1, 1);
        dropEffect.nodeTrans.LocalPosition = default;
        dropEffect.initView("");
        dropEffect.ShowEffect();
    }

    static EffectBase? Show(int effectId)
    {
        EffectBase? effect = ObjManager.Instance.CreatEffectById(effectId, null, GameEnum.EffectType.Effect, true);
        if (effect is not null)
            effect.SeeDic = SeenFrom;
        return effect;
    }

    void ShowLanding(int effectId)
    {
        if (Show(effectId) is not { } effect)
            return;
        effect.nodeTrans.Position = obj!.nodeTrans.Position;
        effect.initView("");
    }

    public override void onJumpToGround()
    {
        ShowLanding(37);
        ShowLanding(35);
        EndEffect();
        (obj as AirBox)?.CreatItem();
        obj?.Act(nameof(BatBuildingDefault));
    }

    void EndEffect()
    {
        dropEffect?.Dead();
        dropEffect = null;
    }

    public override void executeSwichAction()
    {
        (obj as AirBox)?.delToUpdateList();
        EndEffect();
    }

    public override void onRecycle()
    {
        EndEffect();
        base.onRecycle();
    }
}
