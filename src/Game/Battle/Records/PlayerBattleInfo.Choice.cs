namespace LastCamp.Game.Battle;

public sealed partial class PlayerBattleInfo
{
    public void addOwnerCharacterInfoClient(CharacterOwnerInfo info) =>
        Own(info.CharacterId, info.CharacterModelId, info.CharModelPartList, info.ExtraActiveSkill, info.ExtraPassiveSkill, info.ExtraPassiveSkill1, info.ExtraPassiveSkill2);

    public void addOwnerCharacterInfo(CharacterInfo info) =>
        Own(info.CharacterId, info.CharacterModelId, info.CharModelPartList, info.ExtraActiveSkill, info.ExtraPassiveSkill, info.ExtraPassiveSkill1, info.ExtraPassiveSkill2);

    public bool HasOwnerCharacter(int characterId) => OwnerCharacterInfoDic.ContainsKey(characterId);

    /// <summary>Takes a character into the battle. A person must own it; bots and single players choose freely.</summary>
    public void SetSelectCharacter(int characterId)
    {
        if (IsAI || GameSettings.IsSingleMode)
        {
            if (ExcelData.Character.Find(characterId) is not { } row)
            {
                DebugLog.LogError("SetSelectCharacter: no such character", characterId);
                return;
            }
            CharacterID = SelectedRoleID = characterId;
            avatarId = row.AvatarID;
            extraActiveSkill = passiveSkill = 0;
        }
        else if (OwnerCharacterInfoDic.TryGetValue(characterId, out PlayerBattleCharacterInfo? owned))
        {
            CharacterID = SelectedRoleID = owned.CharacterID;
            avatarId = owned.avatarId;
            avatarPartIdList = owned.avatarPartIdList;
            extraActiveSkill = owned.extraActiveSkill;
            passiveSkill = owned.passiveSkill;
            extraPassiveSkill1 = owned.extraPassiveSkill1;
            extraPassiveSkill2 = owned.extraPassiveSkill2;
        }
        // The first is the ultimate of the fighter.
        if (ravlenSkills.Count > 0 && ExcelData.Character.Find(CharacterID) is { } fighter)
            ravlenSkills[0] = fighter.UltimateSkillId;
    }

    /// <summary>Takes a character that nobody of the team has; when all are taken, the player keeps the present one.</summary>
    public void GetOtherRandomOwnerCharacter(List<int> selected)
    {
        List<int> free = ListPool<int>.Get();
        if (IsAI)
            free.AddRange(ExcelHelper.instance.AllCharacterList);
        else
        {
            foreach (PlayerBattleCharacterInfo owned in OwnerCharacterInfoDic.Values)
                free.Add(owned.CharacterID);
        }
        free.RemoveAll(selected.Contains);
        // The draw is made in any case, so that the stream stays the same for everybody.
        int index = RandomSeed.inst.Random(GameEnum.RandomType.ServerBattleScenes, free.Count);
        if (free.Count > 0)
            SetSelectCharacter(free[index]);
        ListPool<int>.Release(free);
    }

    void Own(int id, int avatar, IEnumerable<int> parts, int active, int passive, int passive1, int passive2) =>
        OwnerCharacterInfoDic[id] = new PlayerBattleCharacterInfo
        {
            CharacterID = id,
            avatarId = avatar,
            avatarPartIdList = [.. parts],
            extraActiveSkill = active,
            passiveSkill = passive,
            extraPassiveSkill1 = passive1,
            extraPassiveSkill2 = passive2,
        };
}
