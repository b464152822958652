using LastCamp.Game.Battle;
using LastCamp.Game.GameData;
using LastCamp.Service.Battles;
using LastCamp.Service.Links;
using LastCamp.Service.People;

namespace LastCamp.Service.Gathering;

// Into battles that run already, where bots hold places that players could have.
sealed partial class Lobby
{
    /// <summary>True when somebody who was looking has found a place.</summary>
    bool JoinBattles(ExcelData.MatchItem mode)
    {
        // Where one life decides, coming late would be an advantage.
        if (mode.VictoryType != (int)VictoryType.KillNumber)
            return false;
        foreach (Party party in looking.Where(party => party.Mode == mode.ModeId))
        {
            foreach (Battle battle in battles.Values.Where(battle => battle.Info.ModeId == mode.ModeId).OrderByDescending(battle => battle.FriendsOf(party).Count()))
            {
                if (battle.RoomFor(party) is not { } places)
                    continue;
                Join(battle, party, places);
                return true;
            }
        }
        return false;
    }

    void Join(Battle battle, Party party, IReadOnlyList<BattleUserInfo> places)
    {
        var join = new MidwayJoinPush();
        foreach ((Player player, BattleUserInfo place) in party.Members.Zip(places))
        {
            BattleUserInfo user = Draw.Participant(party, player);
            (user.CampId, user.Index) = (place.CampId, place.Index);
            battle.Replace(place, user, player);
            if (place.IsAi)
                join.AiList.Add(place.UID);
            join.UserInfo[user.UID] = user;
        }
        accounts.Keep(battle.Info);
        battle.Link!.Send(Packets.Push(BATTLE_CMD.MidwayJoinPush, join));
        journal.Write($"battle {battle.Mark}: {string.Join(", ", party.Members.Select(static player => player.Name))} joined");
        Invite(battle, [party]);
        LetIn(battle, party.Members);
    }
}
