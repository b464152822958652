namespace LastCamp.Game.Combat;

/// <summary>The smoke of a skill. Its cloud stays for a while and puts a buff on every enemy inside.</summary>
public sealed class MissileGrenade_SkillSmoke : MissileSmoke
{
    float cur_BombLiftTime;
    float cur_HurtInterval;
    float _HurtInterval;
    int _HurtBuff;
    bool bombKeepHurt;

    /// <summary>Its cloud is there.</summary>
    public override bool Works => bombKeepHurt;

    public MissileGrenade_SkillSmoke() => charType = GameEnum.ObjType.MissileGrenade_SkillSmoke;

    public override void onGet()
    {
        base.onGet();
        bombKeepHurt = false;
    }

    public override void Bomb()
    {
        if (row is not { BombLiftTime: > 0 })
        {
            base.Bomb();
            return;
        }
        ShowBlast();
        SeeDic = 0;
        removeViewObj();
        EndTrail();
        autoDestroy(LongestWait);
        Sync_Send((int)GameEnum.MissileType.SyncPosStartKeepDamage, 1, 0, 0, 0, 0);
    }

    public override void Sync_Cmd(int type, int value2, int value3, int value4, int value5, int value6)
    {
        if (type != (int)GameEnum.MissileType.SyncPosStartKeepDamage)
        {
            base.Sync_Cmd(type, value2, value3, 0, 0, 0);
            return;
        }
        if (value2 != 1 || row is null)
            return;
        cancelAutoDestroy();
        cur_HurtInterval = 0;
        _HurtInterval = row.HurtInterval;
        cur_BombLiftTime = row.BombLiftTime;
        _HurtBuff = row.HurtBuff;
        bombKeepHurt = true;
    }

    public override void Update()
    {
        base.Update();
        if (!bombKeepHurt)
            return;
        if (cur_BombLiftTime <= 0)
        {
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
        KeepDamage();
    }

    void KeepDamage()
    {
        if (OwnerId == 0)
            return;
        float reach = getDamageRadius();
        List<Player> players = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            Player player = players[i];
            if (player.charData.camp != OwnerCamp && CanBeHurt(player)
                && SimMath.Distance(nodeTrans.Position, player.nodeTrans.Position) < reach)
                SyncServerGameFrame.Instance?.addCreatBuff(player.charData.PvpId, _HurtBuff, OwnerId, ItemId);
        }
    }
}
