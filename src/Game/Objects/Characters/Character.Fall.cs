/*
 * Carries out a knock-down or a death that synDead has already decided, and tells the rest of the
 * game who gets the credit. KnockDown files the rival in the atkDown fields of the victim's
 * PlayerBattleInfo; Bleed charges later losses to him, and RecordKill uses the fields to share out
 * the kill and then zeroes them. Bleeding does not kill directly but goes through DoHurt like a
 * hit. FallByLeaving records a kill without any change of state.
 */
namespace LastCamp.Game.Objects;

// How somebody is knocked down, and how he ends.
public partial class Character
{
    /// <summary>Brings a character down or to its end when the hit says so; true when it died now.</summary>
    public bool chkDeadHanld(int atkerPvpId, int damage, GameEnum.CharDeadState synDead, int weaponId, GameEnum.DamageType type,
        GameEnum.HitPos hitpos, bool miracleKill)
    {
        int state = GetCurStateID();
        if (synDead == GameEnum.CharDeadState.NearDead && GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale
            && state is not (GameEnum.CharState.Char_NearDeath or GameEnum.CharState.Char_Dead))
        {
            KnockDown(atkerPvpId, weaponId);
            return false;
        }
        // NearDead outside Battle Royale, or for somebody already down, also ends here without
        // effect. A second Dead is turned away too, so that one death is not recorded twice.
        if (synDead != GameEnum.CharDeadState.Dead || state == GameEnum.CharState.Char_Dead)
            return false;
        SoundOfDeath(atkerPvpId);
        // The hit points go to 0 whatever the damage was, since synDead alone decides.
        charData.SetHp(0);
        charData.aIState = GameEnum.AIState.WaitForReborn;
        ChangeState(GameEnum.CharState.Char_Dead, null, true);
        if (GameSettings.IsServerPort)
            DebugLog.Log("A fighter is out:", charData.PvpId, GetCurStateID());
        GetEvent().send(CharEvent.Char_BE_DEAD);
        RecordKill(atkerPvpId, damage, weaponId, type, hitpos, miracleKill);
        return true;
    }

    /// <summary>Whoever slips away from a rival who has just hit him, or has brought him down, has fallen to him.</summary>
    public void FallByLeaving()
    {
        // What he got before he had time to breathe is forgotten.
        if (charData.HurtDic.ContainsKey(lastWound.atkerPvpId) && BattleData.Instance.GetPlayerByPvpId(lastWound.atkerPvpId) is { } rival && rival.Camp != charData.camp)
            RecordKill(rival.PvpId, 0, lastWound.weaponId, lastWound.type, lastWound.hitpos, false);
    }

    /// <summary>Tells the own player what a kill, or a share in it, was worth.</summary>
    public void ShowKillScore(int atkerPvpId, GameEnum.DamageType type, GameEnum.HitPos hitPos, OrderedDictionary<int, int> hurtDict, bool miracleKill)
    {
        // A kill within the camp, or by somebody who is no longer found, scores nothing, and
        // neither do those who helped.
        if (ObjManager.Instance.GetCharacterByPvpId(atkerPvpId) is not { } attacker || attacker.charData.camp == charData.camp)
            return;
        if (attacker.isCamTarget())
        {
            bool skill = type == GameEnum.DamageType.Skill;
            // Skill is asked first and gives 0; of the rest, types below 20000 give 4 and all from
            // 20000 up give 1. The shares further down use 2 and 3.
            int kind = skill ? 0 : (int)type < 20000 ? 4 : 1;
            EventCenter.sendForLua(SystemEvent.ON_KILL_ENEMY, skill ? GameConfig.SkillKillScore : GameConfig.NormalKillScore, kind, (int)hitPos, miracleKill);
            SoundManager.PlayBattleCommonSound(hitPos == GameEnum.HitPos.Head ? CommonSoundType.CommonSoundType_KillHead : CommonSoundType.CommonSoundType_Kill, GetAudioGameObj());
            SoundManager.PlayBattleCommonSound(CommonSoundType.CommonSoundType_Dead, GetAudioGameObj());
            return;
        }
        // Looks for the watched player among those who hurt the victim and stops at him, so at
        // most one share is shown.
        foreach ((int helper, int damage) in hurtDict)
        {
            if (ObjManager.Instance.GetCharacterByPvpId(helper) is not { } player || player.charData.camp == charData.camp || !player.isCamTarget())
                continue;
            // With HpMax 125 the border is 62.5, cut to 62: damage of 62 or more is a severe
            // wound, 1 to 61 a slight one, and 0 shows nothing.
            if (damage >= (int)(charData.HpMax * 0.5f))
                EventCenter.sendForLua(SystemEvent.ON_KILL_ENEMY, GameConfig.SevereWoundScore, 2);
            else if (damage >= 1)
                EventCenter.sendForLua(SystemEvent.ON_KILL_ENEMY, GameConfig.SlightWoundScore, 3);
            return;
        }
    }

