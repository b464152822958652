namespace LastCamp.Game.Buffs;

/// <summary>Hangs effects on characters.</summary>
static class BodyEffects
{
    /// <summary>Shows an effect on a bone, or on the character's own node, at once for who watches and else when it is near.</summary>
    public static EffectBase? Hang(Character who, int effectId, HumanBone? bone)
    {
        if (GameSettings.IsServerPort)
            return null;
        EffectBase effect = ObjManager.Instance.CreatEffectById(effectId, null, GameEnum.EffectType.Effect, true);
        Link(who, who, effect, bone);
        StartView(who, effect);
        return effect;
    }

    /// <summary>Leaves an effect where a character stands.</summary>
    public static void Leave(Character who, int effectId)
    {
        if (!GameSettings.IsServerPort)
            ObjManager.Instance.CreatEffectById(effectId, null, GameEnum.EffectType.Effect, true).trans.Position = who.trans.Position;
    }

    /// <summary>Shows an effect on the screen of who plays or watches the character.</summary>
    public static EffectBase? ShowOnScreen(Character who, int effectId)
    {
        if (effectId == 0 || GameSettings.IsServerPort || !who.isCamTarget())
            return null;
        EffectBase effect = ObjManager.Instance.CreatEffectById(effectId, null, GameEnum.EffectType.Effect, true);
        CameraManager.Instance!.Cover(effect);
        EventCenter.sendForLua(SystemEvent.UI_BAT_SHOW_BUFF_EFFECT, effect);
        return effect;
    }

    /// <summary>Puts an effect where a number of the tables says: at the player, on its node or on a bone.</summary>
    public static void Place(Player player, EffectBase effect, int place)
    {
        switch (place)
        {
            case CommandPlaces.Here:
                CommandPlaces.PutAt(effect.trans, player);
                break;
            case CommandPlaces.OwnNode:
                Link(player, player, effect, null);
                break;
            case CommandPlaces.FocusTargetsPart:
                Link(player.FocusTarget ?? player, player, effect, null);
                break;
            default:
                if (CommandPlaces.BoneOf(place) is { } bone)
                    Link(player, player, effect, bone);
                break;
        }
    }

    /// <summary>Binds an effect to a character; <paramref name="driver"/> keeps the bond.</summary>
    public static void Link(Character driver, Character who, EffectBase effect, HumanBone? bone)
    {
        Linker_EfParent linker = BattlePool.get<Linker_EfParent>(nameof(Linker_EfParent));
        driver.GetLinkJudgePart().addLinker(linker.initData(who, effect, bone is null, bone ?? HumanBone.Chest));
        effect.trans.LocalPosition = default;
    }

    public static void StartView(Character who, EffectBase effect)
    {
        if (who.isCamTarget())
            effect.initView("");
        else
            effect.checkInView();
    }
}
