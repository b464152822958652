namespace LastCamp.Game.Battle;

// What the steps of the tutorial ask for. Its script says when.
public sealed partial class BattleLogic_Teach
{
    const int Rounds = 60;

    static Player? Pupil => Objects.GetCharacterByPvpId(Map.MypvpId);

    /// <summary>Puts a bot with a gun into the map. His level is that of <see cref="GameEnum.AILevel"/>.</summary>
    /// <returns>His battle id.</returns>
    public int AddFighter(int camp, int charId, int level, int gunId, V3 at, float yaw)
    {
        int pvpId = Map.getCharPvpId();
        if (CreateEnemy(NameOf(pvpId), camp, NameOf(pvpId), isAi: true, charId, pvpId) is not { } fighter)
            return 0;
        Place(fighter, at, yaw);
        fighter.EquipGunWeapon(gunId, Map.getItemPvpId(), WeaponSystem.GunPos);
        fighter.weaponSystem.UseWeaponPos(WeaponSystem.GunPos);
        // His mind has begun with the usual level.
        fighter.charData.AI_Level = level;
        AIManager.Instance.StartAI(fighter);
        return pvpId;
    }

    /// <summary>Puts somebody into the map who only stands there.</summary>
    /// <returns>His battle id.</returns>
    public int AddDummy(int charId, V3 at, float yaw)
    {
        int pvpId = Map.getCharPvpId();
        if (CreateEnemy(NameOf(pvpId), OtherCamp, NameOf(pvpId), isAi: false, charId, pvpId) is not { } dummy)
            return 0;
        Place(dummy, at, yaw);
        return pvpId;
    }

    /// <summary>Takes everybody but the player out of the map.</summary>
    public void SendOthersAway()
    {
        foreach (PlayerBattleInfo other in Data.players.Values.Where(static p => p.PvpId != Map.MypvpId).ToList())
        {
            AIManager.Instance.RemoveAI(other.PvpId);
            Objects.GetCharacterByPvpId(other.PvpId)?.recycleSelfImm();
            Data.RemovePlayer(other.UID);
        }
    }

    /// <summary>Gives the player a gun if he has none, and rounds for those he has.</summary>
    public void Arm(int gunId)
    {
        if (Pupil is not { } player)
            return;
        if (!player.weaponSystem.hasGun())
        {
            player.EquipGunWeapon(gunId, Map.getItemPvpId(), WeaponSystem.GunPos);
            player.weaponSystem.UseWeaponPos(WeaponSystem.GunPos);
        }
        foreach (Gun? gun in player.GetBagPart().GetGunList())
        {
            if (gun is not null && ExcelData.GunWp.Find(gun.getItemId()) is { } row)
                Give(row.BulletID, Rounds);
        }
    }

    /// <summary>Fills the player's bag up to so many of a thing.</summary>
    public void Give(int itemId, int count)
    {
        if (Pupil is not { } player)
            return;
        int missing = count - player.GetBagPart().GetItemCount(itemId);
        if (missing <= 0 || Objects.CreatItemById(itemId, null, Map.getItemPvpId()) is not { } item)
            return;
        item.itemData.setItemCount(missing);
        item.nodeTrans.Position = player.nodeTrans.Position;
        item.OnGround();
        player.GetBagPart().takeItem(item, false);
    }

    /// <summary>Sets how healthy the player is, from 0 to 1.</summary>
    public void Heal(float share)
    {
        if (Pupil is { charData: { } data })
            data.SetHp((int)(data.HpMax * share));
    }

    /// <summary>Lets the player use both skills at once.</summary>
    public void Charge()
    {
        if (Pupil?.GetSkillPart() is not { } skills)
            return;
        skills.ActiveSkill?.Reset();
        skills.ChargeUltimateSkill();
    }

    /// <summary>Brings the player back who has fallen.</summary>
    public void BringBack(V3 at, float yaw)
    {
        Pupil?.recycleSelfImm();
        Orders?.addCreatCharCmd(Map.MypvpId, OwnCamp, false, at, yaw, isRevive: false, isRenvge: false, WeaponId: 0);
        Pupil?.charData.UltimateSkillId = HeroUltimate;
    }

    /// <summary>The board of the shooting range nearest to a place. Some slide about there.</summary>
    public static Node? FindBoard(float x, float z)
    {
        List<Node> boards = [];
        Node.WithTag("DamageTarget", boards);
        return boards.MinBy(board => MathHelper.HorizontalDistance(board.Position, new V3(x, 0, z)));
    }

    static string NameOf(int pvpId) => pvpId.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
