using System.Collections.Immutable;

namespace LastCamp.Game.Ui;

/// <summary>
/// The battle as the watched player's HUD shows it: plain values, gathered once a frame, so that its script fetches no objects and makes
/// no garbage.
/// </summary>
[AutoRegistLua]
public sealed class HudValues
{
    const int CachedNumbers = 1000, CachedSeconds = 3600;
    const float LowerEdge = 14, AboveHead = 0.05f, AboveDiver = 0.3f;

    static readonly ImmutableArray<string> Numbers = [.. Enumerable.Range(0, CachedNumbers).Select(static n => $"{n}")];
    static readonly ImmutableArray<string> Clocks = [.. Enumerable.Range(0, CachedSeconds).Select(static s => $"{s / 60}:{s % 60:00}")];

    readonly List<HudFighter> mates = [];
    readonly HudFighter anybody = new();

    /// <summary>The battle id of this device's player, and his camp.</summary>
    public int OwnId { get; private set; }

    public int OwnCamp { get; private set; }

    /// <summary>Whom the camera follows, or followed last: the own player or a mate.</summary>
    public HudFighter Watched { get; } = new();

    public HudRound Round { get; } = new();
    public HudRing Ring { get; } = new();
    public HudRoyale Royale { get; } = new();

    /// <summary>How many others are in the own camp.</summary>
    public int MateCount { get; private set; }

    public int OwnAlive { get; private set; }
    public int OtherAlive { get; private set; }
    public int OtherCount { get; private set; }

    // Shares from 0 to 1
    public float Stamina { get; private set; }
    public float Charge { get; private set; }

    /// <summary>The active skill: seconds until it can be used, and the share of its cooldown that has passed.</summary>
    public float SkillWait { get; private set; }

    public float SkillShare { get; private set; }
    public int SkillId { get; private set; }
    public int UltimateId { get; private set; }

    /// <summary>Seconds that an ultimate still needs once it is charged.</summary>
    public float UltimateWait { get; private set; }

    public bool SkillWorks { get; private set; }

    /// <summary>The skill is a hook, and where its thrower looks there is nothing to catch.</summary>
    public bool SkillMisses { get; private set; }

    public bool UltimateWorks { get; private set; }

    /// <summary>The slot in the hand: 1 and 2 are guns, 3 is the blade, 0 a grenade or a weapon lent by a skill.</summary>
    public int Slot { get; private set; }

    public int WeaponId { get; private set; }

    // The weapons on the back; 0 for one that is in the hand, or missing
    public int FirstGunId { get; private set; }
    public int SecondGunId { get; private set; }
    public int MeleeId { get; private set; }

    public bool HoldsGun { get; private set; }
    public int Magazine { get; private set; }

    /// <summary>At most a quarter of the magazine is left.</summary>
    public bool ShortOfRounds { get; private set; }

    /// <summary>Rounds beside those in the magazine; -1 where they never run out.</summary>
    public int Reserve { get; private set; }

    /// <summary>The eye is at a sight, which has its own mark.</summary>
    public bool Scoped { get; private set; }

    /// <summary>He wants to shoot, but a wall is in the gun's way; or to throw his hook, and it would catch nothing.</summary>
    public bool Barred { get; private set; }

    /// <summary>Degrees clockwise from north.</summary>
    public float Heading { get; private set; }

    /// <summary>Gathers the values of this frame. The object is always the same.</summary>
    public static HudValues Read()
    {
        HudValues values = Peer.Current.Get<HudValues>();
        values.Gather();
        return values;
    }

    /// <summary>A mate of the own player, from 0. The object of a place is always the same, also while nobody takes it.</summary>
    public HudFighter Mate(int place)
    {
        while (mates.Count <= place)
            mates.Add(new HudFighter());
        return mates[place];
    }

    /// <summary>Any fighter by his battle id; the object is good until the next call.</summary>
    public HudFighter Fighter(int pvpId)
    {
        anybody.Take(pvpId);
        return anybody;
    }

