namespace LastCamp.Game.Objects;

// In battle royale a person who has met nobody for a while gets a visitor: a bot is sent, or quietly put within reach.
public partial class Player
{
    /// <summary>Logic frames without a fight after which somebody may be sent.</summary>
    const int CalmFrames = 699;

    /// <summary>Logic frames after which a visitor should be near.</summary>
    const int LongestWay = 600;

    /// <summary>Seconds from a player's fight to the next visitor.</summary>
    const int ShortestCalm = 10, LongestCalm = 25;

    const int FewPlayers = 5;
    const float FreeRange = 60, SeenRange = 100, FarthestSight = 500, SeenAngle = 60, HearRange = 50, HideRange = 80, HideFrom = 15;

    PoolRef<Player> visitor;
    int last_TransferAI_frame;

    /// <summary>The bot that was sent to find this player.</summary>
    public Player? aiPlayerSeekToAtkMe { get => visitor.Item; set => visitor = value is null ? default : new PoolRef<Player>(value); }

    public void checkNoBattleInTime()
    {
        if (aiPlayerSeekToAtkMe is { } sent)
            CheckSentBot(sent);
        if (!charData.isBreathingRecover || aiPlayerSeekToAtkMe is not null)
            return;
        if (Now - Math.Max(charData.inBattleStateFrame, last_TransferAI_frame) > CalmFrames)
            BringBot();
        int lastMet = Math.Max(charData.lastAISeekPlayerFrame, charData.inBattleStateFrame);
        if (aiPlayerSeekToAtkMe is null && GameSettings.Instance.fixDeltaTime * (Now - lastMet) >= charData.noAIBattleTime)
            SendBot();
    }

    /// <summary>Nobody waits for a visitor who was beaten on his way, has found another enemy or gets nowhere. Whoever has only lost sight of one goes on.</summary>
    void CheckSentBot(Player bot)
    {
        if (bot.charData.serverDead == GameEnum.CharDeadState.Live && (bot.FocusTarget is not { } enemy || enemy.charData.camp == charData.camp)
            && (Now - charData.lastAISeekPlayerFrame <= LongestWay || getDic(bot.trans.Position, 0, true, true) <= FreeRange))
            return;
        DebugLog.Log("The bot that was sent to a calm player is down or does something else; another follows in 4 s", bot.charData.aIState);
        aiPlayerSeekToAtkMe = null;
        NextBotIn(60);
    }

    void ForgetVisitor()
    {
        aiPlayerSeekToAtkMe = null;
        last_TransferAI_frame = 0;
    }

    void NextBotIn(int frames) =>
        charData.lastAISeekPlayerFrame = Now - (int)(charData.noAIBattleTime / GameSettings.Instance.fixDeltaTime) + frames;

    /// <summary>Puts a patrolling bot behind the player's back, unless the player could notice.</summary>
    void BringBot()
    {
        if (Registry.GetCharOnList().Count <= FewPlayers || NoticesABot() || getOnSeekPlayerAI() is not { } bot)
        {
            last_TransferAI_frame = Now - CalmFrames + 15;
            return;
        }

        aiPlayerSeekToAtkMe = bot;
        V3 to = AI_Get_NearNextPos();
        V3 at = Physics.Ray(to + new V3(0, 0.4f, 0), new V3(0, -1, 0), out Hit ground, 150, LayerHelper.GetGroundLayerMask())
            ? ground.Point + new V3(0, 1, 0)
            : to;
        SetOnPlayer(bot);
        bot.GetCmdPart().On_Put(at);
        last_TransferAI_frame = Now;
        DebugLog.Log("Calm for long:", charData.PvpId, "A bot was put near him:", bot.charData.PvpId);
    }

    /// <summary>Stands, or falls, somewhere else from now on.</summary>
    internal void Appear(V3 at)
    {
        // The way up would lead on, through whatever is there.
        if (GetCurStateID() == GameEnum.CharState.Char_Ladder)
            ChangeState(GameEnum.CharState.Char_Idle, null, true);
        trans.Position = at;
        if (IsNeedFall())
            GetMovePart().doNeeFall(true);
    }

    bool NoticesABot()
    {
        foreach (Player bot in Registry.GetCharOnList())
        {
            if (!IsEnemyBot(bot) || bot.charData.aIState == GameEnum.AIState.BattleRoyaleRebornJumping || IsParachuting(bot.charData))
                continue;
            if (getDic(bot.trans.Position, 0, true, true) <= HearRange || HasInView(bot, SeenRange))
                return true;
        }
        return false;
    }

