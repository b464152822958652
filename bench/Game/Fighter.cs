using LastCamp.Game;
using LastCamp.Game.Combat;
using LastCamp.Game.Controls;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Objects;
using LastCamp.Game.Ui;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>
/// Plays a battle royale by mouse and keys as somebody does who knows them: he arms himself, shoots at whom he sees, looks after his wounds,
/// takes what lies near, joins his mates in their fights, lifts them up, and keeps to them and the ring. A newcomer does the same, but he goes on
/// looting while his mates fight or lie downed, overlooks whom he doesn't face, is slow to react and to turn, aims beside, mostly stands while he
/// shoots, never sprints, stops to look round, and forgets his skills.
/// </summary>
sealed class Fighter(InputFrame hands, bool isNew = false)
{
    const float Sight = 70, FarSight = 140, LiftReach = 1.2f, NearMate = 8, FarMate = 40, LootRange = 30, AimRange = 12, AStep = 2, AHouse = 7;
    const float Hurt = 0.75f, InDanger = 0.6f;
    const int Habit = 30, Stuck = 45, Soon = 4, LongestLoot = 240, LongestHealing = 200;

    // A hand calms down after so many frames, to such a share of its trembling.
    const int CalmsDown = 60;
    const float Calmed = 0.45f;

    // Of newcomers: metres, degrees, and frames
    const float ShortSight = 50, HalfView = 38;
    const int LooksRound = 360, Glance = 60;

    /// <summary>How somebody aims: frames before he does, the share of the way to a rival that he makes up in each, degrees, mouse units a frame, and metres beside him that seem good enough.</summary>
    readonly record struct Hand(int Reaction, float Lag, float Trembling, float Fastest, float Careless);

    static readonly Hand Practised = new(4, 0.5f, 0.8f, 12, 0.4f), Clumsy = new(18, 0.15f, 2.6f, 3, 1.2f);

    static ReadOnlySpan<Key> Held => [Key.W, Key.A, Key.D, Key.Space, Key.E, Key.D1, Key.D2, Key.D4, Key.D5, Key.R, Key.Q, Key.Z, Key.F, Key.LeftShift, Key.Enter];

    readonly Pilot pilot = new(hands);
    readonly HashSet<int> tried = [], taken = [];
    V3 was, left, aside, followed;
    Player? noticed;
    int noticedAt, frame, still, leftAt, detour, looting, lootId, healing;

    /// <summary>What he does in the next frame.</summary>
    public void Next()
    {
        frame++;
        foreach (Key key in Held)
            hands.Keys.Remove(key);
        hands.Buttons.Clear();
        bool isHabit = frame % Habit == 0;
        if (ParachutingManager.Instance is { Parachutable: true, Ship: { } ship } && ObjManager.MyPlayer?.GetCurStateID() == GameEnum.CharState.Char_AirShip)
        {
            // Anywhere on the way: he knows no place yet.
            double wish = new Random((int)(ship.StartPosition.X * 7 + ship.StartPosition.Z * 13)).NextDouble();
            if (isHabit && ship.MovedTime > SimMath.Lerp(ship.ParachutingStartTime, ship.ParachutingEndTime, (float)wish))
                hands.Keys.Add(Key.F);
        }
        // The golden button is the best way on.
        if (isHabit && Node.Find("Death"))
            hands.Keys.Add(Key.Enter);
        if (ObjManager.MyPlayer is not { } own || own.IsDeadState() || !Input.CursorLocked)
            return;
        HudValues seen = HudValues.Read();
        // The ring hurts more than rivals do.
        Player? rival = own.weaponSystem.hasGun() && !seen.Watched.Down && !seen.Ring.Outside ? FindRival(own) : null;
        bool loads = own.charData.currentUpLayerAction == GameEnum.ActionLabel.Reloading;
        if (own.weaponSystem.hasGun() && !loads && (isHabit || (!isNew && frame % Soon == 0 && seen is { HoldsGun: true, Magazine: 0 })))
            MakeReady(seen, rival is not null);
        if (rival is not null)
        {
            if (isNew)
                Fumble(own, rival);
            else
                Shoot(own, rival, seen, isHabit);
            // Whoever aims stops loading.
            if (loads)
                hands.Buttons.Clear();
            return;
        }
        noticed = null;
        if (own.charData.currentBaseAction == GameEnum.ActionLabel.Rescue)
            return;
        if (Recovers(seen, isHabit) || (isNew && !seen.Ring.Outside && frame % LooksRound < Glance))
            return;
        if (!isNew && !seen.Ring.Outside && own.weaponSystem.hasGun() && LiftsUp(own, isHabit))
            return;
        Roam(own, seen);
        if (isHabit && !isNew && hands.Keys.Contains(Key.W) && !own.charData.isDashing)
            hands.Keys.Add(Key.LeftShift);
        // Whatever he lays down for something else isn't worth the swap back.
        if (isHabit && seen.Royale.FindCount > 0 && taken.Add(seen.Royale.Find(0).PvpId))
            hands.Keys.Add(Key.E);
    }

