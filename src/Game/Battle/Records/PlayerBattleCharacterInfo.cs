namespace LastCamp.Game.Battle;

/// <summary>A character that a player owns, as he may take it into the battle.</summary>
[AutoRegistLua]
public sealed class PlayerBattleCharacterInfo
{
    public int CharacterID;
    public int avatarId;
    public List<int> avatarPartIdList = [];
    public int extraActiveSkill;
    public int passiveSkill;
    public int extraPassiveSkill1;
    public int extraPassiveSkill2;

    internal CharacterOwnerInfo ToRoster() => new()
    {
        CharacterId = CharacterID,
        CharacterModelId = avatarId,
        CharModelPartList = { avatarPartIdList },
        ExtraActiveSkill = extraActiveSkill,
        ExtraPassiveSkill = passiveSkill,
        ExtraPassiveSkill1 = extraPassiveSkill1,
        ExtraPassiveSkill2 = extraPassiveSkill2,
    };
}
