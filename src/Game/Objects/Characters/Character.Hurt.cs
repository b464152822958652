namespace LastCamp.Game.Objects;

public partial class Character
{
    const int HalfDamageWhileDown = 5; // kind of passive skill

    public float lastHitDir;
    public int KillMeAttackerPvpId; // who killed this character last, and with what
    public int KillMeAttackerWeaponId;

    readonly OrderedDictionary<int, int> killHurtDic = new(16);
    HurtInfo _lastHurtInfo;

    /// <summary>The last hit that somebody dealt, known to every peer.</summary>
    SynHurtInfo lastWound;

    /// <summary>
    /// What the hits of this frame leave of the character. They add up here: everybody's points change when the order is carried out,
    /// also those that the battle server sees.
    /// </summary>
    Points? decided;

    /// <summary>
    /// Resolves one hit against shield and hit points, on the side that decides the battle. Bleeding and hits that nobody dealt come
    /// with <paramref name="nochkAtker"/>.
    /// </summary>
    public virtual void DoHurt(HurtInfo hurtInfo, bool nochkAtker, float DeadBoxHeight)
    {
        if (charData.beGod || (hurtInfo.atkerPvpId == 0 && !nochkAtker))
            return;
        Player? attacker = null;
        if (!nochkAtker && !CanHurt(hurtInfo.atkerPvpId, out attacker))
            return;
        int state = GetCurStateID();
        if (charData.serverDead == GameEnum.CharDeadState.Dead && state == GameEnum.CharState.Char_Dead)
            return;
        if (state == GameEnum.CharState.Char_NearDeath && !hurtInfo.isNearDeadSubHp && hurtInfo.type != GameEnum.DamageType.PoisonCircle
            && GetSkillPart().hasPassiveSkill(HalfDamageWhileDown))
            hurtInfo.damage = (hurtInfo.damage + 1) / 2;
        _lastHurtInfo = hurtInfo;

        if (SyncServerGameFrame.Instance is not { } orders)
            return;
        Points left = decided ?? new Points(charData.HPCur, charData.ShieldCur, charData.serverDead);
        SynHurtInfo result = Resolve(hurtInfo, nochkAtker, attacker, ref left);
        decided = left;
        if (GameSettings.isMultiplayer && !GameSettings.Instance.UseNetSyncState)
            GetCmdPart().On_Sync_Pos(false);
        orders.addDeadDamageCmd(result, charData.PvpId, hurtInfo.isMultiScope, DeadBoxHeight);
    }

    /// <summary>What a hit will do, as far as this program knows.</summary>
    internal SynHurtInfo Foresee(in HurtInfo hit, Player attacker)
    {
        var left = new Points(charData.HPCur, charData.ShieldCur, charData.serverDead);
        return Resolve(hit, false, attacker, ref left);
    }

    /// <summary>Applies a resolved hit, alike on every peer.</summary>
    public virtual void DoSynHurt(SynHurtInfo synInfo)
    {
        // It was the last of those that have been decided.
        if (decided == new Points(synInfo.hpCur, synInfo.shieldCur, synInfo.isDead))
            decided = null;
        if (charData.beGod && !(charData.isMyPlayer && SyncServerGameFrame.Instance is null))
            return;
        Player? attacker = ObjManager.Instance.GetCharacterByPvpId(synInfo.atkerPvpId);
        SoundOfHit(synInfo, attacker);
        charData.isBreathingRecover = false;
        charData.lastAISeekPlayerFrame = charData.inHurtStateFrame = ObjManager.CurrRenderFrameId;
        inBattleState(synInfo, true);
        // Bleeding shows no damage, but whoever brought the character down is credited with it.
        int counted = synInfo.damage > 0 ? synInfo.damage - synInfo.ignoreArmorDamage - synInfo.executed : charData.HPCur - synInfo.hpCur;
        charData.TakeOver(synInfo.hpCur, synInfo.shieldCur);
        charData.serverDead = synInfo.isDead;

        // What was more than the victim had left does not count, and bleeding deals nothing.
        int dealt = Math.Max(0, synInfo.hpCur < 0 ? synInfo.damage + synInfo.hpCur : synInfo.damage);
        if (synInfo.atkerPvpId > 0)
        {
            lastWound = synInfo;
            charData.HurtDic[synInfo.atkerPvpId] = charData.HurtDic.GetValueOrDefault(synInfo.atkerPvpId) + dealt;
            if (counted > 0)
                BattleData.Instance.AddDamageCount(synInfo.atkerPvpId, counted);
            if (attacker is not null)
                Credit(attacker, synInfo, dealt);
            charData.mostHurtCalulate();
        }
        GetEvent().send(SystemEvent.CHARACTER_ON_HURT, synInfo.atkerPvpId);
        HitBlink();
        chkDeadHanld(synInfo.atkerPvpId, dealt, synInfo.isDead, synInfo.weaponId, synInfo.type, synInfo.hitpos, synInfo.miracleKill);
        if (synInfo.hitpos == GameEnum.HitPos.Head)
            BattleData.Instance.GetPlayerByPvpId(synInfo.atkerPvpId)?.AddHeadShotCount(1);
    }