    /// <summary>Takes a gun in hand that has rounds, and loads it in good time, though in a fight only when it is empty.</summary>
    void MakeReady(HudValues seen, bool fights)
    {
        if (!seen.HoldsGun)
            hands.Keys.Add(Key.D1);
        else if (seen is { Magazine: 0, Reserve: 0 })
            hands.Keys.Add(seen.Slot == 1 ? Key.D2 : Key.D1);
        else if ((fights ? seen.Magazine == 0 : seen.ShortOfRounds) && seen.Reserve != 0)
            hands.Keys.Add(Key.R);
    }

    void Shoot(Player own, Player rival, HudValues seen, bool isHabit)
    {
        float away = Aim(own, rival, Practised);
        if (away > AimRange)
            hands.Buttons.Add(MouseButton.Right);
        hands.Keys.Add(frame / Habit % 2 == 0 ? Key.A : Key.D);
        if (isHabit && seen.Watched.Health < seen.Watched.HealthMax * InDanger)
            hands.Keys.Add(seen is { Charge: >= 1, UltimateWait: <= 0 } ? Key.Z : Key.Q);
    }

    void Fumble(Player own, Player rival)
    {
        float away = Aim(own, rival, Clumsy);
        if (away > AimRange * 2)
            hands.Buttons.Add(MouseButton.Right);
        if (away > 0 && frame / CalmsDown % 3 == 0)
            hands.Keys.Add(frame / CalmsDown % 2 == 0 ? Key.A : Key.D);
    }

    /// <summary>Follows a rival, and fires as soon as he is near enough to the middle.</summary>
    /// <returns>How far away he is; 0 before the hand has moved.</returns>
    float Aim(Player own, Player rival, Hand hand)
    {
        healing = 0;
        V3 chest = Chest(rival);
        if (noticed != rival)
            (noticed, noticedAt, followed) = (rival, frame, chest);
        followed += (chest - followed) * hand.Lag;
        int since = frame - noticedAt;
        if (since < hand.Reaction)
            return 0;
        float away = SimMath.Distance(own.nodeTrans.Position, chest);
        float beside = away * MathF.Tan(hand.Trembling * MathF.PI / 180) * (since < CalmsDown ? 1 : Calmed);
        V3 across = SimMath.Normalize(V3.Cross(V3.UnitY, chest - own.nodeTrans.Position));
        pilot.Face(followed + (across * MathF.Sin(frame * 0.13f) + V3.UnitY * (MathF.Sin(frame * 0.09f + 1) / 2)) * beside);
        hands.MouseMove = V2.Clamp(hands.MouseMove, new V2(-hand.Fastest), new V2(hand.Fastest));
        if (Pilot.Eye is { } eye && MissOf(eye, followed) < hand.Careless)
            hands.Buttons.Add(MouseButton.Left);
        return away;
    }

    /// <summary>Stands still while he binds his wounds or mends his armour, and not for ever.</summary>
    bool Recovers(HudValues seen, bool isHabit)
    {
        bool isHurt = seen.Royale.Healing > 0 && seen.Watched.Health < seen.Watched.HealthMax * Hurt;
        bool isDented = seen.Royale.Mending > 0 && seen.Watched.Armour < seen.Watched.ArmourMax * Hurt;
        if (!isHurt && !isDented || seen.Watched.Down || seen.Ring.Outside || healing > LongestHealing)
        {
            healing = isHurt || isDented ? healing - 1 : 0;
            return false;
        }
        healing++;
        if (isHabit)
            hands.Keys.Add(isHurt ? Key.D4 : Key.D5);
        return true;
    }

