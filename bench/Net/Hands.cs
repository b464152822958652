using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Bots;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>
/// Somebody at keyboard and mouse who walks to the next enemy and shoots at him, and meanwhile tries every key there is. Or he only moves about.
/// </summary>
sealed partial class Hands(uint seed, Reactions reactions, bool neverStill, bool roams)
{
    const double Rest = 1.2;

    /// <summary>How long somebody tries to get somewhere, and how long he then walks on.</summary>
    const double Patience = 30, Beyond = 5;

    /// <summary>Seconds of fighting between two errands.</summary>
    const double Fight = 12;

    /// <summary>Metres that somebody flies from the air ship.</summary>
    const float Flight = 300;

    const float Near = 2;

    const float DegreesPerUnit = 1.5f, FastestTurn = 400, AimedWithin = 4, CloseEnough = 12, BladeReach = 1.5f, Threat = 20, Sight = 60;
    const int MousePower = 4;
    const float Tremble = 2;

    static readonly Key[] Tried = [Key.Space, Key.R, Key.Q, Key.Z, Key.LeftCtrl, Key.F, Key.E, Key.D1, Key.D3, Key.D4, Key.Tab, Key.LeftShift, Key.Q, Key.D1, Key.N, Key.X];

    readonly Dice dice = new(seed);
    readonly InputFrame input = new();
    readonly List<V3> way = [];
    readonly Errands errands = new(seed);
    Player? enemy;
    Errand? errand;
    bool isThere;
    double nextThought, nextKey, nextRest = 3, errandEnds, nextUse;
    float nearestFlight = float.MaxValue;

    /// <summary>Puts the hands on the keys for the next picture, which lasts so many seconds.</summary>
    public void Move(double now, float seconds)
    {
        input.MouseMove = default;
        input.Keys.Clear();
        // Any key would end a replay.
        if (!SyncDeadReplay.isBeginToDeadPlay() && ObjManager.Instance is not null && ObjManager.MyPlayer is { isRecycleState: false } own && !own.IsDeadState())
        {
            if (own.GetCurStateID() == GameEnum.CharState.Char_AirShip || own.charData.currentBaseAction is GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow)
                Fly(own, now, seconds);
            else if (Hurries)
                Hurry(own, now, seconds);
            else if (roams)
                Roam(own, now, seconds);
            else
                Play(own, now, seconds);
        }
        else
        {
            input.Buttons.Clear();
            (errand, errandEnds) = (null, 0);
            ComeBack(now);
        }
        Input.Feed(input);
    }

    /// <summary>Jumps when the ship comes nearest to where most can be tried, and steers there.</summary>
    void Fly(Player own, double now, float seconds)
    {
        V3 way = (errands.Landing - own.nodeTrans.Position) with { Y = 0 };
        float far = SimMath.Length(way);
        Turn(own.cameraCtrl, way - new V3(0, far / 2, 0), seconds);
        input.Keys.Add(Key.W);
        if (now >= nextKey && own.GetCurStateID() == GameEnum.CharState.Char_AirShip && (far < Flight || far > nearestFlight))
        {
            nextKey = now + 1;
            input.Keys.Add(Key.F);
        }
        nearestFlight = far;
    }

    /// <summary>Whoever fell in a battle royale comes back, if he or a mate can pay for it.</summary>
    void ComeBack(double now)
    {
        if (now < nextThought || GameSettings.Instance.modeType != GameEnum.BattleModeType.BattleRoyale || GameSceneManager.Instance is not { MypvpId: > 0 and int own }
            || BattleManager.Instance?.BattlePhase != BattlePhase.Battle)
            return;
        nextThought = now + Beyond;
        SyncClientGameFrame.Instance?.SendSelectRevenge(own, ObjManager.Instance.GetAliveTeammate(own).FirstOrDefault());
    }

    void Play(Player own, double now, float seconds)
    {
        V3 at = own.nodeTrans.Position, eye = own.cameraCtrl.Node.Position;
        if (neverStill)
            input.MouseMove = new V2(dice.Range(-Tremble, Tremble), dice.Range(-Tremble, Tremble));
        if (own.charData.currentBaseAction == GameEnum.ActionLabel.Rescue)
            return;
        if (now >= nextThought)
            Think(own, at, now);
        while (way.Count > 0 && SimMath.Distance(way[0] with { Y = at.Y }, at) < 0.7f)
            way.RemoveAt(0);
        bool sees = (errand is null || (!isThere && enemy is not null && SimMath.Distance(enemy.nodeTrans.Position, at) < Threat)) && enemy is { isRecycleState: false } && !enemy.IsDeadState() && Sees(own, enemy, eye);
        if (errand is { } near && !isThere && SimMath.Distance(near.At, at) < Near)
            (isThere, errandEnds, nextThought) = (true, now + Beyond, now);
        if (isThere)
            UseThings(own, now);
        V3 goal = sees ? enemy!.getBodyTransform(HumanBone.Chest).Position : way.Count > 0 ? way[0] with { Y = eye.Y } : default;
        bool aimed = goal != default && Turn(own.cameraCtrl, goal - eye, seconds);

        float reach = own.weaponSystem.getActiveGun() is null ? BladeReach : CloseEnough;
        if (sees && reach == BladeReach && SimMath.Distance(enemy!.nodeTrans.Position, at) > CloseEnough)
            input.Keys.Add(Key.D1);
        if (goal != default)
            Walk(own, now, isClose: sees && SimMath.Distance(enemy!.nodeTrans.Position, at) < reach);
        // A grenade in the hand flies when the button is let go.
        if (own.weaponSystem.ActiveGrenade is not null ? now % 2 < 1 : sees && aimed)
            input.Buttons.Add(MouseButton.Left);
        else
            input.Buttons.Remove(MouseButton.Left);
        if (now >= nextKey && now < nextRest)
            TryKey(now);
    }

