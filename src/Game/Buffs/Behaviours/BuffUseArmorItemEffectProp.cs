namespace LastCamp.Game.Buffs;

/// <summary>Shows that armour is mended, in the colour of what the holder wears.</summary>
sealed class BuffUseArmorItemEffectProp : BuffBehaviour
{
    public override void onExecute()
    {
        if (GameSettings.IsServerPort || Player is not { } player)
            return;
        int colour = player.GetBagPart().ArmorColour;
        BodyEffects.ShowOnScreen(player, Value1[colour + 4]);
        if (Value1[colour] == 0)
            return;
        EffectBase effect = ObjManager.Instance.CreatEffectById(Value1[colour], null, GameEnum.EffectType.Effect, true);
        BodyEffects.Place(player, effect, Value2[0]);
        BodyEffects.StartView(player, effect);
    }
}