    /// <summary>Goes to the nearest downed mate and kneels beside him.</summary>
    bool LiftsUp(Player own, bool isHabit)
    {
        V3 at = own.nodeTrans.Position;
        Player? mate = ObjManager.Instance.GetCharOnList().Where(p => p != own && p.charData.camp == own.charData.camp && IsDown(p) && !p.IsDeadState()
            && p.charData.currentBaseAction != GameEnum.ActionLabel.BeRescued).MinBy(p => SimMath.Distance(p.nodeTrans.Position, at));
        if (mate is null || SimMath.Distance(mate.nodeTrans.Position, at) is var away && away > Sight)
            return false;
        if (away > LiftReach)
            Go(mate.nodeTrans.Position, at);
        else if (isHabit)
            hands.Keys.Add(Key.E);
        return true;
    }

    void Roam(Player own, HudValues seen)
    {
        V3 at = own.nodeTrans.Position;
        V3? goal = seen.Ring is { Known: true, Away: > 0 } ring ? new V3(ring.SafeX, at.Y, ring.SafeZ) : own.weaponSystem.hasGun() ? null : NearestGun(at);
        V3? mate = NearestMate(at, seen);
        float away = mate is { } he ? SimMath.Distance(he, at) : 0;
        goal ??= isNew ? null : FightOfMates(own, at);
        goal ??= away > FarMate ? mate : NearestLoot(at) ?? (away > NearMate ? mate : NearestRival(own, at, static (_, _) => true));
        if (goal is { } place)
            Go(place, at);
    }

    /// <summary>Goes on towards a place, over and round what stands in the way.</summary>
    void Go(V3 place, V3 at)
    {
        if (frame < detour)
        {
            pilot.Walk(aside, 0);
            return;
        }
        pilot.Go(place, 1);
        still = SimMath.Length(at - was) < 0.02f ? still + 1 : 0;
        was = at;
        if (still > Stuck / 3)
            hands.Keys.Add(Key.Space);
        if (still > Stuck)
            hands.Keys.Add(frame / Stuck % 2 == 0 ? Key.A : Key.D);
        if (SimMath.Distance(at, left) > AHouse)
            (left, leftAt) = (at, frame);
        if (frame - leftAt <= Stuck * 5)
            return;
        // Who stands on a roof above the place has to leave it first.
        (detour, leftAt) = (frame + Stuck * 2, frame);
        (float x, float z) = MathF.SinCos(frame);
        aside = at + new V3(x, 0, z) * Sight;
    }

    static V3? NearestMate(V3 at, HudValues seen)
    {
        V3? nearest = null;
        for (int i = 0; i < seen.MateCount; i++)
        {
            HudFighter mate = seen.Mate(i);
            var place = new V3(mate.X, at.Y, mate.Z);
            if (!mate.Out && (nearest is not { } best || SimMath.Distance(place, at) < SimMath.Distance(best, at)))
                nearest = place;
        }
        return nearest;
    }

    static V3? NearestGun(V3 at) => ObjManager.Instance.GetWeaponOnList().Where(static w => w.chkCanPickUp()).Select(static w => w.nodeTrans.Position)
        .OrderBy(place => SimMath.Length(place - at)).Cast<V3?>().FirstOrDefault();

