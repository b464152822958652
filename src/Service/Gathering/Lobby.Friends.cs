using LastCamp.Service.Links;
using LastCamp.Service.People;

namespace LastCamp.Service.Gathering;

// Friends, wherever they are, and everybody else who is here.
sealed partial class Lobby
{
    const int MostFriends = 200, MostAsking = 50, MostShown = 50;

    void HearFriends()
    {
        Hear<Friends>(GAME_CMD.GateCmdFriends, (player, _) =>
        {
            var answer = new FriendsRsp();
            foreach (Player friend in All(player.Profile.Friends))
                answer.FriendDetailMap[friend.Uid] = friend.Describe();
            return answer;
        });
        Hear<RecommendFriend>(GAME_CMD.GateCmdRecommendFriend, (player, _) => new RecommendFriendRsp
        {
            FriendDetailList = { players.Values.Where(other => other.IsHere && other != player).Take(MostShown).Select(static other => other.Describe()) },
        });
        Hear<FindFriend>(GAME_CMD.GateCmdFindFriend, (_, m) => FindNamed(m.Key) is { } found
            ? new FindFriendRsp { Detail = found.Describe() }
            : new FindFriendRsp { ErrorCode = ERROR_CODE.ErrNotFoundFriend });
        Hear<FriendApplyInfo>(GAME_CMD.GateCmdFriendApplyInfo, (player, _) => new FriendApplyInfoRsp { ApplyList = { All(player.Profile.Asking).Select(Introduce) } });
        Hear<ApplyFriend>(GAME_CMD.GateCmdApplyFriend, (player, m) => AskForFriendship(player, Find(m.Uid)));
        Hear<AgreeFriendApply>(GAME_CMD.GateCmdAgreeFriendApply, (player, m) => Agree(player, m.FriendUid));
        Hear<RefuseFriendApply>(GAME_CMD.GateCmdRefuseFriendApply, (player, m) => Refuse(player, [m.FriendUid]));
        Hear<AgreeAllFriendApply>(GAME_CMD.GateCmdAgreeAllFriendApply, (player, _) =>
            player.Profile.Asking.ToList().ConvertAll(uid => Agree(player, uid)).Find(static code => code != ERROR_CODE.Success));
        Hear<RefuseAllFriendApply>(GAME_CMD.GateCmdRefuseAllFriendApply, (player, _) => Refuse(player, [.. player.Profile.Asking]));
        Hear<DelFriend>(GAME_CMD.GateCmdDelFriend, (player, m) =>
        {
            if (!player.Profile.Friends.Contains(m.FriendUid) || Find(m.FriendUid) is not { } friend)
                return ERROR_CODE.ErrNotFoundFriend;
            Part(player, friend);
            Part(friend, player);
            return ERROR_CODE.Success;
        });
    }

    IEnumerable<Player> All(IEnumerable<string> uids) => uids.Select(Find).OfType<Player>();

    Player? FindNamed(string name) => Known(accounts.Named(name.Trim()));

    ERROR_CODE AskForFriendship(Player from, Player? to)
    {
        if (to is null)
            return ERROR_CODE.ErrFriendUidInvalid;
        if (to == from)
            return ERROR_CODE.ErrNotAddFriendByYourself;
        if (from.Profile.Friends.Contains(to.Uid))
            return ERROR_CODE.ErrAlreadyFriend;
        // When both want it, nobody has to agree any more.
        if (from.Profile.Asking.Contains(to.Uid))
            return Agree(from, to.Uid);
        if (from.Profile.Friends.Count >= MostFriends)
            return ERROR_CODE.ErrFriendCountLimit;
        if (to.Profile.Asking.Count >= MostAsking)
            return ERROR_CODE.ErrRespondentCountLimit;
        if (!to.Profile.Asking.Add(from.Uid))
            return ERROR_CODE.Success;
        accounts.Changed(to);
        to.Tell(GAME_CMD.GateCmdApplyFriendPush, new ApplyFriendPush { Info = Introduce(from) });
        return ERROR_CODE.Success;
    }

    ERROR_CODE Agree(Player player, string uid)
    {
        if (!player.Profile.Asking.Contains(uid) || Find(uid) is not { } other)
            return ERROR_CODE.ErrNotFoundFriend;
        if (player.Profile.Friends.Count >= MostFriends)
            return ERROR_CODE.ErrFriendCountLimit;
        if (other.Profile.Friends.Count >= MostFriends)
            return ERROR_CODE.ErrRespondentCountLimit;
        player.Profile.Asking.Remove(uid);
        Befriend(player, other);
        Befriend(other, player);
        return ERROR_CODE.Success;
    }

    ERROR_CODE Refuse(Player player, string[] uids)
    {
        player.Profile.Asking.ExceptWith(uids);
        accounts.Changed(player);
        return ERROR_CODE.Success;
    }

    void Befriend(Player player, Player friend)
    {
        player.Profile.Friends.Add(friend.Uid);
        accounts.Changed(player);
        player.Tell(GAME_CMD.GateCmdAddFriendPush, new AddFriendPush { FDetail = friend.Describe() });
    }

    void Part(Player player, Player friend)
    {
        player.Profile.Friends.Remove(friend.Uid);
        accounts.Changed(player);
        player.Tell(GAME_CMD.GateCmdDelFriendPush, new DelFriendPush { FriendUid = friend.Uid });
    }

    static ApplyFriendInfo Introduce(Player player) => new() { ApplyUid = player.Uid, NickName = player.Name, AvatarUrl = player.Face, Level = player.Level };

    /// <summary>Friends and mates see at once whether somebody is here, in a team or in a battle.</summary>
    void TellFriends(Player player)
    {
        List<Player> all = [.. player.Team?.Members.Where(mate => mate != player) ?? []];
        foreach (string uid in player.Profile.Friends)
        {
            if (players.TryGetValue(uid, out Player? friend) && !all.Contains(friend))
                all.Add(friend);
        }
        if (all.Count == 0)
            return;
        byte[] news = Packets.Push(GAME_CMD.GateCmdFriendStatusPush, new FriendStatusPush { FriendUid = player.Uid, Status = player.Status });
        foreach (Player friend in all)
            friend.Link?.Send(news);
    }
}
