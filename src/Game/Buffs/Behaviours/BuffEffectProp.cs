/*
 * Creates one effect for each id in Value1 when the buff starts, and recycles the lasting ones
 * when the buff is cleared or released. For a player, the entry of Value2 at the same index places
 * the effect.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Shows effects on the holder.</summary>
sealed class BuffEffectProp : BuffBehaviour
{
    readonly List<PoolRef<EffectBase>> efList = [];

    public override void onExecute()
    {
        if (Holder is not { } who || GameSettings.IsServerPort)
            return;
        efList.Clear();
        for (int i = 0; i < Value1.Length; i++)
        {
            EffectBase effect = ObjManager.Instance.CreatEffectById(Value1[i], null, GameEnum.EffectType.Effect, true);
            // Effects with a dead time of their own are not kept, so EndEffects leaves them alone.
            if (!effect.hasAutoDeadTime())
                efList.Add(new PoolRef<EffectBase>(effect));
            if (Player is { } player)
                BodyEffects.Place(player, effect, Value2[i]);
            BodyEffects.StartView(who, effect);
        }
    }

    public override void onClearBuff(bool reSetLiftTimeClear) => EndEffects();

    public override void onRelease()
    {
        EndEffects();
        base.onRelease();
    }

    void EndEffects()
    {
        foreach (PoolRef<EffectBase> effect in efList)
            effect.Item?.recycleSelf();
        // Emptied so that a release after a clear finds nothing to recycle again.
        efList.Clear();
    }
}
