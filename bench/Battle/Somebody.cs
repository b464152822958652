using System.Globalization;
using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>A person in the player's place, who does nothing, or plays as well as he can, and what came of it.</summary>
sealed class Somebody : IDisposable
{
    enum Skill
    {
        None, New, Good,
    }

    readonly Skill skill;
    readonly InputFrame hands = new();
    readonly Subscriptions heard = new();
    readonly List<(int Place, int Kills, int Deaths, double Lived, double Calm)> battles = [];

    /// <summary>After how many seconds of a round, in which nobody comes back, he was the last of his camp.</summary>
    readonly List<double> alone = [];

    Fighter fighter;
    int began, calmSince, roundBegan, rounds;
    double lived, calm;

    /// <exception cref="FormatException">Nobody plays like that.</exception>
    public Somebody(string skill)
    {
        if (!Enum.TryParse(skill, ignoreCase: true, out this.skill))
            throw new FormatException($"A person's skill is {string.Join(", ", Enum.GetNames<Skill>()).ToLowerInvariant()}.");
        fighter = NewFighter();
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_START, _ => Begin());
        heard.Add(SystemEvent.BATTLE_ROUND_START, () => (roundBegan, rounds) = (ObjManager.CurrRenderFrameId, rounds + 1));
        heard.Add<KillInfo>(SystemEvent.CHARACTER_ON_KILLED, OnKilled);
        heard.Add<int>(SystemEvent.BATTLELOGIC_ON_STOP, _ => Note());
    }

    public void Dispose() => heard.End();

    /// <summary>What his hands do in the next frame.</summary>
    public void Play()
    {
        if (!BattleSeries.Fights)
            return;
        Rest();
        if (skill == Skill.None)
            return;
        // Without menus nothing has chosen keys instead of touches.
        if (ObjManager.MyPlayer is { ctrlType: GameEnum.CtrlType.JoyCtrl } own)
            own.ctrlType = GameEnum.CtrlType.keyBordCtrl;
        if (!Input.CursorLocked)
            EventCenter.eventDispatcher.send(SystemEvent.ON_LOCK_MOUSE);
        fighter.Next();
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale)
            NoScripts.Hear(hands, buys: skill == Skill.Good);
        Input.Feed(hands);
    }

    public void Tell()
    {
        if (battles.Count == 0)
            return;
        double[] lives = [.. battles.Select(static b => b.Lived).Order()], rests = [.. battles.Select(static b => b.Calm).Order()];
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"the person's camp won {battles.Count(static b => b.Place == 1)} of {battles.Count}, place {battles.Average(static b => b.Place):0.0}; he killed {battles.Average(static b => b.Kills):0.0}, fell {battles.Average(static b => b.Deaths):0.0} times, first after {lives[lives.Length / 4]:0}, {lives[lives.Length / 2]:0} and {lives[lives.Length * 3 / 4]:0} s (quartiles); longest without a fight {rests[rests.Length / 2]:0}, {rests[rests.Length * 9 / 10]:0} s (median, nine of ten)"));
        TellAlone();
    }

    void TellAlone()
    {
        if (alone.Count == 0)
            return;
        alone.Sort();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"in {alone.Count} of {rounds} rounds all his mates fell before him, after {alone[alone.Count / 4]:0}, {alone[alone.Count / 2]:0} and {alone[alone.Count * 3 / 4]:0} s (quartiles); {alone.Count(static s => s < 25)} times within 25 s"));
    }

    /// <summary>Notes for how long he has neither hit anybody nor been hit, while he was on his feet.</summary>
    void Rest()
    {
        int now = ObjManager.CurrRenderFrameId;
        calmSince = ObjManager.MyPlayer is { charData: { serverDead: GameEnum.CharDeadState.Live } data } own && !own.IsDeadState() ? Math.Max(calmSince, data.inBattleStateFrame) : now;
        calm = Math.Max(calm, ObjManager.Instance.GetTimeDiff(calmSince));
    }

    Fighter NewFighter() => new(hands, skill == Skill.New);

    void Begin()
    {
        fighter = NewFighter();
        began = ObjManager.CurrRenderFrameId;
        calmSince = began;
        lived = calm = 0;
    }

    void OnKilled(KillInfo kill)
    {
        if (kill.victimPvpId == SinglePlay.OwnPvpId && lived == 0)
            lived = Now;
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.SpecialTraining && IsLeftAloneBy(kill.victimPvpId))
            alone.Add(ObjManager.Instance.GetTimeDiff(roundBegan));
    }

    static bool IsLeftAloneBy(int fallen)
    {
        if (ObjManager.MyPlayer is not { } own || own.IsDeadState() || ObjManager.Instance.GetCharacterByPvpId(fallen)?.charData.camp != own.charData.camp)
            return false;
        return !ObjManager.Instance.GetCharOnList().Any(p => p != own && p.charData.PvpId != fallen && p.charData.camp == own.charData.camp && !p.IsDeadState());
    }

    void Note()
    {
        BattleData data = BattleData.Instance;
        if (data.GetPlayerByPvpId(SinglePlay.OwnPvpId) is not { } own || data.GetCamp(own.Camp) is not { } camp)
            return;
        int place = GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale ? camp.RoyaleRank : data.VictoryCampId == own.Camp ? 1 : 2;
        battles.Add((place, own.KillTimes, own.DiedTimes, lived > 0 ? lived : Now, calm));
    }

    double Now => ObjManager.Instance.GetTimeDiff(began);
}