    /// <summary>Whether a fighter's shots give him away.</summary>
    public static bool IsLoud(int pvpId) =>
        ObjManager.Instance.GetCharacterByPvpId(pvpId) is Player { weaponSystem: { } weapons } && weapons.GetGunOnHand()?.SlotSystem?.HasSliencer() != true;

    /// <summary>Puts a widget above a fighter's head; far outside the screen while he is behind the camera.</summary>
    /// <param name="right">How far right of the canvas's middle that is, and how far above it.</param>
    public static void PlaceAbove(UIRect canvas, UIRect tag, int pvpId, out float right, out float up)
    {
        (right, up) = (0, 0);
        if (ObjManager.Instance.GetCharacterByPvpId(pvpId) is not { } fighter)
            return;
        // Whoever dives lies in the air, far from where his head would be if he stood.
        bool dives = fighter.charData.currentBaseAction is GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow;
        if (dives && fighter.bonePos?.GetBoneTransform(HumanBone.Head) is { } head)
            PlaceOver(canvas, tag, head.Position.X, head.Position.Y + AboveDiver, head.Position.Z, out _, out _);
        else
            fighter.charData.SetHpBarPosition(canvas, tag, AboveHead, 0);
        // In a dive the mates' heads lie just below the picture, which would cut their names in half.
        V3 at = tag.Node.LocalPosition;
        float lowest = canvas.Corner.Y + LowerEdge;
        if (at.Y < lowest && at.Y > lowest - tag.Extent.Y * 2)
            tag.Node.LocalPosition = at = at with { Y = lowest };
        (right, up) = (at.X, at.Y);
    }

    /// <summary>Puts a widget where a place of the world is seen; far outside the screen for one behind the camera.</summary>
    /// <param name="right">How far right of the canvas's middle that is, and how far above it.</param>
    public static void PlaceOver(UIRect canvas, UIRect tag, float x, float y, float z, out float right, out float up)
    {
        (right, up) = (-canvas.Extent.X * 2, 0);
        if (CameraManager.Instance?.cam is { } camera && camera && camera.ToScreen(new V3(x, y, z)) is { Z: > 0 } seen)
        {
            V2 place = canvas.ToLocal(new V2(seen.X, seen.Y));
            (right, up) = (place.X, place.Y);
        }
        tag.Node.LocalPosition = new V3(right, up, 0);
    }

    /// <summary>Whether a shown widget covers part of a tag, which reaches so far to both sides of its node.</summary>
    public static bool Covers(UIRect widget, UIRect tag, float aside)
    {
        if (!widget.Node.ActiveInTree)
            return false;
        V3 at = widget.Node.ToLocal(tag.Node.Position);
        (float right, float up) = (at.X - widget.Corner.X, at.Y - widget.Corner.Y);
        return right > -aside && right < widget.Extent.X + aside && up > -tag.Extent.Y && up < widget.Extent.Y;
    }

    /// <summary>Writes a number without making a new text for it.</summary>
    public static void Write(Text? text, int number)
    {
        if (text)
            text.Value = number is >= 0 and < CachedNumbers ? Numbers[number] : $"{number}";
    }

    /// <summary>Writes minutes and seconds.</summary>
    public static void WriteClock(Text? text, float seconds)
    {
        if (text)
            text.Value = Clocks[Math.Clamp((int)MathF.Ceiling(seconds), 0, CachedSeconds - 1)];
    }

