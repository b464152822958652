namespace LastCamp.Game.FrameSync;

/// <summary>
/// How far their own devices have taken people of late. A device goes on while its network stands still, and then tells all of that at once. But in
/// the long run nobody gets farther than his speed takes him.
/// </summary>
sealed class Paces
{
    /// <summary>Metres; a dash of three seconds.</summary>
    const float MostAtOnce = 25;

    /// <summary>Metres in a frame; a dash, which whoever stands here may have begun there.</summary>
    const float Least = 0.5f;

    /// <summary>A device's clock may run a little faster.</summary>
    const float Slack = 1.1f;

    readonly Dictionary<int, Pace> all = []; // by player

    public void Clear() => all.Clear();

    /// <summary>
    /// Whether his device may have taken somebody to a place. It went there from the last one that it told, wherever he has gone here since,
    /// unless the battle has moved him or given him a new life.
    /// </summary>
    public bool Allows(Player player, V3 place, out V3 from)
    {
        (int id, int now) = (player.charData.PvpId, ObjManager.CurrRenderFrameId);
        if (!all.TryGetValue(id, out Pace pace) || pace.Frame < player.Info?.CreatedFrameId)
            pace = new Pace(null, MostAtOnce, now);
        from = pace.Place ?? player.nodeTrans.Position;
        float speed = Math.Max(Least, SimMath.Length(player.GetMovePart().GetNextMoveSpeedDic()));
        float left = Math.Min(MostAtOnce, pace.Left + speed * Slack * (now - pace.Frame)) - SimMath.Distance(from, place);
        if (left < 0)
            return false;
        all[id] = new Pace(place, left, now);
        return true;
    }

    /// <summary>The battle itself has moved somebody, so his way goes on from where he is now.</summary>
    public void Forget(int pvpId)
    {
        if (all.TryGetValue(pvpId, out Pace pace))
            all[pvpId] = pace with { Place = null };
    }

    readonly record struct Pace(V3? Place, float Left, int Frame);
}