    /// <summary>Chooses whom to shoot at, where to go, and the way there.</summary>
    void Think(Player own, V3 at, double now)
    {
        nextThought = now + dice.Range(0.4f, 0.8f);
        enemy = Nearest(own);
        way.Clear();
        if (Errands.DownedMate(own) is { } downed)
        {
            if (!isThere || SimMath.Distance(downed.nodeTrans.Position, at) > Near)
                (errand, errandEnds, isThere) = (new Errand(downed.nodeTrans.Position), now + Patience, false);
        }
        else if (now >= errandEnds)
        {
            errand = errand is null || !own.weaponSystem.hasGun() ? errands.Next(own) : null;
            (errandEnds, isThere) = (now + (errand is null ? Fight : Patience), false);
        }
        if (isThere)
            way.Add(errand!.Value.Beyond);
        else if ((errand?.At ?? enemy?.nodeTrans.Position) is { } there)
            NavMeshSceneInstance.FindWay(way, at, there, false, 1, true, 3, forceAddFinalPoint: errand is not null);
        if (way.Count == 0)
            errandEnds = now;
    }

    /// <summary>Now and then people stand and listen.</summary>
    void Walk(Player own, double now, bool isClose)
    {
        if (now >= nextRest + Rest)
        {
            nextRest = now + dice.Range(3, 6);
            reactions.Step(own.charData.PvpId, now * 1000);
            input.Keys.Add(Key.W);
        }
        else if (now < nextRest && !isClose)
        {
            input.Keys.Add(Key.W);
        }
    }

    void TryKey(double now)
    {
        nextKey = now + dice.Range(0.5f, 2);
        input.Keys.Add(Tried[dice.Next() % (uint)Tried.Length]);
        // Somebody who aims, at times.
        if (!input.Buttons.Remove(MouseButton.Right) && dice.Next() % 4 == 0)
            input.Buttons.Add(MouseButton.Right);
    }

    /// <summary>Picks up, revives, and uses something out of the bag, grenades too.</summary>
    void UseThings(Player own, double now)
    {
        if (now < nextUse)
            return;
        nextUse = now + 0.7;
        if (Errands.DownedMate(own) is { } downed)
        {
            own.GetCmdPart().On_KeyState(GameEnum.KeyInput.Rescue, downed.charData.PvpId, 0);
            return;
        }
        input.Keys.Add(dice.Next() % 3 == 0 ? Key.N : Key.E);
        List<Item> bag = [.. own.GetBagPart().itemBag.OfType<Item>()];
        if (bag.Count > 0)
            own.GetCmdPart().On_KeyState(GameEnum.KeyInput.UseItem, bag[(int)(dice.Next() % bag.Count)].getItemPvpId(), 0);
    }

    /// <summary>Turns the view towards something; true when it is nearly there.</summary>
    bool Turn(CameraCtrl view, V3 to, float seconds)
    {
        to = SimMath.Normalize(to);
        float yaw = SimMath.DeltaAngle(view.GetH(), SimMath.Atan2(to.X, to.Z) * SimMath.Degrees), pitch = SimMath.Asin(to.Y) * SimMath.Degrees - view.GetV();
        float off = MathF.Sqrt(yaw * yaw + pitch * pitch), share = Math.Min(1, FastestTurn * seconds / Math.Max(off, 0.01f));
        if (off > 0.5f)
            input.MouseMove += new V2(yaw, pitch) * (share / DegreesPerUnit / MousePower);
        return off < AimedWithin;
    }

    static Player? Nearest(Player own) => ObjManager.Instance.GetCharOnList()
        .Where(other => other.charData.camp != own.charData.camp && !other.IsDeadState())
        .MinBy(other => SimMath.Distance(other.nodeTrans.Position, own.nodeTrans.Position));

    static bool Sees(Player own, Player other, V3 eye)
    {
        V3 to = other.getBodyTransform(HumanBone.Chest).Position - eye;
        return SimMath.Length(to) < Sight && DamageHelper.RayGetCharacter_HitPoint(eye, to, 200, own, own.charData.camp) == other;
    }
}
