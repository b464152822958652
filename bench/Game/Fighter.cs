using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Objects;
using LastCamp.Game.Ui;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Plays a battle royale by mouse and keys as somebody does who has just learned them: he arms himself, shoots at whom he sees, and keeps to his mates and the ring.</summary>
sealed class Fighter(InputFrame hands)
{
    const float Sight = 70, NearMate = 8;
    const int Habit = 30, Stuck = 45;

    static ReadOnlySpan<Key> Held => [Key.W, Key.A, Key.D, Key.Space, Key.E, Key.D4, Key.Enter];

    readonly Pilot pilot = new(hands);
    V3 was;
    int frame, still;

    /// <summary>What he does in the next frame.</summary>
    public void Next()
    {
        frame++;
        foreach (Key key in Held)
            hands.Keys.Remove(key);
        hands.Buttons.Clear();
        bool isHabit = frame % Habit == 0;
        // The golden button is the best way on.
        if (isHabit && Node.Find("Death"))
            hands.Keys.Add(Key.Enter);
        if (ObjManager.MyPlayer is not { } own || own.IsDeadState() || !Input.CursorLocked)
            return;
        HudValues seen = HudValues.Read();
        if (own.weaponSystem.hasGun() && FindRival(own) is { } rival)
            Shoot(rival);
        else
            Roam(own, seen);
        if (isHabit && seen.Royale.FindCount > 0)
            hands.Keys.Add(Key.E);
        else if (isHabit && seen.Royale.Healing > 0 && seen.Watched.Health < seen.Watched.HealthMax)
            hands.Keys.Add(Key.D4);
    }

    void Shoot(Player rival)
    {
        if (pilot.Face(Chest(rival)))
            hands.Buttons.Add(MouseButton.Left);
        hands.Keys.Add(frame / Habit % 2 == 0 ? Key.A : Key.D);
    }

    void Roam(Player own, HudValues seen)
    {
        V3 at = own.nodeTrans.Position;
        V3? goal = seen.Ring is { Known: true, Away: > 0 } ring ? new V3(ring.SafeX, at.Y, ring.SafeZ) : own.weaponSystem.hasGun() ? null : NearestGun(at);
        for (int i = 0; goal is null && i < seen.MateCount; i++)
        {
            HudFighter mate = seen.Mate(i);
            if (!mate.Out && SimMath.Length(new V3(mate.X - at.X, 0, mate.Z - at.Z)) > NearMate)
                goal = new V3(mate.X, at.Y, mate.Z);
        }
        goal ??= NearestRival(own, at);
        if (goal is not { } place)
            return;
        pilot.Go(place, 1);
        still = SimMath.Length(at - was) < 0.02f ? still + 1 : 0;
        was = at;
        // Over what stands in the way, or around it.
        if (still > Stuck / 3)
            hands.Keys.Add(Key.Space);
        if (still > Stuck)
            hands.Keys.Add(frame / Stuck % 2 == 0 ? Key.A : Key.D);
    }

    static V3? NearestGun(V3 at) => ObjManager.Instance.GetWeaponOnList().Where(static w => w.chkCanPickUp()).Select(static w => w.nodeTrans.Position)
        .OrderBy(place => SimMath.Length(place - at)).Cast<V3?>().FirstOrDefault();

    /// <summary>In a small map somebody is always near enough to be looked for.</summary>
    static V3? NearestRival(Player own, V3 at) => ObjManager.Instance.GetCharOnList().Where(p => p.charData.camp != own.charData.camp && !p.IsDeadState())
        .Select(static p => p.nodeTrans.Position).OrderBy(place => SimMath.Length(place - at)).Cast<V3?>().FirstOrDefault(place => SimMath.Length(place!.Value - at) < Sight);

    static Player? FindRival(Player own)
    {
        V3 eye = Chest(own);
        return ObjManager.Instance.GetCharOnList().Where(p => p.charData.camp != own.charData.camp && !p.IsDeadState() && SimMath.Length(p.nodeTrans.Position - eye) < Sight)
            .Where(p => Sees(eye, Chest(p))).MinBy(p => SimMath.Length(p.nodeTrans.Position - eye));
    }

    static V3 Chest(Player player) => player.nodeTrans.Position + new V3(0, 1.2f, 0);

    static bool Sees(V3 eye, V3 place) => !PhysicsHelper.Linecast(eye, place, LayerHelper.GetItemGroundLayerMask());
}
