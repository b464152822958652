namespace LastCamp.Game.FrameSync;

/// <summary>A copy of what a player has achieved.</summary>
public sealed class RePlayPlayerBattleData : Kept<RePlayPlayerBattleDataInfo>
{
    public void initData(PlayerBattleInfo player) => player.Save(Record);
    public void ApplyData(PlayerBattleInfo player) => player.Load(Record);
}
