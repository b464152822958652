namespace LastCamp.Game.Actions.Framework;

public abstract partial class ActionBase
{
    /// <summary>Chest height stands in for a missing shape of a round hit.</summary>
    const float DefaultRadius = 5;

    /// <summary>What the swings of this label hit; none for actions that never do.</summary>
    public HitBox_Serializable? hitData;

    /// <summary>Who was hit in the current swing.</summary>
    public readonly HashSet<ObjBase> FrameHittedMap = [];

    /// <summary>On this frame, who was hit already may be hit again.</summary>
    public bool CanMulplyHit;

    /// <summary>Hits left in the current swing; -1 for any number.</summary>
    public int atkTargetNum;

    /// <summary>Whose hits these are: the acting player, or the owner of an area ball.</summary>
    public Player? atker;

    /// <summary><see cref="currentFrameInt"/> before the last update.</summary>
    public int lastFrameInt;
    public int hitStartFrame;
    public int hitEndFrame;

    public virtual bool checkCanMulplyHit() => CanMulplyHit;

    public virtual void onHitTest()
    {
        if (hitData is not null && (!hitData.isMulplyHit || checkCanMulplyHit()))
            onHit();
    }

    /// <summary>Tests all players once, in the order in which the battle lists them.</summary>
    public virtual void onHit()
    {
        if (hitData is null || atker is null || (atkTargetNum == 0 && !hitData.isMulplyHit))
            return;

        List<Player> players = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < players.Count && hitData is not null; i++)
        {
            if (atkTargetNum == 0 && !hitData.isMulplyHit)
                return;
            Player target = players[i];
            // Once all hits are spent, a multi-hit swing goes on with those it has found, until they get away.
            bool onlyKnown = hitData.isMulplyHit && atkTargetNum == 0;
            bool known = onlyKnown ? FrameHittedMap.Remove(target) : FrameHittedMap.Contains(target);
            if (known == onlyKnown && CanBeHit(target, atker) && IsTouched(target, atker, hitData, out int direction))
                Hit(target, direction, known);
        }
    }

    /// <summary>Does a box of this attack meet one of the target's hurt boxes? Gives the direction the hit comes from.</summary>
    public bool onBox3Test(Player atker, Player beater, BeatenBox_Serializable beatenData, out int direction)
    {
        direction = 0;
        HitBox_Serializable hit = hitData!;
        for (int i = 0; i < hit.position.Length && i < hit.rotate.Length && i < hit.sizeValue.Length; i++)
        {
            var attack = new TurnedBox(atker.nodeTrans, hit.position[i], hit.rotate[i], hit.sizeValue[i]);
            for (int j = 0; j < beatenData.position.Length && j < beatenData.rotate.Length && j < beatenData.sizeValue.Length; j++)
            {
                var hurt = new TurnedBox(beater.nodeTrans, beatenData.position[j], beatenData.rotate[j], beatenData.sizeValue[j]);
                if (!attack.Meets(hurt))
                    continue;
                V3 target = beater.nodeTrans.Position;
                float yaw = hit.powerDirTarget ? AngleTo(target, atker.nodeTrans.Position) + 90
                    : hit.powerDirAtkPoint ? AngleTo(target, attack.Center) + 90
                    : SimMath.Wrap(atker.nodeTrans.Euler.Y + 180);
                direction = Whole(yaw);
                return true;
            }
        }
        return false;
    }

    /// <summary>Is the target's chest inside the sphere of this attack?</summary>
    public bool onRoundTest(Player atker, Player beater, out int direction)
    {
        direction = 0;
        HitBox_Serializable hit = hitData!;
        if (hit.sizeValue.Length == 0)
            return false;

        V3 center;
        float radius;
        if (obj is BulletAreaBall ball)
        {
            center = ball.nodeTrans.Position;
            radius = ball.hitRadius;
        }
        else if (hit.position.Length > 0)
        {
            center = atker.nodeTrans.ToWorld(hit.position[0]);
            radius = hit.sizeValue[0].X * 0.5f;
        }
        else
        {
            center = ChestOf(atker);
            radius = DefaultRadius;
        }

        if (SimMath.Distance(ChestOf(beater), center) > radius)
            return false;
        direction = Whole(AngleTo(beater.nodeTrans.Position, hit.powerDirTarget ? atker.nodeTrans.Position : center) + 90);
        return true;
    }

    void BindHits(ObjBase owner)
    {
        hitData = DataManager.Instance?.HitBoxDic.GetValueOrDefault(poolname);
        atker = owner is BulletAreaBall ball ? ball._owner : owner as Player;
        BeginSwing();
    }

    void BeginSwing()
    {
        if (hitData is null)
            return;
        CanMulplyHit = false;
        atkTargetNum = hitData.atkTargetNum;
        FrameHittedMap.Clear();
    }

    /// <summary>Whom it hits is told by his device.</summary>
    void NoteSwing()
    {
        if (hitData is { sizeValue.Length: > 0 } && atker is not null)
            SyncServerGameFrame.Instance?.Claims.Strike(atker, poolname, skillActionId, hitData.atkRange);
    }

    /// <summary>Tests when the last step has reached a frame of the window, and again while the action is frozen there. A wrap to the start never hits.</summary>
    void TestHitWindow()
    {
        if (hitData is null)
            return;
        // Windows are authored at 30 frames a second.
        float rate = GameSettings.Instance.FrameSpeedRate;
        hitStartFrame = (int)MathF.Floor(hitData.startFrame / rate);
        hitEndFrame = (int)MathF.Ceiling(hitData.endFrame / rate);
        int first = currentFrameInt == lastFrameInt ? lastFrameInt : lastFrameInt + 1;
        if (first <= currentFrameInt && first <= hitEndFrame && currentFrameInt >= hitStartFrame)
            onHitTest();
    }

    bool CanBeHit(Player target, Player atker)
    {
        CharData data = target.charData;
        if (target == atker || target.IsDeadState() || data.beGod || (data.isLie && !hitData!.hitLieDown))
            return false;
        if (atker.charData.camp != 0 && data.camp == atker.charData.camp)
            return false;
        // An area ball reaches from where it is, not from where its owner stands.
        ObjBase source = obj as BulletAreaBall ?? (ObjBase)atker;
        return source.getDic(target.nodeTrans.Position, data.Radius, true, true) <= hitData!.atkRange;
    }

    bool IsTouched(Player target, Player atker, HitBox_Serializable hit, out int direction)
    {
        direction = 0;
        if (DataManager.Instance?.BeatenBoxDic is not { } records)
            return false;
        if (!records.TryGetValue(target.charData.currentBaseAction, out BeatenBox_Serializable? body)
            && !records.TryGetValue(GameEnum.ActionLabel.Stand, out body))
            return false;
        int frame = target.charData.currentBaseActionFrame;
        if (frame != -1 && (frame < body.startFrame || frame > body.endFrame))
            return false;
        return hit.hitType switch
        {
            HitType.Box => onBox3Test(atker, target, body, out direction),
            HitType.Round => onRoundTest(atker, target, out direction),
            _ => false,
        };
    }

    void Hit(Player target, int direction, bool known)
    {
        // Who is hit once more does not use up a hit: below 0 the number would mean "any".
        if (!known && atkTargetNum > 0)
            atkTargetNum--;
        FrameHittedMap.Add(target);
        DamageHelper.Battle_DefaultMode_ActionDamage(poolname, direction, atker!, target, skillActionId, ChestOf(target));
    }

    static V3 ChestOf(Player who) => who.RuleBone(HumanBone.Chest);

    static float AngleTo(V3 from, V3 to) => MyMath.angleCompute(from.X, from.Z, to.X, to.Z);

    static int Whole(float angle) => (int)MathF.Round(angle);
}