    /// <summary>What heals, mends or loads, or a box that may hold it; nothing that he has gone for in vain.</summary>
    V3? NearestLoot(V3 at)
    {
        IEnumerable<ObjBase> items = ObjManager.Instance.GetItemOnList().Where(static item => item.chkCanPickUp()
            && item.itemType is GameEnum.ItemType.Drug_Healing or GameEnum.ItemType.Drug_Armoring or GameEnum.ItemType.Bullet or GameEnum.ItemType.Armor);
        IEnumerable<ObjBase> boxes = ObjManager.Instance.GetBuildingOnList().Where(static box => box is ChestBox && !box.isDead);
        ObjBase? next = items.Concat(boxes).Where(thing => !tried.Contains(thing.nodeTrans.Id) && SimMath.Distance(thing.nodeTrans.Position, at) < LootRange)
            .MinBy(thing => SimMath.Distance(thing.nodeTrans.Position, at));
        if (next is null)
            return null;
        looting = next.nodeTrans.Id == lootId ? looting + 1 : 0;
        lootId = next.nodeTrans.Id;
        // A box stays where it is when it has been emptied.
        if (looting > LongestLoot || (next is ChestBox && SimMath.Distance(next.nodeTrans.Position, at) < AStep && looting % Habit == 0))
            tried.Add(lootId);
        return next.nodeTrans.Position;
    }

    /// <summary>In a small map somebody is always near enough to be looked for.</summary>
    static V3? NearestRival(Player own, V3 at, Func<Player, Player, bool> counts) => ObjManager.Instance.GetCharOnList()
        .Where(p => p.charData.camp != own.charData.camp && !p.IsDeadState() && counts(own, p))
        .Select(static p => p.nodeTrans.Position).OrderBy(place => SimMath.Length(place - at)).Cast<V3?>().FirstOrDefault(place => SimMath.Length(place!.Value - at) < Sight);

    /// <summary>Their shots tell him: first to the mate, then on towards whom he fights.</summary>
    static V3? FightOfMates(Player own, V3 at)
    {
        Player? mate = ObjManager.Instance.GetCharOnList().Where(p => p != own && p.charData.camp == own.charData.camp && p.charData.isInBattle && !IsDown(p) && !p.IsDeadState())
            .MinBy(p => SimMath.Distance(p.nodeTrans.Position, at));
        if (mate is null || SimMath.Distance(mate.nodeTrans.Position, at) > Sight)
            return null;
        return SimMath.Distance(mate.nodeTrans.Position, at) > NearMate ? mate.nodeTrans.Position : NearestRival(own, at, IsFoughtByMates);
    }

    static bool IsFoughtByMates(Player own, Player rival) => !IsDown(rival) && ObjManager.Instance.GetCharOnList().Exists(mate => mate.charData.camp == own.charData.camp
        && !mate.IsDeadState() && (mate.charData.HurtDic.ContainsKey(rival.charData.PvpId) || rival.charData.HurtDic.ContainsKey(mate.charData.PvpId)));

    /// <summary>The nearest whom he sees; those who lie downed can wait. Whoever knows the game also finds those who hit him from afar.</summary>
    Player? FindRival(Player own)
    {
        V3 eye = Chest(own);
        float range = isNew ? ShortSight : Sight;
        return ObjManager.Instance.GetCharOnList().Where(p => p.charData.camp != own.charData.camp && !p.IsDeadState()
                && SimMath.Length(p.nodeTrans.Position - eye) < (!isNew && own.charData.HurtDic.ContainsKey(p.charData.PvpId) ? FarSight : range))
            .Where(p => !isNew || p == noticed || IsInView(p) || own.charData.HurtDic.ContainsKey(p.charData.PvpId))
            .Where(p => Sees(eye, Chest(p))).MinBy(p => SimMath.Length(p.nodeTrans.Position - eye) + (IsDown(p) ? Sight : 0));
    }

    static bool IsInView(Player rival) =>
        Pilot.Eye is { } eye && SimMath.Angle(Chest(rival) - eye.Position, eye.Forward) < HalfView;

    static bool IsDown(Player player) => player.charData.serverDead == GameEnum.CharDeadState.NearDead;

    static V3 Chest(Player player) => player.nodeTrans.Position + new V3(0, IsDown(player) ? 0.4f : 1.2f, 0);

    /// <summary>How far beside a place the crosshair points.</summary>
    static float MissOf(Node eye, V3 place)
    {
        V3 way = place - eye.Position;
        return SimMath.Length(way - eye.Forward * V3.Dot(way, eye.Forward));
    }

    static bool Sees(V3 eye, V3 place) => !PhysicsHelper.Linecast(eye, place, LayerHelper.GetItemGroundLayerMask());
}
