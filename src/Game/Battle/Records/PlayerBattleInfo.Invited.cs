using Md;

namespace LastCamp.Game.Battle;

public sealed partial class PlayerBattleInfo
{
    /// <summary>Takes over what a participant brings, as the service that invited him describes it.</summary>
    internal void Bring(Md.BattleUserInfo user)
    {
        BattleKey = user.BattleKey;
        // He has still to come.
        ConnectionStatus = PlayerConnectionStatus.Disconnected;
        TakeGuns(user);
        avatarId = user.CharacterModelId;
        avatarPartIdList = [.. user.CharModelPartList];
        actionList = [.. user.ShowActionList];
        OrderInTeam = user.Index;
        IsLeader = user.IsLeader;
        FollowParachut = true;
        if (ExcelData.AILevel.ContainsKey(user.AiLevel))
            AILevel = user.AiLevel;
        ravlenSkills.Clear();
        ravlenSkills.AddRange(user.RavlenBuffList);
        IsFriendGame = user.IsFriendGame;
        isTeam = user.IsTeam;
        MatchTime = user.MatchTime;
        foreach (Md.CharacterInfo owned in user.CharacterInfoList)
            addOwnerCharacterInfo(owned);
    }

    /// <summary>Takes the Ravlen skills that somebody names himself, if he could have chosen them: his fighter's ultimate, and stones of different groups.</summary>
    internal void BringRavlen(IReadOnlyList<int> skills)
    {
        const int Stones = 4;
        if (skills.Count == 1 + Stones && skills[0] == ExcelData.Character.Find(CharacterID)?.UltimateSkillId
            && skills.Skip(1).Select(ExcelData.RavlenSkill.Find).Where(static stone => stone is { IsOpen: true }).DistinctBy(static stone => stone!.GroupType).Count() == Stones)
            ravlenSkills.AddRange(skills);
    }

    void TakeGuns(Md.BattleUserInfo user)
    {
        if (user.WeaponModel.Count > 0)
            GunList.Clear();
        foreach (WeaponModel model in user.WeaponModel.Values)
        {
            var weapon = new WeaponBatInfo { WeaponId = model.WeaponId, SlotList = [.. model.WeaponParts], EquipSlotList = [.. model.WeaponParts] };
            if (ExcelData.GunWp.ContainsKey(model.WeaponId))
                GunList.Add(weapon);
            else if (ExcelData.MeleeWp.ContainsKey(model.WeaponId))
                SpecialWeapon = weapon;
        }
        if (GetWeaponByItemId(user.ActiveWeapon) is { } chosen)
            WeaponMain01 = chosen;
        else if (user.ActiveWeapon != 0)
            DebugLog.LogError("Somebody wants to begin with a gun that he doesn't bring:", UID, user.ActiveWeapon);
        // The last gun is never a bot's.
        if (IsAI && GunList.Count > 0)
            WeaponMain01 = GunList[Chance.Int(0, Math.Max(1, GunList.Count - 1))];
    }
}
