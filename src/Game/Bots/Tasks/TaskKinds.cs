using System.Collections.Frozen;

namespace LastCamp.Game.Bots;

/// <summary>Everything that a bot's tree may be made of, by name.</summary>
static class TaskKinds
{
    static readonly FrozenDictionary<string, Func<BotTask>> Makers = Collect();

    internal static IEnumerable<string> Names => Makers.Keys;

    internal static BotTask? Make(string name) => Makers.GetValueOrDefault(name)?.Invoke();

    static FrozenDictionary<string, Func<BotTask>> Collect()
    {
        var all = new Dictionary<string, Func<BotTask>>();
        foreach (Check kind in Checks.All)
            all.Add(kind.Name, () => new CheckTask(kind));

        Add<SequenceTask>();
        Add<SelectorTask>();
        Add<RaceTask>();
        Add<WithTask>();
        Add<NotTask>();
        Add<WaitTask>();
        all.Add("FindCover", static () => new FindPlace(hidden: true));
        all.Add("FindSight", static () => new FindPlace(hidden: false));
        Add<Remember>();
        Add<ChooseLanding>();
        Add<FlyToLanding>();
        Add<SwimAshore>();
        Add<AtHand>();
        Add<Brawl>();
        Add<ThrowGrenade>();
        Add<GoShopping>();
        Add<NewHere>();
        Add<KeepStep>();

        Add<BatRoyaleInitState_AI>();
        Add<RebornChk_AI>();
        Add<LookAround_AI>();
        Add<LookAtTarget_AI>();
        Add<LookNearTarget_AI>();
        AddInit("InitAI_BR_Top", InitTask.Caution);
        AddInit("InitAI_Team", InitTask.Caution);
        AddInit("InitAI_Team_Attack", InitTask.Fighting);

        Add<GoToNextBoxPos_AI>();
        Add<GoToNextItemPos_AI>();
        Add<GoToNextPatrolPos_AI>();
        Add<GoToTargetPos_AI>();
        Add<RandomMoveRange_AI>();
        Add<FindHotZone_AI>();

        Add<CanSeeTargetChk_AI>();
        Add<CanSeeWpDicFovTargetChk_AI>();
        Add<CanSeeWpDicNearTargetChk_AI>();
        Add<CanHearTargetChk_AI>();
        all.Add("BeHurtChk_AI", () => new HurtTask(HurtTask.Any));
        all.Add("AttackStateBeHurtChk_AI", () => new HurtTask(HurtTask.InFight));
        all.Add("NormalStateBeHurtChk_AI", () => new HurtTask(HurtTask.OutOfFight));
        Add<KAzhuChk_AI>();
        Add<KAZhuAction_AI>();

        Add<Attack_AI>();
        Add<UseActiveSkill_AI>();

        Add<NeedRescueTeammateChk_AI>();
        Add<Rescue_AI>();
        Add<RescueRunningChk_AI>();
        Add<RescueFinishChk_AI>();

        Add<NeedFinBulletChk_AI>();
        Add<NearBoxDicChk_AI>();
        Add<NearChestBoxDicChk_AI>();
        Add<CanFindAutoPickUpGunChk_AI>();
        Add<CanFindAutoPickUpItemChk_AI>();
        Add<CanFindBulletInRangeChk_AI>();
        Add<CanFindItemInRangeChk_AI>();
        return all.ToFrozenDictionary();

        void Add<T>() where T : BotTask, new() => all.Add(typeof(T).Name.Replace("Task", ""), static () => new T());
        void AddInit(string name, InitTask.Fill fill) => all.Add(name, () => new InitTask(fill));
    }
}
