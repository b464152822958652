namespace LastCamp.Game.Combat;

public static partial class DamageHelper
{
    const string UpAttack = nameof(UpAttack);

    /// <summary>Who looks within this angle of a flash is blinded.</summary>
    const float FlashAngle = 60;

    /// <summary>
    /// A blow, or a bullet of a skill, has met a character. Whoever answers for the attacker reports it, as peers see people in different places.
    /// </summary>
    public static void Battle_DefaultMode_ActionDamage(string actionLabel, int dirX, Player atker, Player beater, int skillActionId, V3 hitPoint)
    {
        if (AnswersFor(atker))
            atker.GetCmdPart().On_Char_SkillHit(ActionManager.instance.getActionID(actionLabel), skillActionId, dirX, beater.charData.PvpId, hitPoint);
    }

    /// <summary>Executes a reported blow or skill hit. A blow comes without a skill; an upward one names the weapon that brings its hit data.</summary>
    public static void Battle_DefaultMode_ActionDamage_Sync(string actionLabel, int dirX, Player atker, Player beater, int skillActionId)
    {
        bool upwards = skillActionId != 0 && actionLabel == UpAttack && ExcelData.MeleeWp.ContainsKey(skillActionId);
        if (upwards)
        {
            actionLabel = ExcelData.MeleeWp[skillActionId].UpAttackHitData;
            skillActionId = 0;
        }
        HitBox_Serializable? hitData = DataManager.Instance?.HitBoxDic.GetValueOrDefault(actionLabel);
        bool rated = hitData is not null && !upwards;
        float rate = rated ? hitData!.damageRate : 1;
        bool canBreak = rated && hitSuperArmLv(beater.charData, hitData!);

        HurtInfo hurt = new() { atkerPvpId = atker.charData.PvpId, hitpos = GameEnum.HitPos.Chest };
        if (skillActionId == 0)
        {
            if (!MeleeBlow(rate, atker, beater, ref hurt))
                return;
        }
        else if (ExcelData.Skill.Find(skillActionId) is { } row)
        {
            SkillHit(row, rate, atker, beater, ref hurt);
        }
        else
        {
            DebugLog.LogError("No table row for the blow", skillActionId);
            hurt.type = GameEnum.DamageType.Sword;
        }
        if (GameSettings.Instance.noDamage)
            hurt.damage = 0;
        if (atker.charData.Is_AI)
            hurt.damage /= 2;
        if (IsSparedInLesson(atker, beater))
            hurt.damage = 0;

        if (hitData is not null)
        {
            atker.OnAttack(actionLabel);
            ShowBlow(hitData, dirX, atker, beater);
            beater.OnBeaten(dirX, canBreak, actionLabel, atker);
        }
        beater.DoHurt(hurt, false, 0);
    }

    static bool MeleeBlow(float rate, Player atker, Player beater, ref HurtInfo hurt)
    {
        if (atker.weaponSystem.getMelee() is not { meleeData: { } melee })
        {
            DebugLog.LogError("A blow without a weapon");
            return false;
        }
        CharData from = atker.charData, to = beater.charData;
        int damage = Up(rate * melee.Damage * (from.MeleeDamageRateBuff / 10000f + 1));
        bool critical = from.MeleeCritPer >= 1 && from.MeleeCritPer >= RandomSeed.inst.GetRandomInt(from.PvpId);
        if (critical)
            damage *= 2;
        hurt.damage = Up(ArmorRate(to) * damage * from.GetMarkDamageRate(beater) * from.GetDamageAddRate(GameEnum.DamageSumType.Add_Rate_Melee)
            * to.GetDamageReduceRate(GameEnum.DamageSumType.Sub_Rate_Melee) * from.GetRevengeDamageRate(beater));
        hurt.weaponId = melee.ItemId;
        hurt.type = (GameEnum.DamageType)melee.Weapon_MeleeType;
        if (critical)
            hurt.hitpos = GameEnum.HitPos.Head;
        return true;
    }