    void Gather()
    {
        CameraManager? view = CameraManager.Instance;
        Heading = view?.mainCameraTrans is { } eye ? eye.Euler.Y : 0;
        OwnId = GameSceneManager.Instance?.MypvpId ?? 0;
        OwnCamp = BattleData.Instance.GetPlayerByPvpId(OwnId)?.Camp ?? 0;
        Round.Take(OwnId, OwnCamp);
        GatherCamps();
        // Bodies go back to their pool and come out as somebody else: only the id says who is meant.
        Watched.Take(view is { targetPvpId: > 0 } ? view.targetPvpId : OwnId);
        Ring.Take(PoisonCircleManager.Instance?.FirstCircle, Watched);
        Royale.Take(OwnId, Watched);
        if (ObjManager.Instance.GetCharacterByPvpId(Watched.PvpId) is not { charData: { } data } player)
            return;
        Stamina = Share(data.StaminaCur, data.StaminaMax);
        Charge = Share(data.AngerCur, data.AngerMax);
        Scoped = data.isScopeAiming;
        Barred = (data.Btn_Fire || data.Btn_Aim) && data.currentUpLayerActionType == GameEnum.ActionType.Guning && player.weaponSystem.getBlockedAim()
            || data is { isMyPlayer: true, currentUpLayerAction: GameEnum.ActionLabel.UseGrapple, HookHolds: false };
        GatherSkills(player.GetSkillPart(), data);
        SkillMisses = player.GetSkillPart().ActiveSkill?.isCanCancelSkill() == true
            && !player.FindHold(player.cameraCtrl.Node.Position, player.cameraCtrl.Node.Forward, out _);
        GatherWeapons(player.weaponSystem);
    }

    void GatherSkills(SkillPart part, CharData data)
    {
        Skill? skill = part.ActiveSkill;
        SkillId = skill?.skillId ?? 0;
        SkillWorks = skill is { isActiving: true };
        SkillWait = skill is null ? 0 : MathF.Max(skill.liftTime, 0);
        SkillShare = skill is null || skill.maxTime <= 0 ? 1 : 1 - SimMath.Clamp01(SkillWait / skill.maxTime);
        // Charges come one after the other; only without any there is something to wait for.
        if (skill is { SkillCostTotal: > 0, SkillCostCount: < 1 } && skill.SkillCostCreatTime > 0)
        {
            SkillWait = MathF.Max(skill.SkillCostCreatTime - skill.SkillCostCurrentCreatTime, SkillWait);
            SkillShare = SimMath.Clamp01(1 - SkillWait / skill.SkillCostCreatTime);
        }
        UltimateId = part.UltimateSkill?.skillId ?? data.UltimateSkillId;
        UltimateWait = MathF.Max(part.UltimateSkill?.liftTime ?? 0, 0);
        UltimateWorks = part.UltimateSkill is { isActiving: true };
    }

    void GatherWeapons(WeaponSystem weapons)
    {
        Item? held = weapons.ActiveGrenade is { } grenade and not GrenadeSkill ? grenade : weapons.getActiveWeapon();
        Slot = held is Grenade || weapons.hasSkillWeapon() ? 0 : weapons.UseActivePos;
        WeaponId = held?.getItemId() ?? 0;
        FirstGunId = OnBack(weapons, 1);
        SecondGunId = OnBack(weapons, 2);
        MeleeId = OnBack(weapons, WeaponSystem.MeleePos);
        (HoldsGun, ShortOfRounds) = (held is Gun, false);
        if (held is not Gun gun)
            return;
        Magazine = gun.gunD.CurrentMagzine;
        ShortOfRounds = Magazine * 4 <= gun.gunD.GetRealFullMagazine();
        Reserve = Weapon_GunData.HasEndlessReserve ? -1 : gun.gunD.CurrentBackMagzine;
    }

    int OnBack(WeaponSystem weapons, int slot) => Slot == slot ? 0 : weapons.getWeaponByPos(slot)?.getItemId() ?? 0;

    void GatherCamps()
    {
        MateCount = OwnAlive = OtherAlive = OtherCount = 0;
        foreach (PlayerBattleInfo player in BattleData.Instance.players.Values)
        {
            if (player.Status == PlayerBattleStatus.Exited)
                continue;
            int alive = Fighter(player.PvpId).Out ? 0 : 1;
            if (player.Camp != OwnCamp)
            {
                OtherAlive += alive;
                OtherCount++;
                continue;
            }
            OwnAlive += alive;
            if (player.PvpId != OwnId)
                Mate(MateCount++).Take(player.PvpId);
        }
    }

    static float Share(int value, int most) => most <= 0 ? 0 : SimMath.Clamp01((float)value / most);
}
