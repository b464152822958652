namespace LastCamp.Game.FrameSync;

/// <summary>A bullet of the character has hit somebody. Whoever decides the battle tests the report before it counts.</summary>
public sealed class CmdEvt_Char_BulletHit() : CmdEvt<CmdEvt_Char_BulletHit>(SynCmdType.BulletHit, CharEvent.Char_ButtleHit)
{
    /// <summary>Of its distance, by which somebody may look below a head that he hits, besides his gun's spread. Nobody on bad lines needed any of it.</summary>
    const float MostBelowHead = 0.03f;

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
    /// A hit that cannot be loses its victim: on his own device he is elsewhere, and must not judge for himself.
    /// </summary>
    internal override bool Settle(BattleCmdMsg m)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(m.Value4) is not { } victim)
            return false;
        Gun? gun = ObjManager.Instance.GetWeaponByPvpId(m.Value1) is Gun found && found.ownerPlayer == character ? found : null;
        if (Decides && !HasHit(m.Value1, victim, new V3(m.Value5, m.Value6, m.SerValue1) / 1000, gun?.EarlyBullets(Silence) ?? 0, m.Value2))
        {
            m.Value4 = 0;
            return false;
        }
        if (Decides && m.Value3 == (int)GameEnum.HitPos.Head && !CanHaveMetHead(victim, gun))
            m.Value3 = (int)GameEnum.HitPos.Chest;
        return true;
    }

    /// <summary>Whoever looks at somebody's legs doesn't hit his head. What lies nearer to it, spread and recoil can reach.</summary>
    bool CanHaveMetHead(Player victim, Gun? gun)
    {
        if (character!.charData.Is_AI)
            return true;
        float spread = gun is null ? 0 : SimMath.Tan(gun.GetCurrentSpread());
        if (Within("look below a head", SyncServerGameFrame.Instance!.Whereabouts.BelowHead(character, victim) - spread, MostBelowHead))
            return true;
        Correct("head", $"he looked at the legs of number {victim.charData.PvpId}");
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

        if ((attacker.PvpId > 0 && ObjManager.Instance.checkDead(character)) || (Decides && !WasThere(target, hitPoint)))
            return false;
        DamageHelper.Battle_DefaultMode_GunDamage_Sync(atkItemPvpId, attacker.PvpId, distance, (GameEnum.HitPos)hitPos, beaterPvpId, hitPoint);
        return true;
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