    static void SkillHit(ExcelData.SkillItem row, float rate, Player atker, Player beater, ref HurtInfo hurt)
    {
        CharData from = atker.charData, to = beater.charData;
        hurt.damage = Up(ArmorRate(to) * Up(rate * row.Damage) * to.GetDamageReduceRate(GameEnum.DamageSumType.Sub_Rate_Skill)
            * from.GetDamageAddRate(GameEnum.DamageSumType.Add_Rate_Skill) * from.GetRevengeDamageRate(beater));
        if (row.HitBoomSkillId == 0)
            hurt.damage = Up(from.GetDamageAddRate(GameEnum.DamageSumType.Exctra_SKill) + hurt.damage);
        if (row.DeBuffId != 0)
            beater.GetBuffPart().addBuff(row.DeBuffId, from.PvpId, 0);
        hurt.weaponId = row.SkillId;
        hurt.type = GameEnum.DamageType.Skill;
    }

    /// <summary>Does a blow interrupt whom it hits? A shield in force counts as one more level.</summary>
    public static bool hitSuperArmLv(CharData charData, HitBox_Serializable hitData)
    {
        int level = charData.bornSuperArmLevel != 0 ? Math.Max(charData.curSuperArmLevel, charData.bornSuperArmLevel) : charData.curSuperArmLevel;
        if (charData is { ShieldMax: >= 1, ShieldCur: > 0 })
            level++;
        return level == 0 || hitData.superArmorLevel > level;
    }

    static void ShowBlow(HitBox_Serializable hitData, int dirX, Player atker, Player beater)
    {
        if (GameSettings.IsServerPort)
            return;
        bool own = atker.isCamTarget();
        V3 chest = beater.getBodyTransform(HumanBone.Chest).Position;
        if (hitData.effectId != 0)
        {
            bool shown = own || beater.isCamTarget();
            EffectBase effect = ObjManager.Instance.CreatEffectById(hitData.effectId, null, GameEnum.EffectType.Effect, shown);
            Place(effect, chest, dirX);
            if (!shown)
                effect.HideEffect();
        }
        if (hitData.RaidalBlurTime != 0 && own)
            CameraEffectManager.PlayRaidalBlur3Dpoint(Camera.Main, chest, hitData.RaidalBlurTime, 0.25f, 2, 6, 1, 0, 0);
        if (hitData.soundId != 0)
            SoundManager.PlaySound(hitData.soundId, beater.GetAudioGameObj(), !hitData.has3pSound || own);
    }

    static void Place(EffectBase effect, V3 at, int dirX)
    {
        effect.nodeTrans.Position = at;
        effect.nodeTrans.Rotation = SimMath.Euler(0, dirX, 0);
    }

    /// <summary>A bullet whose skill explodes has stopped. One that nobody aims, as it falls from the sky, does so alike everywhere: there the server's word counts.</summary>
    public static void Battle_DefaultMode_ActionBoom(int skillActionId, Player atker, Node boomObj)
    {
        bool falls = CmdEvt_Char_SkillHit.IsBurst(skillActionId);
        if (BoomOf(skillActionId, out _) is not null && (falls ? GameSettings.IsServerPort || !GameSettings.isMultiplayer : AnswersFor(atker)))
            atker.GetCmdPart().On_Char_BulletBoomHit(skillActionId, Backwards(boomObj), boomObj.Position, isServerSync: falls);
    }

