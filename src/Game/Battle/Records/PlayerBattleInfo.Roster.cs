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
        SetCourse(told, new PlayerInfo
        {
            Camp = BattleData.Instance.GetInitialCamp(Camp), Status = (int)PlayerBattleStatus.None, IsLeader = ledAtFirst ?? IsLeader, FollowParachut = true, RevivePosition = new ReVector3(),
        });
        return told;
    }

    /// <summary>
    /// Takes that over. What it doesn't carry, such as kills, stays; and of somebody who is known already, whatever the frames change, as the server
    /// has run more of them.
    /// </summary>
    internal void TakeRoster(PlayerInfo told, bool isKnown)
    {
        if (isKnown)
            SetCourse(told = told.Clone(), ToRoster());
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

    /// <summary>Sets what the frames of a battle change.</summary>
    static void SetCourse(PlayerInfo told, PlayerInfo to)
    {
        (told.Camp, told.Status, told.IsLeader, told.FollowParachut) = (to.Camp, to.Status, to.IsLeader, to.FollowParachut);
        (told.IsRevenge, told.RevengeTargetPvpId, told.RevengeStartFrameId) = (to.IsRevenge, to.RevengeTargetPvpId, to.RevengeStartFrameId);
        (told.ReviveTime, told.RevivePosition, told.BattleCoinCount) = (to.ReviveTime, to.RevivePosition, to.BattleCoinCount);
        told.OutsideItems.Clear();
        told.OutsideItems.Add(to.OutsideItems);
    }
}
