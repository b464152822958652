namespace LastCamp.Game.FrameSync;

/// <summary>A bullet of the character has hit somebody; every peer tests the report before it counts.</summary>
public sealed class CmdEvt_Char_BulletHit() : CmdEvt<CmdEvt_Char_BulletHit>(SynCmdType.BulletHit, CharEvent.Char_ButtleHit)
{
    /// <summary>How far from the target's chest a hit may lie.</summary>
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

    /// <summary>With each hit the shooter's own state meets that of the server again.</summary>
    internal override bool Settle(BattleCmdMsg m)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(m.Value4) is null)
            return false;
        CharData shooter = character!.charData;
        if (Decides)
            (m.SerValue2, m.SerValue3, m.SerValue4) = (shooter.HPCur, shooter.StaminaCur, shooter.AngerCur);
        (shooter.HPCur, shooter.StaminaCur, shooter.AngerCur) = (m.SerValue2, m.SerValue3, m.SerValue4);
        return true;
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
        float off = SimMath.Length(target.getBodyTransform(HumanBone.Chest).Position - hitPoint);
        CharData victim = target.charData;
        if ((victim.Is_AI && !attacker.Is_AI) || (off <= Reach && !victim.beGod))
        {
            DamageHelper.Battle_DefaultMode_GunDamage_Sync(atkItemPvpId, attacker.PvpId, distance, (GameEnum.HitPos)hitPos, beaterPvpId, hitPoint);
            return true;
        }
        if (!victim.beGod && (GameSettings.IsServerPort || GameSettings.Instance.playMode == GameEnum.PlayMode.SingleMode))
            Log.Write(Level.Warning, $"BulletHit  err hitDic {victim.beGod} {off} {atkItemPvpId} {attacker.PvpId} {hitPos} {beaterPvpId}");
        return false;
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
