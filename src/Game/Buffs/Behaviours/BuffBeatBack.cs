namespace LastCamp.Game.Buffs;

/// <summary>The worse the holder is hurt, the more damage its guns do.</summary>
sealed class BuffBeatBack : BuffBehaviour
{
    public override void onExecute() => onUpdate();

    public override void onUpdate()
    {
        int steps = MissingSteps(Data, Value1[0]);
        Data.BeatBackDamageRateBuff = Math.Clamp(steps * Value2[0], 0, Value2[1]);
        Show(steps >= 1);
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (Holder is { charData: { } data })
            data.BeatBackDamageRateBuff = 0;
    }

    /// <summary>How many whole steps of health, each in 1/10000 of the maximum, a character has lost.</summary>
    internal static int MissingSteps(CharData data, int step) => (int)MathF.Floor((data.HpMax - data.HPCur) / (float)data.HpMax / (step / 10000f));
}