    public virtual void ExecuteExtraProp(bool isMultiScope) => GetRavlenPart().SetMultiScopeFall(isMultiScope);

    public void OnHitEnemy(int beaterPvpId, SynHurtInfo info) => inBattleState(info, false);

    /// <summary>Damage dealt charges the ultimate skill.</summary>
    public virtual void addDamageAnger(int damage)
    {
        if (charData.UltimateSkillCloseFrame == 0 && charData.AngerCur < charData.AngerMax)
            charData.AngerCur = Math.Min(charData.AngerCur + damage * charData.DamageAngerRecover, charData.AngerMax);
    }

    public virtual void ShowDamageText(bool isPenetrate, bool isKick, SynHurtInfo synInfo) { }

    public V3 getHitPoint(bool isHurtPoint, float offset) =>
        nodeTrans.Position + new V3(0, charData.curBodyHeight * (isHurtPoint ? 0.5f : 1), 0);

    /// <summary>The node that carries the character's sounds.</summary>
    public virtual Node GetAudioGameObj() => nodeTrans;

    public virtual void OnHitStopFrame(int hitStopFrame, int hitSlowFrame, float cameraShockPower, float cameraShockTime, float cameraShockDecay) =>
        GetSkillPart().OnHitStopFrame(hitStopFrame, hitSlowFrame, cameraShockPower, cameraShockTime, cameraShockDecay, true);

    /// <summary>The weight of a blow, felt by whoever deals it.</summary>
    public virtual void OnAttack(string actionLabel)
    {
        if (HitOf(actionLabel) is { } hit)
            OnHitStopFrame(hit.hitStopFrame, hit.hitSlowFrame, hit.CameraShockPower, hit.CameraShockTime, hit.CameraShockDecay);
    }

    /// <summary>A melee or skill hit arrived: the character is thrown out of what it does, or only feels it.</summary>
    public virtual void OnBeaten(int directionX, bool canBreak, string actionLabel, Player atker)
    {
        lastHitDir = directionX;
        int state = GetCurStateID();
        if (charData.isEnsnared
            || state is GameEnum.CharState.Char_Freeze or GameEnum.CharState.Char_HurtLinkBone or GameEnum.CharState.Char_NearDeath)
            return;
        bool swoons = charData.isSwoon;
        HitBlink();
        if (HitOf(actionLabel) is not { } hit)
            return;
        if (!swoons && !canBreak)
        {
            if (!hit.beHurtNotStop && charData.currentBaseActionType != GameEnum.ActionType.Normal)
                OnHitStopFrame((int)(hit.bearStopFrame / 1.5f), (int)(hit.bearSlowFrame / 1.5f), hit.CameraShockPower, hit.CameraShockTime, hit.CameraShockDecay);
            return;
        }
        if (hit.enforceFlyying)
            charData.lowFLy = false;
        charData.hurtActionLabel = actionLabel;
        charData.hurtAtkPvpId = atker.charData.PvpId;
        charData.hurtDir = directionX;
        if (state == GameEnum.CharState.Char_Dead)
        {
            if (!GetMovePart().IsJumping())
                return;
        }
        else if (state != GameEnum.CharState.Char_Hurt)
        {
            ChangeState(GameEnum.CharState.Char_Hurt, null, true);
            return;
        }
        GetCmdPart().Do_On_Hurt();
    }

    static bool CanHurt(int pvpId, out Player? attacker)
    {
        attacker = ObjManager.Instance.GetCharacterByPvpId(pvpId);
        return attacker is not null && !attacker.IsDeadState() && attacker.charData.serverDead == GameEnum.CharDeadState.Live;
    }

