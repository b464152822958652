namespace LastCamp.Game.Combat;

/// <summary>A ring on the ground that gives a buff to its owner's side, again and again, as long as it lasts.</summary>
public sealed class Halo : SpSyncObj
{
    const int Start = (int)GameEnum.MissileType.SyncPosStartKeepDamage;

    float cur_BombLiftTime, cur_HurtInterval, _HurtInterval;
    bool bombKeepHurt, startTiming;
    int _addBuff, onecBuffSoundID, HaloEndSoundID;

    public Halo() => charType = GameEnum.ObjType.Halo;

    public int Radius { get; private set; } = 10;

    public override void onGet()
    {
        startTiming = bombKeepHurt = false;
        base.onGet();
    }

    /// <summary>Asks for the start through the owner, so that it works from the same frame on everywhere.</summary>
    public void BeginHalo()
    {
        startTiming = true;
        SkillSounds.Play(this, item?.SoundID ?? 0);
        Sync_Send(Start, 1, 0, 0, 0, 0);
    }

    public override void Sync_Cmd(int type, int value2, int value3, int value4, int value5, int value6)
    {
        if (type != Start || value2 != 1 || item is not { Value1: [var buff, ..], Value2: [var life, var interval, var radius, var tickSound, var endSound, ..] })
        {
            base.Sync_Cmd(type, value2, value3, value4, value5, value6);
            return;
        }
        (_addBuff, Radius, onecBuffSoundID, HaloEndSoundID) = (buff, radius, tickSound, endSound);
        cur_BombLiftTime = life;
        _HurtInterval = cur_HurtInterval = interval;
        bombKeepHurt = true;
    }

    public override void Update(bool isSyn)
    {
        base.Update(isSyn);
        if (isSyn && !startTiming)
            BeginHalo();
        if (!bombKeepHurt)
            return;
        if (cur_BombLiftTime <= 0)
        {
            SkillSounds.Play(this, HaloEndSoundID);
            bombKeepHurt = false;
            Dead();
            return;
        }
        float step = ObjManager.CurrentTweenDeltaTime;
        cur_BombLiftTime -= step;
        cur_HurtInterval += step;
        if (cur_HurtInterval < _HurtInterval)
            return;
        cur_HurtInterval = 0;
        KeepHaloArea();
    }

    /// <summary>Gives the buff to everybody of the owner's side within the ring.</summary>
    public void KeepHaloArea()
    {
        SkillSounds.Play(this, onecBuffSoundID);
        if (SyncOwner is not { charData: { } own })
            return;
        List<Player> players = ObjManager.Instance.playerOnList;
        for (int i = 0; i < players.Count; i++)
        {
            Player player = players[i];
            if (!player.isRecycleState && player.charData.camp == own.camp && player.GetCurStateID() != GameEnum.CharState.Char_Dead
                && SimMath.Distance(player.nodeTrans.Position, nodeTrans.Position) <= Radius)
                player.GetBuffPart().addBuff(_addBuff, own.PvpId, 0);
        }
    }
}
