namespace LastCamp.Game.Battle;

public sealed partial class PlayerBattleInfo
{
    bool? ledAtFirst; // none while the lead has not changed hands

    /// <summary>Makes this player the leader of his squad in the air, or one who follows.</summary>
    internal void TakeLead(bool leads)
    {
        ledAtFirst ??= IsLeader;
        IsLeader = leads;
        FollowParachut = !leads;
    }

    /// <summary>What the other peers of the battle need to know of this player.</summary>
    internal PlayerInfo ToRoster()
    {
        var told = new PlayerInfo { RoleID = CharacterID, WeaponMain01 = GetWeaponMain01(), SpecialWeapon = SpecialWeapon.ToRoster() };
        Save(told);
        foreach (WeaponBatInfo gun in GunList)
            told.GunList.Add(gun.ToRoster());
        foreach (PlayerBattleCharacterInfo owned in OwnerCharacterInfoDic.Values)
            told.CharacterInfoList.Add(owned.ToRoster());
        return told;
    }

    /// <summary>The same for somebody who runs the battle from its first frame: without what the frames have done to this player, as they will do it again.</summary>
    internal PlayerInfo ToFirstRoster()
    {
        PlayerInfo told = ToRoster();
        (told.Status, told.IsLeader, told.FollowParachut) = ((int)PlayerBattleStatus.None, ledAtFirst ?? IsLeader, true);
        (told.IsRevenge, told.RevengeTargetPvpId, told.RevengeStartFrameId) = (false, 0, 0);
        (told.ReviveTime, told.RevivePosition, told.BattleCoinCount) = (0, new ReVector3(), 0);
        told.OutsideItems.Clear();
        return told;
    }

    /// <summary>Takes that over. What it doesn't carry, such as kills, stays.</summary>
    internal void TakeRoster(PlayerInfo told)
    {
        Load(told);
        CharacterID = told.RoleID;
        SpecialWeapon = WeaponBatInfo.Of(told.SpecialWeapon);
        GunList.Clear();
        foreach (WeaponOne gun in told.GunList)
            GunList.Add(WeaponBatInfo.Of(gun));
        // Bots may carry a gun that no loadout holds.
        WeaponMain01 = GetWeaponByItemId(told.WeaponMain01) ?? (told.WeaponMain01 > 0 ? new WeaponBatInfo { WeaponId = told.WeaponMain01 } : null);
        foreach (CharacterOwnerInfo owned in told.CharacterInfoList)
            addOwnerCharacterInfoClient(owned);
    }
}
