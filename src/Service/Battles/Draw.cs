using System.Security.Cryptography;
using LastCamp.Game.GameData;
using LastCamp.Service.People;

namespace LastCamp.Service.Battles;

/// <summary>Puts those who wait into the camps of a battle, and bots into the places that stay free.</summary>
static class Draw
{
    const int UsualLevel = 1;

    /// <summary>Who would play now. Parties go where there are fewest, and are never split; the first who came are the first to go.</summary>
    public static List<Party>[] Camps(ExcelData.MatchItem mode, IEnumerable<Party> waiting)
    {
        var camps = new List<Party>[mode.MaxTeamCount];
        int[] heads = new int[camps.Length];
        for (int i = 0; i < camps.Length; i++)
            camps[i] = [];
        foreach (Party party in waiting)
        {
            int emptiest = Array.IndexOf(heads, heads.Min());
            if (heads[emptiest] + party.Members.Count > mode.MaxCount)
                continue;
            camps[emptiest].Add(party);
            heads[emptiest] += party.Members.Count;
        }
        return camps;
    }

    /// <summary>The participants in the order that gives them their numbers in the battle: camp by camp, players before bots.</summary>
    public static IEnumerable<BattleUserInfo> Participants(ExcelData.MatchItem mode, List<Party>[] camps)
    {
        for (int camp = 1; camp <= camps.Length; camp++)
        {
            List<BattleUserInfo> users = [.. camps[camp - 1].SelectMany(static party => party.Members.Select(member => Participant(party, member)))];
            while (users.Count < mode.MaxCount)
                users.Add(Bot(mode, $"bot{camp}_{users.Count}", users));
            for (int i = 0; i < users.Count; i++)
            {
                (users[i].CampId, users[i].Index, users[i].IsLeader) = (camp, i, i == 0);
                yield return users[i];
            }
        }
    }

    public static BattleUserInfo Participant(Party party, Player member)
    {
        BattleUserInfo user = Loadout.Describe(member);
        user.IsTeam = party.Members.Count > 1;
        user.TeamId = party.Id;
        user.MatchTime = (int)((Environment.TickCount64 - party.Since) / 1000);
        // Nobody else knows it: it admits its player to this battle, and to no other.
        user.BattleKey = RandomNumberGenerator.GetHexString(32);
        return user;
    }

    static BattleUserInfo Bot(ExcelData.MatchItem mode, string uid, List<BattleUserInfo> mates)
    {
        int[] free = [.. Loadout.Fighters.Except(mates.Select(static m => m.CharacterId))];
        if (free.Length == 0)
            free = [.. Loadout.Fighters];
        var bot = new BattleUserInfo { UID = uid, IsAi = true, AiLevel = mode.AIRank > 0 ? mode.AIRank : UsualLevel };
        var plain = new Profile();
        Loadout.Dress(bot, plain, free[Random.Shared.Next(free.Length)]);
        int[] guns = [.. Loadout.BotGuns];
        Loadout.Arm(bot, guns, guns[0], plain.Parts);
        return bot;
    }
}
