namespace LastCamp.Game.Objects;

/// <summary>What the body does when it is hit, alive or dead.</summary>
static class HitReaction
{
    const float ShakeStrength = 3;

    /// <summary>Turns the character to the hit and starts the fitting reaction. A dead body in the air always falls.</summary>
    internal static void Play(Character c, bool dead)
    {
        CharData data = c.charData;
        Dictionary<string, HitBox_Serializable> rows = DataManager.Instance!.HitBoxDic;
        if (!rows.TryGetValue(data.hurtActionLabel, out HitBox_Serializable? hit))
        {
            DebugLog.LogError("There is no such way to be hit:", data.hurtActionLabel);
            data.hurtActionLabel = GameSettings.Instance.DeadHitData;
            if (!rows.TryGetValue(data.hurtActionLabel, out hit))
                return;
        }

        c.StopShockCrampFrame();
        if (hit.crampFrame != 0)
            c.ShockCrampFrame(hit.crampFrame, ShakeStrength);
        MovePart move = c.GetMovePart();
        bool air = dead || move.jumping;
        bool lay = data.isLie || data.lowFLy;
        move.SetRotation(data.hurtDir, true);
        c.ChangeBodyRotateImm();
        if (!lay && data.isFly && (hit.powerYAir != 0 || hit.powerYAirAspeed != 0 || hit.airDown))
        {
            air = true;
            data.isFly = false;
        }
        data.hurtAddToStopFrame = air ? 2 : 0;
        data.isNumb = true;
        data.isStandUp = false;
        if (hit.enforceLanden)
        {
            data.isLie = data.lowFLy = false;
            air = dead;
        }
        c.ActAnyway(ActionManager.instance.getBearAction(hit, lay, air));
    }
}