    SynHurtInfo Resolve(in HurtInfo hit, bool nochkAtker, Player? attacker, ref Points left)
    {
        var result = new SynHurtInfo
        {
            atkerPvpId = hit.atkerPvpId,
            weaponId = hit.weaponId,
            type = hit.type,
            hitpos = hit.hitpos,
            hitPoint = hit.hitPoint,
            damage = hit.damage,
        };
        if (hit.type == GameEnum.DamageType.PoisonCircle || nochkAtker || left.Shield < 1)
            left.Life -= hit.damage;
        else
            HitShield(hit.damage, attacker, ref left, ref result);

        if (attacker?.charData.Finishes(charData, left.Life) == true)
        {
            result.executed = left.Life;
            result.damage += left.Life;
            left.Life = 0;
            result.miracleKill = true;
        }
        if (left.Life < 1)
        {
            bool helped = GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale
                && left.Dead == GameEnum.CharDeadState.Live && ObjManager.Instance.HasAliveTeammate(charData);
            left.Dead = helped ? GameEnum.CharDeadState.NearDead : GameEnum.CharDeadState.Dead;
        }
        if (hit.isNearDeadSubHp)
            result.damage = 0;
        result.hpCur = left.Life;
        result.shieldCur = left.Shield;
        result.isDead = left.Dead;
        return result;
    }

    static void HitShield(int damage, Player? attacker, ref Points left, ref SynHurtInfo result)
    {
        int absorbed = Math.Min(left.Shield, damage);
        result.isBreakShield = left.Shield < damage;
        left.Shield -= absorbed;
        left.Life -= damage - absorbed;
        result.hitShield = absorbed >= 1;
        if (!result.hitShield || attacker is not { charData.IgnoreArmorPer: >= 1 })
            return;
        int through = (int)((absorbed * (long)attacker.charData.IgnoreArmorPer + 9999) / 10000);
        left.Life -= through;
        result.ignoreArmorDamage = through;
        result.damage += through;
    }

    /// <summary>What a character has left.</summary>
    record struct Points(int Life, int Shield, GameEnum.CharDeadState Dead);

    void Credit(Player attacker, in SynHurtInfo synInfo, int dealt)
    {
        attacker.charData.lastAISeekPlayerFrame = ObjManager.CurrRenderFrameId;
        attacker.addDamageAnger(dealt);
        if (dealt > 0 && attacker.isCamTarget() && InputSetting.Instance.NeedShowDamgeText
            && ((int)synInfo.type <= 100000 || !attacker.charData.isMyPlayer || GameSettings.IsSingleMode))
            ShowDamageText(attacker.charData.CanPenetrate, false, synInfo);
        attacker.GetEvent().send(SystemEvent.CHARACTER_ON_ATTACK, charData.PvpId, synInfo);
        if (!GameSettings.IsServerPort && GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale
            && CameraManager.Instance?.targetCamp == attacker.charData.camp
            && (synInfo.type != GameEnum.DamageType.Grenade || attacker.charData.PassiveSkillId is >= 107021100 and <= 107021199))
            EventCenter.sendForLua(SystemEvent.ON_ATTACK_SIGN, charData.PvpId);
    }

    void SoundOfHit(in SynHurtInfo info, Player? attacker)
    {
        if (GameSettings.IsServerPort)
            return;
        bool mine = isCamTarget(), dealt = attacker is not null && attacker.isCamTarget();
        if (info.type == GameEnum.DamageType.PoisonCircle && mine && info.hpCur > 0)
            SoundManager.PlaySound(19, GetAudioGameObj(), true);
        if (info.hitShield)
        {
            if (dealt || mine)
                SoundManager.PlaySound(info.isBreakShield ? GameSoundId.ShieldBroken : GameSoundId.ShieldHit, GetAudioGameObj(), mine);
        }
        else if (info.type != GameEnum.DamageType.PoisonCircle && info.isDead != GameEnum.CharDeadState.Dead && (mine || dealt))
        {
            SoundManager.PlayVoice(charData.charId, CharacterVoice.Hit, GetAudioGameObj());
        }
    }

    void ForgetHits()
    {
        _lastHurtInfo = default;
        lastWound = default;
        killHurtDic.Clear();
        decided = null;
        lastHitDir = 0;
        KillMeAttackerPvpId = KillMeAttackerWeaponId = 0;
        hitColorT = 0;
        shockId = -1;
    }

    static HitBox_Serializable? HitOf(string actionLabel) => DataManager.Instance?.HitBoxDic.GetValueOrDefault(actionLabel);
}
