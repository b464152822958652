namespace LastCamp.Game.FrameSync;

/// <summary>A bullet of the character has hit somebody. Whoever decides the battle tests the report before it counts.</summary>
public sealed class CmdEvt_Char_BulletHit() : CmdEvt<CmdEvt_Char_BulletHit>(SynCmdType.BulletHit, CharEvent.Char_ButtleHit)
{
    /// <summary>How far a hit may lie from the target's chest, wherever that was of late. On the worst lines it was 2.4 m at most.</summary>
    const float Reach = 5;

    public int atkItemPvpId;
    public int distance;
    public int hitPos;
    public int beaterPvpId;
    public V3 hitPoint;

    internal CmdEvt_Char_BulletHit Set(int atkItemPvpId, int distance, int hitPos, int beaterPvpId, V3 hitPoint)
    {
        this.atkItemPvpId = atkItemPvpId;
        this.distance = distance;
        this.hitPos = hitPos;
        this.beaterPvpId = beaterPvpId;
        this.hitPoint = hitPoint;
        return this;
    }

    /// <summary>
    /// A hit that cannot be loses its victim: on his own device he is elsewhere, and must not judge for himself. With each other hit the shooter's state
    /// meets that of the server again.
    /// </summary>
    internal override bool Settle(BattleCmdMsg m)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(m.Value4) is not { } victim)
            return false;
        var gun = ObjManager.Instance.GetWeaponByPvpId(m.Value1) as Gun;
        if (Decides && !(CanHit(victim, new V3(m.Value5, m.Value6, m.SerValue1) / 1000) && (gun?.CanHit(Silence) != false || Refuse("hit", "more than were fired"))))
            return Lose(m);
        // Before the look for walls, which nobody may ask for more often than he shoots.
        gun?.CountHit();
        if (Decides && gun is not null && !HadWay(victim))
            return Lose(m);
        CharData shooter = character!.charData;
        if (Decides)
            (m.SerValue2, m.SerValue3, m.SerValue4) = (shooter.HPCur, shooter.StaminaCur, shooter.AngerCur);
        (shooter.HPCur, shooter.StaminaCur, shooter.AngerCur) = (m.SerValue2, m.SerValue3, m.SerValue4);
        return true;
    }

    static bool Lose(BattleCmdMsg m)
    {
        m.Value4 = 0;
        return false;
    }

    public override bool Do_CmdEvent()
    {
        CharData attacker = character!.charData;
        if (ObjManager.Instance.GetCharacterByPvpId(beaterPvpId) is not { } target)
        {
            Log.Write(Level.Error, $"BulletHit  beaterPvpId err {beaterPvpId} {atkItemPvpId} {attacker.PvpId}");
            return true;
        }

        if (attacker.PvpId > 0 && ObjManager.Instance.checkDead(character))
            return false;
        if (Decides && !CanHit(target, hitPoint))
            return false;
        DamageHelper.Battle_DefaultMode_GunDamage_Sync(atkItemPvpId, attacker.PvpId, distance, (GameEnum.HitPos)hitPos, beaterPvpId, hitPoint);
        return true;
    }

    bool CanHit(Player target, V3 point)
    {
        CharData victim = target.charData;
        V3 since = SyncServerGameFrame.Instance!.Whereabouts.GoneSince(target, point);
        float off = SimMath.Distance(target.getBodyTransform(HumanBone.Chest).Position - since, point);
        if ((victim.Is_AI && !character!.charData.Is_AI) || (Within("hit beside", off, Reach) && !victim.beGod))
            return true;
        return !victim.beGod && Refuse("hit", $"{off} m beside number {victim.PvpId}");
    }

    /// <summary>Whether no wall has stopped the bullet. Those of bots have flown here.</summary>
    bool HadWay(Player victim)
    {
        if (character!.charData.Is_AI || SyncServerGameFrame.Instance!.Whereabouts.CanHaveShot(character, victim))
            return true;
        return Refuse("hit", $"through walls, from {character.nodeTrans.Position} on number {victim.charData.PvpId} at {victim.nodeTrans.Position}");
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref atkItemPvpId);
        v.Next(ref distance);
        v.Next(ref hitPos);
        v.Next(ref beaterPvpId);
        v.Next(ref hitPoint);
    }
}

public sealed partial class CmdPart
{
    public void On_Char_BulletHit(int atkItemPvpId, int distance, int hitPos, int beaterPvpId, V3 hitPoint)
    {
        Raise(Open<CmdEvt_Char_BulletHit>()?.Set(atkItemPvpId, distance, hitPos, beaterPvpId, hitPoint));
        if (_char is not null && GameSettings.Instance.playMode != GameEnum.PlayMode.SingleMode && _char.isCamTarget() && InputSetting.Instance.NeedShowDamgeText)
            DamageHelper.GunDamage_PreShow(atkItemPvpId, _char.charData.PvpId, distance, (GameEnum.HitPos)hitPos, beaterPvpId, hitPoint);
    }

    public void Do_Char_BulletHit(int atkItemPvpId, int distance, int hitPos, int beaterPvpId, V3 hitPoint) =>
        Apply(Open<CmdEvt_Char_BulletHit>()?.Set(atkItemPvpId, distance, hitPos, beaterPvpId, hitPoint));
}
