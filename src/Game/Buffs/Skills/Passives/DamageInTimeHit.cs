namespace LastCamp.Game.Buffs;

/// <summary>What one player has done to another in the last ten seconds, frame by frame.</summary>
public sealed class DamageInTimeHit : PoolObj
{
    const int OutTime = 150;
    const float Share = 0.3f;

    readonly List<(int Frame, int Damage)> damageFrame = [];

    public Player? player;
    public int char_PvpId;
    public int totalHpPer; // damage beyond this counts as much
    public int totalDamage;

    public void init(Player player)
    {
        this.player = player;
        char_PvpId = player.charData.PvpId;
        totalHpPer = (int)MathF.Floor((player.charData.HpMax + player.charData.ShieldMax) * Share);
    }

    public void add(int damage)
    {
        int now = ObjManager.CurrRenderFrameId;
        if (damageFrame.Count > 0 && damageFrame[^1].Frame == now)
            damageFrame[^1] = (now, damageFrame[^1].Damage + damage);
        else
            damageFrame.Add((now, damage));
    }

    /// <summary>Forgets what is too long ago; true when the rest is much.</summary>
    public bool UpdateTotalDamage()
    {
        int old = 0, now = ObjManager.CurrRenderFrameId;
        while (old < damageFrame.Count && now - damageFrame[old].Frame > OutTime)
            old++;
        damageFrame.RemoveRange(0, old);
        totalDamage = 0;
        foreach ((int _, int damage) in damageFrame)
            totalDamage += damage;
        return totalDamage > totalHpPer;
    }

    public bool needDel() => damageFrame.Count == 0;

    public override void onRecycle()
    {
        damageFrame.Clear();
        player = null;
        totalHpPer = totalDamage = 0;
    }

    public override void onRelease() => onRecycle();
}