    /// <summary>
    /// Executes a reported explosion. Whoever it reaches takes the full hit of the skill that it names. Who that is says the side that decides
    /// the battle: on his own device everybody is somewhere else already.
    /// </summary>
    public static void Battle_DefaultMode_ActionBoom_Sync(int skillActionId, Player atker, V3 hitPos, int dirX)
    {
        if (BoomOf(skillActionId, out ExcelData.SkillItem? fired) is not { } boom)
            return;
        if (!GameSettings.IsServerPort)
        {
            EffectBase effect = ObjManager.Instance.CreatEffectById(fired!.HitBoomEffectId, null, GameEnum.EffectType.Effect, true);
            effect.SetParent(null, false);
            Place(effect, hitPos, dirX);
        }
        if (fired!.HitBoomShockId != 0)
            ShockEffectSystem.shockById(fired.HitBoomShockId, hitPos, null);
        if (SyncServerGameFrame.Instance is null)
            return;

        List<Player> players = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            Player beater = players[i];
            CharData data = beater.charData;
            if (beater.isRecycleState || beater.isDead || data.beGod || beater == atker || (data.camp != 0 && data.camp == atker.charData.camp)
                || SimMath.Distance(beater.RuleBone(HumanBone.Chest), hitPos) > boom.HitBoomRadius)
                continue;
            ExcelData.SkillItem? hit = (GameEnum.HitBoomType)fired.HitBoomType switch
            {
                GameEnum.HitBoomType.RayForwardBoom => LooksAt(beater, hitPos) ? boom : ExcelData.Skill.Find(fired.HitBoomSkillId2),
                GameEnum.HitBoomType.RayBoom => Reaches(beater, HumanBone.Spine) || Reaches(beater, HumanBone.Head) ? boom : null,
                _ => boom,
            };
            if (hit is not null)
                atker.GetCmdPart().On_Char_SkillHit(ActionManager.instance.getActionID(hit.ActionLabel), hit.SkillId, dirX, beater.charData.PvpId, beater.RuleBone(HumanBone.Chest), isServerSync: true);
        }

        bool Reaches(Player who, HumanBone bone) => !PhysicsHelper.Linecast(hitPos, who.RuleBone(bone), LayerHelper.GetGrenadeBarrierLayerMask());

        bool LooksAt(Player who, V3 flash)
        {
            Node eye = who.cameraCtrl.Node;
            return SimMath.Angle(eye.Forward, flash - eye.Position) < FlashAngle && Reaches(who, HumanBone.Head);
        }
    }

    /// <summary>The skill that an explosion hits with; null when this one does not explode.</summary>
    static ExcelData.SkillItem? BoomOf(int skillActionId, out ExcelData.SkillItem? fired)
    {
        fired = skillActionId == 0 ? null : ExcelData.Skill.Find(skillActionId);
        return fired is { HitBoomSkillId: not 0 and var id } ? ExcelData.Skill.Find(id) : null;
    }

    /// <summary>What a grenade or a cloud does to one character.</summary>
    public static void Battle_DefaultMode_GrenadeDamage(int damage, int atkerPvpId, Character beater, int grenadeId)
    {
        if (beater.charData.beGod || beater.IsDeadState())
            return;
        float add = ObjManager.Instance.GetCharacterByPvpId(atkerPvpId)?.charData.GetDamageAddRate(GameEnum.DamageSumType.Add_Rate_Grenade) ?? 1;
        Hurt(beater, Up(add * (beater.charData.GetDamageReduceRate(GameEnum.DamageSumType.Sub_Rate_Grenade) * damage)),
            atkerPvpId, grenadeId, GameEnum.DamageType.Grenade, nochkAtker: false);
    }

    /// <summary>What the safe zone takes from a player outside.</summary>
    public static void Battle_DefaultMode_PoisonCircleDamage(int damage, Player beater)
    {
        if (!beater.IsDeadState())
            Hurt(beater, Up(beater.charData.GetDamageReduceRate(GameEnum.DamageSumType.Sub_Rate_PoisonCircle) * damage),
                GameEnum.SystemPvpId.PoisonCircle, -1, GameEnum.DamageType.PoisonCircle, nochkAtker: true);
    }

    static void Hurt(Character beater, int damage, int atkerPvpId, int weaponId, GameEnum.DamageType type, bool nochkAtker) => beater.DoHurt(new HurtInfo
    {
        damage = GameSettings.Instance.noDamage ? 0 : damage,
        atkerPvpId = atkerPvpId,
        weaponId = weaponId,
        type = type,
        hitpos = GameEnum.HitPos.Chest,
    }, nochkAtker, 0);
}
