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
    const int MeleePos = 3;

    static readonly ImmutableArray<string> numbers = [.. Enumerable.Range(0, CachedNumbers).Select(static n => $"{n}")];
    static readonly ImmutableArray<string> clocks = [.. Enumerable.Range(0, CachedSeconds).Select(static s => $"{s / 60}:{s % 60:00}")];

    readonly List<HudFighter> mates = [];

    /// <summary>There is a player to show.</summary>
    public bool Present { get; private set; }

    /// <summary>The player shown is the own one, not a watched mate.</summary>
    public bool Own { get; private set; }

    public HudFighter Me { get; } = new();
    public int MateCount { get; private set; }

    // Shares from 0 to 1
    public float Stamina { get; private set; }
    public float Charge { get; private set; }

    /// <summary>The active skill: seconds until it can be used, and the share of its cooldown that has passed.</summary>
    public float SkillWait { get; private set; }

    public float SkillShare { get; private set; }
    public int SkillId { get; private set; }
    public int UltimateId { get; private set; }
    public bool SkillWorks { get; private set; }
    public bool UltimateWorks { get; private set; }

    /// <summary>The slot in the hand: 1 and 2 are guns, 3 is the blade, 0 a weapon lent by a skill.</summary>
    public int Slot { get; private set; }

    public int WeaponId { get; private set; }
    public int OtherGunId { get; private set; }
    public int OtherGunSlot { get; private set; }
    public int MeleeId { get; private set; }
    public bool HoldsGun { get; private set; }
    public int Magazine { get; private set; }
    public int MagazineSize { get; private set; }
    public int Reserve { get; private set; }

    /// <summary>The eye is at a sight, which has its own mark.</summary>
    public bool Scoped { get; private set; }

    /// <summary>Degrees clockwise from north.</summary>
    public float Heading { get; private set; }

    // The round
    public bool InRound { get; private set; }
    public bool Readying { get; private set; }
    public int Round { get; private set; }
    public float Clock { get; private set; }
    public int OwnScore { get; private set; }
    public int OtherScore { get; private set; }
    public int OwnAlive { get; private set; }
    public int OtherAlive { get; private set; }
    public int OwnPlayers { get; private set; }
    public int OtherPlayers { get; private set; }

    /// <summary>Seconds until the own player comes back; 0 for not in this round.</summary>
    public float ReturnWait { get; private set; }

    /// <summary>Gathers the values of this frame. The object is always the same.</summary>
    public static HudValues Read()
    {
        HudValues values = Peer.Current.Get<HudValues>();
        values.Gather();
        return values;
    }

    /// <summary>A mate of the watched player, from 0.</summary>
    public HudFighter? Mate(int i) => i >= 0 && i < MateCount ? mates[i] : null;

    /// <summary>Where a fighter stands on the map; false for one who is not in the battle.</summary>
    public static bool Place(int pvpId, out float x, out float z)
    {
        Player? who = ObjManager.Instance.GetCharacterByPvpId(pvpId);
        V3 at = who?.nodeTrans.Position ?? default;
        (x, z) = (at.X, at.Z);
        return who is not null;
    }

    /// <summary>Writes a number without making a new text for it.</summary>
    public static void Write(Text? text, int number)
    {
        if (text)
            text.Value = number is >= 0 and < CachedNumbers ? numbers[number] : $"{number}";
    }

    /// <summary>Writes minutes and seconds.</summary>
    public static void WriteClock(Text? text, float seconds)
    {
        if (text)
            text.Value = clocks[Math.Clamp((int)MathF.Ceiling(seconds), 0, CachedSeconds - 1)];
    }

    void Gather()
    {
        CameraManager? view = CameraManager.Instance;
        Player? player = view?.target as Player ?? ObjManager.MyPlayer;
        Heading = view?.mainCameraTrans is { } eye ? eye.Euler.Y : 0;
        GatherRound(player);
        Present = player is { isRecycleState: false };
        if (player is not { isRecycleState: false, charData: { } data })
            return;
        Own = data.isMyPlayer;
        Me.Take(player);
        Stamina = Share(data.StaminaCur, data.StaminaMax);
        Charge = Share(data.AngerCur, data.AngerMax);
        Scoped = data.isScopeAiming;
        GatherSkills(player.GetSkillPart(), data);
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
        UltimateWorks = part.UltimateSkill is { isActiving: true };
    }

    void GatherWeapons(WeaponSystem weapons)
    {
        Weapon? held = weapons.getActiveWeapon();
        Slot = weapons.hasSkillWeapon() ? 0 : weapons.UseActivePos;
        WeaponId = held?.getItemId() ?? 0;
        int other = Slot == 2 ? 1 : 2;
        if (Slot is not (1 or 2) && weapons.weaponMain_1 is not null)
            other = 1;
        OtherGunSlot = other;
        OtherGunId = weapons.getWeaponByPos(other)?.getItemId() ?? 0;
        MeleeId = Slot == MeleePos ? 0 : weapons.weaponMain_3?.getItemId() ?? 0;
        HoldsGun = held is Gun;
        if (held is not Gun gun)
            return;
        Magazine = gun.gunD.CurrentMagzine;
        MagazineSize = gun.gunD.GetRealFullMagazine();
        Reserve = gun.gunD.CurrentBackMagzine;
    }

    void GatherRound(Player? player)
    {
        BattleData battle = BattleData.Instance;
        var logic = BattleManager.Instance?.BattleScene?.logic as BattleLogicBase;
        BattleRound? round = logic?.CurrentRound;
        int own = player?.charData?.camp ?? battle.GetPlayerByPvpId(ObjManager.MyPlayer?.charData?.PvpId ?? 0)?.Camp ?? 1;
        bool byKills = round is { Options.VictoryType: VictoryType.KillNumber };
        InRound = round is not null;
        OwnScore = OtherScore = OwnAlive = OtherAlive = OwnPlayers = OtherPlayers = 0;
        MateCount = 0;
        ReturnWait = 0;
        foreach (CampBattleInfo camp in battle.camps.Values)
        {
            int score = byKills ? round!.Data.Camps.GetValueOrDefault(camp.Camp)?.KillTimes ?? 0 : camp.WinRoundTimes;
            if (camp.Camp == own)
                OwnScore = score;
            else
                OtherScore = score;
        }
        if (round is null)
            return;
        Round = logic!.PlayedRounds + 1;
        Readying = round.Status == RoundStatus.Readying;
        Clock = Readying ? round.ReadyTimeRest : round.TotalRoundTime - round.PassedTime;
        for (int i = 0; i < round.Data.Players.Count; i++)
            GatherPlayer(round.Data.Players.GetAt(i).Value, own, player);
    }

    void GatherPlayer(PlayerRoundInfo entry, int own, Player? watched)
    {
        int alive = entry.Status == PlayerRoundStatus.Normal ? 1 : 0;
        if (ObjManager.MyPlayer?.charData?.PvpId == entry.PvpId && entry.Status == PlayerRoundStatus.Died)
            ReturnWait = entry.ResurrectionTime;
        if (entry.Camp != own)
        {
            OtherAlive += alive;
            OtherPlayers++;
            return;
        }
        OwnAlive += alive;
        OwnPlayers++;
        if (entry.PvpId == watched?.charData?.PvpId)
            return;
        if (mates.Count == MateCount)
            mates.Add(new HudFighter());
        mates[MateCount++].Take(entry);
    }

    static float Share(int value, int most) => most <= 0 ? 0 : SimMath.Clamp01((float)value / most);
}
