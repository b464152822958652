using LastCamp.Service.People;

namespace LastCamp.Service.Gathering;

// What a player brings along. The choices are made on his device; here they are checked and shown to his team.
sealed partial class Lobby
{
    const int MostEmotes = 20;

    void HearProfile()
    {
        Hear<Heartbeat>(GAME_CMD.GateCmdHeartbeat, static (_, m) => new HeartbeatRsp { Counter = m.Counter, ServerTimeUnix = DateTimeOffset.UtcNow.ToUnixTimeSeconds() });
        Hear<UserDetail>(GAME_CMD.GateCmdUserDetail, (player, m) => Describe(m.Uid.Length == 0 ? player : Find(m.Uid)));
        Hear<Character>(GAME_CMD.GateCmdCharacter, static (player, _) => new CharacterRsp
        {
            UseCharacter = Loadout.Fighter(player.Profile),
            CharacterInfoList = { Loadout.Fighters.Select(id => new CharacterDetail { CharacterId = id, UseModel = Loadout.Outfit(player.Profile, id) }) },
        });
        Hear<Weapon>(GAME_CMD.GateCmdWeapon, static (player, _) => new WeaponRsp { ActiveWeapon = Loadout.Gun(player.Profile) });
        Hear<Md.Action>(GAME_CMD.GateCmdAction, static (player, _) => new ActionRsp { ShowActionList = { player.Profile.Emotes } });
        Hear<RavlenBuff>(GAME_CMD.GateCmdRavlenBuff, static (player, _) => new RavlenBuffRsp { UnlockListCount = 1, RavlenPlanMap = { [0] = new RavlenPlan { BuffList = { player.Profile.Ravlen } } } });

        Hear<ChangeCharacter>(GAME_CMD.GateCmdChangeCharacter, (player, m) => Loadout.IsFighter(m.CharacterId)
            ? Change(player, own => own.Character = m.CharacterId)
            : ERROR_CODE.ErrCharacterInvalid);
        Hear<UseCharacterModel>(GAME_CMD.GateCmdUseCharacterModel, (player, m) => Loadout.Wearer(m.ModelId) is { } fighter
            ? Change(player, own => own.Outfits[fighter] = m.ModelId)
            : ERROR_CODE.ErrCharacterNotModel);
        Hear<ActiveWeapon>(GAME_CMD.GateCmdActiveWeapon, (player, m) => Loadout.IsGun(m.WeaponId)
            ? Change(player, own => own.Gun = m.WeaponId)
            : ERROR_CODE.ErrWeaponInvalid);
        Hear<EquipParts>(GAME_CMD.GateCmdEquipParts, (player, m) => Loadout.Fits(m.WeaponId, m.Parts)
            ? Change(player, own => own.Parts[Loadout.Plain(m.WeaponId)] = [.. m.Parts])
            : ERROR_CODE.ErrWeaponPartsTypeInvalid);
        Hear<ChangeShowAction>(GAME_CMD.GateCmdChangeShowAction, (player, m) => m.ShowActionList.Count <= MostEmotes && m.ShowActionList.All(Loadout.IsEmote)
            ? Change(player, own => own.Emotes = [.. m.ShowActionList])
            : ERROR_CODE.ErrActionShowCountLimit);
        Hear<ChangeRavlenBuff>(GAME_CMD.GateCmdChangeRavlenBuff, (player, m) => Loadout.IsPlan(m.PlanList)
            ? Change(player, own => own.Ravlen = [.. m.PlanList])
            : ERROR_CODE.ErrRavlenBuffCountInvalid);
    }

    static UserDetailRsp Describe(Player? of) => of is null ? new UserDetailRsp() : new UserDetailRsp
    {
        UID = of.Uid,
        NickName = of.Name,
        Level = of.Level,
        UseCharacter = Loadout.Fighter(of.Profile),
        AvatarUrl = of.Face,
        LastLoginTime = of.Profile.LastSeen,
        SeasonRecordList = { new SeasonRecord { WinCount = of.Profile.Wins, Kill = of.Profile.Kills, TotalNumberCount = of.Profile.Battles } },
    };

    // The team sees at once what somebody has changed.
    ERROR_CODE Change(Player player, Action<Profile> change)
    {
        Profile own = player.Profile;
        int outfit = Loadout.Outfit(own), gun = Loadout.Gun(own);
        change(own);
        accounts.Changed(player);
        if (outfit != Loadout.Outfit(own))
            player.Team?.Tell(GAME_CMD.GateCmdChangeCharacterPush, new ChangeCharacterPush { Uid = player.Uid, CharacterId = Loadout.Fighter(own), CharacterModelId = Loadout.Outfit(own) });
        if (gun != Loadout.Gun(own))
            player.Team?.Tell(GAME_CMD.GateCmdChangeWeaponPush, new ChangeWeaponPush { Uid = player.Uid, WeaponId = Loadout.Gun(own) });
        return ERROR_CODE.Success;
    }
}