    /// <summary>One tick of bleeding for a character that is down.</summary>
    public void NearDeadSubHp()
    {
        // Rounded up, so that any fraction costs a whole point: a rate of 1.5 with an injury of 3
        // gives 4.5 and takes 5. Without a rescue item the damage is 0.
        float damage = charData.GetBleedRate() * (charData.GetRescueItem()?.FallingInjury ?? 0);
        Bleed((int)MathF.Ceiling(damage), 0);
    }

    /// <summary>Ends a character that is down at once. Who drowns leaves what he had at the surface.</summary>
    public void NearDeadToDead(float surface = 0) => Bleed(charData.HPCur, surface);

    /// <summary>Called when the character's links judge it dead; its life is decided elsewhere.</summary>
    public void judgeDead() { }

    void KnockDown(int atkerPvpId, int weaponId)
    {
        if (BattleData.Instance.GetPlayerByPvpId(atkerPvpId) is { } killer)
            killer.KillDownCount++;
        // Without a record of his own the victim still goes down and the events are sent, with
        // camp 0, but nobody is remembered for it.
        PlayerBattleInfo? own = BattleData.Instance.GetPlayerByPvpId(charData.PvpId);
        if (own is not null)
        {
            own.atkDownPvpId = atkerPvpId;
            own.atkDownWeaponId = weaponId;
            // Measured now, as both may have moved by the time he dies. The cast cuts off the
            // fraction, 12.9 becoming 12; an attacker who is not found gives 0.
            own.atkDownDistance = ObjManager.Instance.GetCharacterByPvpId(atkerPvpId) is { } attacker
                ? (int)SimMath.Distance(attacker.nodeTrans.Position, nodeTrans.Position)
                : 0;
        }
        SoundManager.PlayVoice(charData.charId, CharacterVoice.Hit, GetAudioGameObj());
        ChangeState(GameEnum.CharState.Char_NearDeath, null, true);
        EventCenter.sendForNative(SystemEvent.CHARACTER_ON_KNOCKDOWN, atkerPvpId, weaponId, charData.PvpId);
        EventCenter.sendForLua(SystemEvent.CHARACTER_ON_NEAR_DEATH, charData.PvpId, own?.Camp ?? 0, atkerPvpId, weaponId);
    }

