namespace LastCamp.Game.Buffs;

/// <summary>Passive skills of lives that ended, for whoever comes back next, in whatever body.</summary>
sealed class SparePassives
{
    readonly List<PassiveSkill> spares = [];

    internal PassiveSkill? Take(Character owner, int id)
    {
        for (int i = spares.Count - 1; i >= 0; i--)
        {
            PassiveSkill spare = spares[i];
            if (spare.skillId != id)
                continue;
            spares.RemoveAt(i);
            spare.ServeAgain(owner);
            return spare;
        }
        return PassiveSkill.Create(owner, id);
    }

    internal void Keep(PassiveSkill? released)
    {
        if (released is { CanServeAgain: true })
            spares.Add(released);
    }
}