    bool IsEnemyBot(Player other) => other.charData.Is_AI && other.charData.camp != charData.camp && !other.IsDeadState();

    /// <summary>Sends the nearest bot that is armed and has nothing better to do. Once the first ring closes his squad comes along: it follows its leader.</summary>
    void SendBot()
    {
        Player? best = Nearest(IsFree);
        if (best is not null && PoisonCircleManager.SecondsToShrink(1) <= 0 && Checks.LeaderOf(best) is { } leader && IsFree(leader))
            best = leader;
        if (best is null)
        {
            DebugLog.Log("No bot is free for a calm player; looking again in 1 s");
            NextBotIn(15);
            return;
        }
        DebugLog.Log("Calm for long:", charData.PvpId, "A bot is on its way to him:", best.charData.PvpId, Between(best));
        aiPlayerSeekToAtkMe = best;
        SetOnPlayer(best);
    }

    static bool IsFree(Player bot) => HasAmmunition(bot) && bot.charData.aIState is not (GameEnum.AIState.Attack or GameEnum.AIState.KaZhu
        or GameEnum.AIState.BattleRoyaleSeekPlayer or GameEnum.AIState.BattleRoyaleRebornJumping or GameEnum.AIState.FindGun);

    /// <summary>Nobody takes the mates of other people away from them, and whoever still looks for a gun needs no company.</summary>
    Player? Nearest(Func<Player, bool> isFree)
    {
        Player? best = null;
        float nearest = float.MaxValue;
        foreach (Player bot in Registry.GetCharOnList())
        {
            if (!IsEnemyBot(bot) || Checks.IsMateOfPeople(bot) || SenseTask.HasNothingToDoWith(bot, this) || !isFree(bot)
                || Between(bot) is var distance && distance >= nearest)
                continue;
            best = bot;
            nearest = distance;
        }
        return best;
    }

    static bool HasAmmunition(Player bot) =>
        bot.weaponSystem.getGun() is { } gun && gun.gunD.CurrentMagzine + gun.gunD.CurrentBackMagzine > 0;

    void SetOnPlayer(Player bot)
    {
        bot.FocusTarget = this;
        bot.charData.aIState = GameEnum.AIState.BattleRoyaleSeekPlayer;
        charData.lastAISeekPlayerFrame = Now;
        charData.noAIBattleTime = RandomSeed.inst.RandomIntMax(GameEnum.RandomType.AI, ShortestCalm, LongestCalm);
    }

    /// <summary>The nearest patrolling enemy bot that nobody would see vanish.</summary>
    public Player? getOnSeekPlayerAI() =>
        Nearest(bot => bot.charData.aIState == GameEnum.AIState.Patrol && !BattleData.Instance.IsWatched(bot.charData.PvpId) && !HasInView(bot, FarthestSight));

    bool HasInView(Player bot, float range) =>
        MyMath.withinSight(bot.RuleBone(HumanBone.UpperChest), cameraCtrl.Node.Position, cameraCtrl.Node.Forward, range, SeenAngle) >= 0;

    /// <summary>A place behind the camera, not too near: an item point, a box point, or the sky.</summary>
    public V3 AI_Get_NearNextPos()
    {
        V3 eye = cameraCtrl.Node.Position, back = -cameraCtrl.Node.Forward;
        if (GameSceneManager.Instance is { } map)
        {
            resetRect();
            List<Node> points = ListPool<Node>.Get();
            map.itemPointListQuadTree?.Search(Nearby.Around(HideRange), points);
            V3? hidden = null;
            foreach (Node point in points)
            {
                if (!IsHidden(point.Position))
                    continue;
                hidden = point.Position;
                break;
            }
            ListPool<Node>.Release(points);
            if (hidden is { } found)
                return found;
            foreach (Node box in map.BoxPointList)
            {
                if (IsHidden(box.Position))
                    return box.Position;
            }
        }
        return trans.Position + new V3(0, 80, 0) + back * 40;

        bool IsHidden(V3 at) => MyMath.withinSight(at, eye, back, HideRange, SeenAngle) >= 0 && getDic(at, 0, false, false) >= HideFrom;
    }
}
