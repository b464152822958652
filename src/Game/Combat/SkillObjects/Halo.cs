namespace LastCamp.Game.Combat;

/// <summary>A ring on the ground that gives a buff to its owner's side, again and again, as long as it lasts.</summary>
public sealed class Halo : SpSyncObj
{
    const int Start = (int)GameEnum.MissileType.SyncPosStartKeepDamage;

    float timeLeft, sinceTick, interval;
    bool works, started;
    int buffId, tickSound, endSound;

    public Halo() => charType = GameEnum.ObjType.Halo;

    public int Radius { get; private set; } = 10;

    public override bool Works => works;

    public override void onGet()
    {
        started = works = false;
        base.onGet();
    }

    /// <summary>Asks for the start through the owner, so that it works from the same frame on everywhere.</summary>
    public void BeginHalo()
    {
        started = true;
        SkillSounds.Play(this, item?.SoundID ?? 0);
        Sync_Send(Start, 1, 0, 0, 0, 0);
    }

    public override void Sync_Cmd(int type, int value2, int value3, int value4, int value5, int value6)
    {
        if (type != Start || value2 != 1 || item is not { Value1: { Length: > 0 } what, Value2: { Length: > 4 } how })
        {
            base.Sync_Cmd(type, value2, value3, value4, value5, value6);
            return;
        }
        buffId = what[0];
        timeLeft = how[0];
        interval = sinceTick = how[1];
        (Radius, tickSound, endSound) = (how[2], how[3], how[4]);
        works = true;
    }

    public override void Update()
    {
        base.Update();
        if (!started)
            BeginHalo();
        if (!works)
            return;
        if (timeLeft <= 0)
        {
            SkillSounds.Play(this, endSound);
            works = false;
            Dead();
            return;
        }
        float step = ObjManager.CurrentTweenDeltaTime;
        timeLeft -= step;
        sinceTick += step;
        if (sinceTick < interval)
            return;
        sinceTick = 0;
        KeepHaloArea();
    }

    /// <summary>Gives the buff to everybody of the owner's side within the ring.</summary>
    public void KeepHaloArea()
    {
        SkillSounds.Play(this, tickSound);
        if (OwnerId == 0)
            return;
        List<Player> players = ObjManager.Instance.playerOnList;
        for (int i = 0; i < players.Count; i++)
        {
            Player player = players[i];
            if (!player.isRecycleState && player.charData.camp == OwnerCamp && player.GetCurStateID() != GameEnum.CharState.Char_Dead
                && SimMath.Distance(player.nodeTrans.Position, nodeTrans.Position) <= Radius)
                SyncServerGameFrame.Instance?.addCreatBuff(player.charData.PvpId, buffId, OwnerId);
        }
    }
}
