namespace LastCamp.Game.FrameSync;

/// <summary>A copy of a buff. Those who hold buffs note and restore them.</summary>
public sealed class RePlayBuffData : Kept<RePlayBuffDataInfo>;
