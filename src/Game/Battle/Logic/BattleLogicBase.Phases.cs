namespace LastCamp.Game.Battle;

public abstract partial class BattleLogicBase
{
    /// <summary>Tells this program's own listeners and the scripts that a phase begins now.</summary>
    protected static void Announce(string phaseEvent) => EventCenter.sendForNativeLua(phaseEvent, Now);

    /// <summary>For modes that wait for nobody.</summary>
    protected static void BeginAtOnce()
    {
        Announce(SystemEvent.BATTLELOGIC_ON_BEGIN);
        Announce(SystemEvent.BATTLELOGIC_ON_READYING);
        Announce(SystemEvent.BATTLELOGIC_ON_START);
    }

    public void BattleBegin(int frameId)
    {
        Phase = BattlePhase.Waiting;
        BattleBeginFrameId = frameId;
        OnBattleBegin();
    }

    public void BattleReadying(int frameId)
    {
        Phase = BattlePhase.Prepare;
        BattlePrepareFrameId = frameId;
        OnBattleReadying();
    }

    public void BattleStart(int frameId)
    {
        Phase = BattlePhase.Battle;
        BattleStartFrameId = frameId;
        Data.BattleLogicStartTime = GameUtils.GetTimeStamp();
        Data.StartTimeQuantum = GameUtils.GetNowTimeHour();
        OnBattleStart();
    }

    public void BattleFinished(int frameId)
    {
        BattleFinishedFrameId = frameId;
        Phase = BattlePhase.Finished;
        Data.BattleLogicFinishedTime = GameUtils.GetTimeStamp();
        OnBattleFinished();
    }

    public void BattleEnd(int frameId)
    {
        Phase = BattlePhase.Exited;
        BattleExitFrameId = frameId;
        AIManager.Instance.ClearAllAI();
        OnBattleEnd();
    }
}
