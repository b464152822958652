namespace LastCamp.Game.FrameSync;

/// <summary>A copy of a bond that the rules need, between things that all peers have. Bonds that only show something are made by each for itself.</summary>
public sealed class RePlayLinkData : Kept<RePlayLinkDataInfo>
{
    internal void initData(ILinkJudgePart driver, ISharedLinker linker, SharedThings things)
    {
        Record.Kind = linker.GetType().Name;
        Record.Driver = things.NameOf(driver);
        linker.Save(Record, things);
    }

    /// <summary>Ties what the record names, which must be there.</summary>
    internal void Tie(SharedThings things)
    {
        ISharedLinker? linker = Record.Kind switch
        {
            nameof(Linker_SpObjParent) => BattlePool.get<Linker_SpObjParent>(Record.Kind),
            nameof(Linker_SpObjParentPlayer) => BattlePool.get<Linker_SpObjParentPlayer>(Record.Kind),
            nameof(Linker_SpObjFaceToCamera) => BattlePool.get<Linker_SpObjFaceToCamera>(Record.Kind),
            nameof(LinKer_Time) => BattlePool.get<LinKer_Time>(Record.Kind),
            _ => null,
        };
        if (linker is null || things.Find(Record.Driver) is not ILinkJudgePart driver)
            return;
        linker.Load(Record, things);
        driver.GetLinkJudgePart().addLinker((Linker)linker);
        linker.doLink();
    }
}