    void RecordKill(int atkerPvpId, int damage, int weaponId, GameEnum.DamageType type, GameEnum.HitPos hitpos, bool miracleKill)
    {
        PlayerBattleInfo? own = BattleData.Instance.GetPlayerByPvpId(charData.PvpId);
        // The kill belongs to whoever brought him down if a fighter of the same camp finishes him.
        // If 5 downs him and 7 of that camp ends him, 5 is the killer and 7 the helper; if 7 is of
        // another camp, or has no record, 7 is the killer and the helper stays 0.
        int killer = atkerPvpId, helper = 0;
        if (own is { atkDownPvpId: >= 1 } && own.atkDownPvpId != atkerPvpId
            && BattleData.Instance.GetPlayerByPvpId(own.atkDownPvpId) is { } downer && BattleData.Instance.GetPlayerByPvpId(atkerPvpId)?.Camp == downer.Camp)
        {
            killer = own.atkDownPvpId;
            helper = atkerPvpId;
        }
        // Copied because RecoverBreath empties charData.HurtDic later. The next RecordKill of this
        // character refills the same dictionary, so a listener that wants to keep the numbers
        // needs its own copy.
        killHurtDic.Clear();
        foreach ((int id, int hurt) in charData.HurtDic)
            killHurtDic.Add(id, hurt);
        var info = new KillInfo
        {
            killerPvpId = killer,
            victimPvpId = charData.PvpId,
            killHelperPvpId = helper,
            damageType = type,
            weaponId = weaponId,
            Combo = GameHelper.AddCombo(atkerPvpId),
            hitPos = hitpos,
            position = nodeTrans.Position,
            hurtDict = killHurtDic,
            damage = damage,
        };
        // Gets the credited killer, who need not be the one who struck last.
        ShowKillScore(killer, type, hitpos, killHurtDic, miracleKill);
        EventCenter.sendForNativeLua(SystemEvent.CHARACTER_ON_KILLED, info);
        EventCenter.sendForNativeLua(SystemEvent.CHARACTER_AFTER_KILLED, info);
        KillMeAttackerPvpId = killer;
        KillMeAttackerWeaponId = weaponId;
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.TrainingMode)
            EventCenter.sendForNative(SystemEvent.CHARACTER_BE_DEAD, charData.PvpId, charData.camp, nodeTrans.Position, nodeTrans.Rotation,
                charData.Name, charData.charId, charData.Is_AI);
        if (own is null)
            return;
        // Otherwise a death in his next life could be credited to the rival who downed him in this
        // one.
        own.atkDownPvpId = own.atkDownWeaponId = own.atkDownDistance = 0;
    }

    void Bleed(int damage, float DeadBoxHeight)
    {
        // Only somebody who is down bleeds, and in multiplayer only the server lets him; a client
        // leaves it alone. In a game without multiplayer it runs locally.
        if (GetCurStateID() != GameEnum.CharState.Char_NearDeath || (GameSettings.isMultiplayer && !GameSettings.IsServerPort))
            return;
        // What is not set below keeps the values of the last hit, the attacker included if the
        // victim has no record.
        HurtInfo hit = _lastHurtInfo;
        hit.damage = damage;
        hit.isNearDeadSubHp = true;
        hit.hitpos = GameEnum.HitPos.Chest;
        // Charges the loss to whoever brought him down, so that an end by bleeding carries his
        // number and weapon.
        if (BattleData.Instance.GetPlayerByPvpId(charData.PvpId) is { } own)
        {
            hit.atkerPvpId = own.atkDownPvpId;
            hit.weaponId = own.atkDownWeaponId;
        }
        DoHurt(hit, true, DeadBoxHeight);
    }

    void SoundOfDeath(int atkerPvpId)
    {
        if (GameSettings.IsServerPort)
            return;
        bool mine = isCamTarget();
        // The same value that chkRecovery passes when the hit points are at 0 or not low.
        if (mine)
            SoundManager.SetHeartbeatState(true);
        // The cry is heard for the watched character itself, or when somebody on the viewer's team
        // struck the last blow; other deaths stay silent.
        if (mine || (ObjManager.Instance.GetCharacterByPvpId(atkerPvpId) is { } attacker
            && CameraManager.Instance is { } cameras && cameras.isTargetPlayerTeam(attacker.charData.camp)))
            SoundManager.PlayVoice(charData.charId, CharacterVoice.Die, GetAudioGameObj());
    }
}
