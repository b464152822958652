namespace LastCamp.Game.Bots;

/// <summary>Goes through the squad of a bot, as far as it is in the battle, the bot included. It leaves no garbage.</summary>
ref struct Squad(Player bot)
{
    readonly OrderedDictionary<string, PlayerBattleInfo>? members = Checks.CampOf(bot)?.players;
    int next;

    public Player Current { get; private set; } = null!;

    public readonly Squad GetEnumerator() => this;

    public bool MoveNext()
    {
        while (next < members?.Count)
        {
            if (ObjManager.Instance.GetCharacterByPvpId(members.GetAt(next++).Value.PvpId) is not { } member)
                continue;
            Current = member;
            return true;
        }
        return false;
    }
}
