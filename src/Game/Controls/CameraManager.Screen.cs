namespace LastCamp.Game.Controls;

/// <summary>What covers the view of whoever is watched, below the HUD: the picture of his scope, and tints such as blood.</summary>
public sealed partial class CameraManager
{
    const int Scope = 9022, Hurt = 9023, ShieldHurt = 9024, HurtShake = 4;

    PoolRef<EffectBase> scope, tint;

    internal void Cover(EffectBase effect)
    {
        if (layerUIContent is null)
            return;
        effect.SetParent(layerUIContent, true);
        effect.ScaleFullUIScreen();
        effect.node.Index = 0;
    }

    internal void ShowScope(bool on)
    {
        if (on && scope.Item is null)
            scope = Shown(Scope);
        else if (!on)
            End(ref scope);
    }

    internal void ShowHurt(Player who)
    {
        if (layerUIContent is null)
            return;
        // Many hits make one tint, not a wall of them.
        End(ref tint);
        tint = Shown(who.charData.ShieldCur > 0 ? ShieldHurt : Hurt);
        ShockEffectSystem.shockById(HurtShake, who.nodeTrans.Position, who);
    }

    /// <summary>Another fighter sees something else.</summary>
    void Uncover()
    {
        End(ref scope);
        End(ref tint);
    }

    PoolRef<EffectBase> Shown(int effectId)
    {
        if (layerUIContent is null)
            return default;
        EffectBase effect = ObjManager.Instance.CreatEffectById(effectId, null, GameEnum.EffectType.Effect, true);
        Cover(effect);
        return new PoolRef<EffectBase>(effect);
    }

    static void End(ref PoolRef<EffectBase> effect)
    {
        effect.Item?.Dead();
        effect = default;
    }
}
