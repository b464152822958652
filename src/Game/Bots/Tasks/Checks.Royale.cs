namespace LastCamp.Game.Bots;

static partial class Checks
{
    const float SafeWithin = 7, SafeSpread = 4, RunSpeed = 6, CrateReach = 3, Apart = 4, Company = 30, Stroll = 20, Lead = 12, Field = 50;
    const int Wounded = 70;

    /// <summary>What only a battle royale asks for: jumping off, keeping ahead of the zone, air drops, and a squad that stays together.</summary>
    static Check[] RoyaleSteps =>
    [
        new("Parachuting_AI", static (b, _) =>
        {
            if (b.Info is not { } info)
                return true;
            // In the first jump a team follows its leader.
            bool follows = info is { DiedTimes: < 1, IsLeader: false, FollowParachut: true } && ObjManager.Instance.GetAliveTeammateCount(b.charData.PvpId) >= 2;
            if (!follows)
                b.GetCmdPart().On_KeyState(GameEnum.KeyInput.Parachuting, 0, 0);
            return true;
        }),
        new("FindSecurityZonesPos_AI", static (b, _) =>
        {
            V3 at = b.trans.Position;
            if (PoisonCircleManager.Instance is not { FirstCircle: { } zone } zones || zones.InCircle(at))
                return false;
            V3 beside = PersonWith(b) is { } person ? Beside(person, b) : at;
            b.charData.AFC_Pos = zones.InCircle(beside) ? beside : OnFoot(zone.getSecurityZonesPoint(at, SafeWithin, SafeSpread));
            return true;
        }),
        new("FindNextCirclePos", static (b, hurry) =>
        {
            V3 at = b.trans.Position;
            if (!RingCalls(at, hurry) || PoisonCircleManager.Instance is not { FirstCircle: { } zone } zones)
                return false;
            Player? person = PersonWith(b);
            // Whoever plays with people leaves when they do, and stays beside them.
            if (person is not null && (!zones.InNextCircle(person.trans.Position) || SimMath.Distance(person.trans.Position, at) < Stroll))
                return false;
            b.charData.AFC_Pos = person is null || HasTriedInVain(b, person)
                ? OnFoot(zone.getSecurityZonesPoint(at, SafeWithin, zone.InnerRadius * 0.6f)) : Beside(person, b);
            return true;
        }) { Setting = "hurry", Usual = 1 },
        new("AirDropNearChk", static (b, most) =>
        {
            foreach (BattleBuilding building in ObjManager.Instance.GetBuildingOnList())
            {
                if (building is not AirBox crate || crate.boxItemList.Count == 0 || b.charData.AI_SearchedPointInsIdDic.ContainsKey(crate.getBuildingPvpId())
                    || SimMath.Distance(crate.trans.Position, b.trans.Position) > most || !IsWithSquad(b, crate.trans.Position) || PoisonCircleManager.Instance?.InCircle(crate.trans.Position) == false)
                    continue;
                b.charData.AFC_Pos = crate.trans.Position;
                if (SimMath.Distance(crate.trans.Position, b.trans.Position) < CrateReach)
                    b.charData.AI_SearchedPointInsIdDic[crate.getBuildingPvpId()] = true;
                return true;
            }
            return false;
        }) { Setting = "distance", Usual = 150 },
        // Rivals without a gun look for one wherever it lies.
        new("FarFromSquadChk", static (b, most) =>
            LeaderOf(b) is { } leader && (IsMateOfPeople(b) ? Joins(b, leader, Reach(b, leader)) : b.weaponSystem.hasGun() && Joins(b, leader, most)))
            { Setting = "distance", Usual = 45 },
        new("LeftBehindChk", static (b, most) => IsMateOfPeople(b) && LeaderOf(b) is { } leader && Joins(b, leader, most)) { Setting = "distance", Usual = 12 },
        // Whoever had to fight on his way to somebody, or to see to his wounds, goes on to him.
        new("VisitsChk", static (b, _) =>
        {
            List<Player> all = ObjManager.Instance.GetCharOnList();
            for (int i = 0; i < all.Count; i++)
            {
                if (all[i].aiPlayerSeekToAtkMe != b)
                    continue;
                b.FocusTarget = all[i];
                return true;
            }
            return false;
        }),
        // Mates of people help each other beside them. The way leads to the mate first.
        new("MateFightsChk", static (b, most) =>
        {
            if (!IsMateOfPeople(b))
                return false;
            foreach (Player mate in new Squad(b))
            {
                if (mate == b || !IsUp(mate) || !IsWithSquad(b, mate.trans.Position) || EnemyOf(mate, b.trans.Position, most) is not { } enemy)
                    continue;
                b.FocusTarget = enemy;
                b.charData.AFC_Pos = Beside(mate, b);
                return true;
            }
            return false;
        }) { Setting = "distance", Usual = 150 },
        new("NeedyMateChk", static (b, most) =>
        {
            if (!CanGiveMedicine(b))
                return false;
            foreach (Player mate in new Squad(b))
            {
                if (!IsUp(mate) || !LacksMedicine(mate) || SimMath.Distance(mate.trans.Position, b.trans.Position) > most)
                    continue;
                b.charData.AFC_Pos = mate.trans.Position;
                return true;
            }
            return false;
        }) { Setting = "distance", Usual = 40 },
        new("AtEaseChk", static (b, _) => IsAtEase(b)),
        new("GiveMedicine", static (b, _) =>
        {
            b.GetBagPart().GiveDrug(GameEnum.ItemType.Drug_Healing);
            return true;
        }),
        new("HelpReiveByGold_AI", static (b, _) =>
        {
            if (BattleLogic_BattleRoyale.Fight is not { } fight || CampOf(b) is not { } camp)
                return false;
            foreach (PlayerBattleInfo fallen in camp.players.Values)
            {
                if (!fallen.isNeedHelpRevive || !fight.SelectRevengeAndAddRevive(fallen.PvpId, b.charData.PvpId))
                    continue;
                DebugLog.Log("A bot pays for a mate's return:", b.charData.PvpId, fallen.PvpId);
                return true;
            }
            return false;
        }),
        new("TakeBetterGun", static (b, _) =>
        {
            WeaponSystem arms = b.weaponSystem;
            if (b.charData.aIState == GameEnum.AIState.Attack || !arms.hasTwoGun() || !b.canPickAction())
                return false;
            int worse = Quality(arms.getWeaponByPos(2)!) < Quality(arms.getWeaponByPos(1)!) ? 2 : 1;
            if ((Better(b, b.canPickUpChestItemList, worse) ?? Better(b, b.canPickUpList, worse)) is not { } gun)
                return false;
            // What is in the hands is given for it.
            if (arms.UseActivePos != worse)
                b.GetCmdPart().On_KeyState(GameEnum.KeyInput.CgWeapon, worse, 0);
            else
                b.GetCmdPart().On_KeyState(GameEnum.KeyInput.PickUp, gun.getItemPvpId(), 0);
            return true;
        }),
    ];

