namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    /// <summary>Makes an effect of the effect table; an unknown id shows the first one.</summary>
    public EffectBase CreatEffectById(int effectId, Node? obj, GameEnum.EffectType type, bool setActive)
    {
        ExcelData.EffectItem row = EffectRow(effectId);
        return CreatEffect(row.EffectUrlName, row.Id, obj, row.EffectDelayRecycleTime, row.EffectLiftTime, type, setActive, row.EffectOnOffAnim, row.IsUIEffect);
    }

    /// <summary>Makes an effect of a model path. With <paramref name="obj"/>, that node of the scene is what it shows.</summary>
    public EffectBase CreatEffect(string path, int effectId, Node? obj, float delayRecycleTime, float autoDeatoryTime, GameEnum.EffectType type,
        bool setActive, bool endAnim, bool isUIEffect)
    {
        EffectBase effect = type switch
        {
            GameEnum.EffectType.PsEffect => EffectPool.get<PsEffect>(path),
            GameEnum.EffectType.LineEffect => EffectPool.get<LineEffect>(path),
            _ => EffectPool.get<EffectBase>(path),
        };
        effect.EffectId = effectId;
        effect.checkGameObj();
        effect.delayRecycleTime = delayRecycleTime;
        effect.UIEffect = isUIEffect;
        effect.endAinm = endAnim;
        if (autoDeatoryTime > 0)
            effect.autoDestroy(autoDeatoryTime);
        // Of what is caught up with, only what lasts will be seen.
        if (autoDeatoryTime > 0 && obj is null && SyncClientGameFrame.CatchesUp)
            return effect;
        if (obj is not null)
            effect.initView(obj);
        else if (isUIEffect)
            effect.initView("");
        else if (setActive && !effect.checkInView())
            justShown.Add(effect);
        if (setActive)
            effect.ShowEffect();
        return effect;
    }

    static ExcelData.EffectItem EffectRow(int effectId)
    {
        if (ExcelData.Effect.Find(effectId) is { } row)
            return row;
        DebugLog.LogError("No row in the table Effect for", effectId);
        return ExcelData.Effect.Find(1) ?? new ExcelData.EffectItem();
    }
}