    /// <summary>Whom a bot keeps to: the first of its squad who stands. He himself keeps to nobody.</summary>
    internal static Player? LeaderOf(Player b)
    {
        foreach (Player mate in new Squad(b))
        {
            if (IsUp(mate) && mate.charData.currentBaseAction is not GameEnum.ActionLabel.Parachuting)
                return mate == b ? null : mate;
        }
        return null;
    }

    /// <summary>Whether a bot has just left for the ring by way of this person and hasn't come to him. It should go another way.</summary>
    static bool HasTriedInVain(Player b, Player person) =>
        b.charData.aIState == GameEnum.AIState.BattleRoyaleGoToSecurityZones && SimMath.Distance(b.charData.AFC_Pos, person.trans.Position) < 2 * Apart;

    /// <summary>The person to whom a bot keeps.</summary>
    static Player? PersonWith(Player b) => LeaderOf(b) is { charData.Is_AI: false } person ? person : null;

    static Player? EnemyOf(Player mate, V3 from, float most)
    {
        foreach (Player enemy in ObjManager.Instance.GetCharOnList())
        {
            if (enemy.charData.camp != mate.charData.camp && IsUp(enemy) && SimMath.Distance(enemy.trans.Position, from) < most && Fight(mate, enemy))
                return enemy;
        }
        return null;
    }

    /// <summary>Two fight when one has hurt the other, and from the first shot on.</summary>
    static bool Fight(Player mate, Player enemy) =>
        (mate.charData.isInBattle && (mate.charData.HurtDic.ContainsKey(enemy.charData.PvpId) || enemy.charData.HurtDic.ContainsKey(mate.charData.PvpId)))
        || Attacks(mate, enemy) || FiresAt(mate, enemy) || FiresAt(enemy, mate);

    static bool FiresAt(Player shooter, Player victim)
    {
        const float Range = 150, Aside = 5;
        Node eye = shooter.cameraCtrl.Node;
        return shooter.charData.Btn_Fire && MyMath.withinSight(victim.RuleBone(HumanBone.UpperChest), eye.Position, eye.Forward, Range, Aside) > 0;
    }

    /// <summary>
    /// Whether a mate of people hears from the others where an enemy is, and needn't look for him: on the Island they help each other. Whoever is on
    /// his way to lift somebody up leaves him to them.
    /// </summary>
    internal static bool IsCalledOut(Player b, Player enemy)
    {
        if (!Royale || b.RescuePvpId != 0 || !IsMateOfPeople(b))
            return false;
        foreach (Player mate in new Squad(b))
        {
            if (Fight(mate, enemy))
                return true;
        }
        return false;
    }

    internal static bool IsMateOfPeople(Player b) => CampOf(b) is { HasPeople: true };

    /// <summary>Nothing hurries whoever is armed and beside the person he plays with.</summary>
    internal static bool IsAtEase(Player b) =>
        b.weaponSystem.hasGun() && !b.charData.isInBattle && IsMateOfPeople(b) && LeaderOf(b) is { charData.isInBattle: false } leader
        && !Runs(leader) && SimMath.Distance(leader.trans.Position, b.trans.Position) < Stroll;

    /// <summary>How far the mates of people go from them: farther for a gun, or for rounds when they have none left.</summary>
    static float Leash(Player b) => CanShoot(b, 0) ? Company : 2 * Company;

    /// <summary>
    /// How far the mates of people are when they turn back to them. The way to a find beside them, or to a gun or rounds for whoever has none, may
    /// lead round a house or a cliff; and whoever has turned back comes near, or he would soon be called again.
    /// </summary>
    static float Reach(Player b, Player leader)
    {
        float leash = Leash(b), goal = SimMath.Distance(b.charData.AFC_Pos, leader.trans.Position);
        if (b.charData.currentItemPointID != 0 || (goal > 2 * Apart && !CanShoot(b, 0)))
            return goal < leash + Apart ? leash + Company : leash;
        return goal < 2 * Apart ? leash / 2 : leash;
    }

    static bool LacksMedicine(Player b) => b.charData.HPCur <= Wounded && !b.GetBagPart().HasDrugHealing();

    internal static bool IsUp(Player b) => b.charData.serverDead == GameEnum.CharDeadState.Live && !b.IsDeadState();

    static bool CanGiveMedicine(Player b) => IsUp(b) && b.charData.HPCur > Wounded && b.GetBagPart().HasDrugHealing();

    /// <summary>Whether a bot may go for what lies there: the mates of a person stay with him.</summary>
    internal static bool IsWithSquad(Player b, V3 place) =>
        !IsMateOfPeople(b) || LeaderOf(b) is not { } leader || SimMath.Distance(Ahead(leader), place) < Leash(b);

    /// <summary>Whether a bot who is so far from his leader goes to him, which he doesn't where the ring would call him back.</summary>
    static bool Joins(Player b, Player leader, float away)
    {
        V3 there = leader.trans.Position;
        if (SimMath.Distance(Ahead(leader), b.trans.Position) < away || PoisonCircleManager.Instance?.InCircle(there) == false || (leader.charData.Is_AI && RingCalls(there, 1)))
            return false;
        b.charData.AFC_Pos = Beside(leader, b);
        return true;
    }

    static bool Runs(Player leader) => leader.charData is { isMoving: true, isDashing: true };

    /// <summary>Where somebody is to be met: whoever runs is soon farther on.</summary>
    static V3 Ahead(Player leader) =>
        Runs(leader) ? leader.trans.Position + SimMath.Normalize(leader.charData.dirPos with { Y = 0 }) * Lead : leader.trans.Position;

    /// <summary>Each has a side of his own, beside or behind the leader: nobody stands in another, or before his gun.</summary>
    static V3 Beside(Player leader, Player b)
    {
        V3 ahead = SimMath.Normalize(leader.trans.Forward with { Y = 0 });
        V3 beside = Ahead(leader) + SimMath.Euler(0, ((b.Info?.OrderInTeam ?? 0) + 1) * 72, 0) * ahead * Apart;
        return NavMesh.Nearest(beside, Runs(leader) ? Apart : Apart - 1, out V3 place) ? place : leader.trans.Position;
    }

    /// <summary>Whether it is time to go from here to the next circle: the farther away, the earlier.</summary>
    static bool RingCalls(V3 at, float hurry)
    {
        if (PoisonCircleManager.Instance is not { FirstCircle: { Status: not PoisonCircleStatus.None } zone } zones || zones.InNextCircle(at))
            return false;
        float far = MathHelper.HorizontalDistance(at, zone.InnerCenter) - zone.InnerRadius;
        return zone.Status != PoisonCircleStatus.Stay || zone.StatusRestTime <= hurry * far / RunSpeed;
    }

    static int Quality(Item gun) => (int)gun.itemData.itemQuality;

    static Gun? Better(Player b, List<Item> offered, int worse)
    {
        if (b.weaponSystem.getGunByPos(worse) is not { } held || b.weaponSystem.getGunByPos(3 - worse) is not { } kept)
            return null;
        foreach (Item item in offered)
        {
            if (item is Gun gun && IsBetter(gun, held, kept) && gun.chkCanPickUp() && SimMath.Distance(gun.trans.Position, b.trans.Position) < CrateReach)
                return gun;
        }
        return null;
    }

    /// <summary>Quality counts, but one of the two guns should shoot across a field.</summary>
    static bool IsBetter(Gun found, Gun held, Gun kept)
    {
        bool isFar = Shoots(found, Field);
        return !Shoots(kept, Field) && isFar != Shoots(held, Field) ? isFar : Quality(found) > Quality(held);
    }

    /// <summary>The nearest place on foot to a point of the map of which only the way from above is known.</summary>
    internal static V3 OnFoot(V3 point)
    {
        const float Sky = 400, Aside = 80;
        if (Physics.Ray(point with { Y = Sky }, new V3(0, -1, 0), out Hit ground, 2 * Sky, LayerHelper.GetGroundLayerMask()))
            point = ground.Point;
        return NavMesh.Nearest(point, Aside, out V3 place) ? place : point;
    }
}
