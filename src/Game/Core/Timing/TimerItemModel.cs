namespace LastCamp.Game.Core;

/// <summary>One running timer.</summary>
public sealed class TimerItemModel : PoolObj
{
    /// <summary>Seconds, or logic frames for a frame timer.</summary>
    public float delay;

    /// <summary>What has passed since the start or the last firing.</summary>
    public float during;

    public bool isFrame;
    public bool isLoop;
    public Action? callBack;

    /// <summary>Finished or cancelled: leaves at the start of the next pass.</summary>
    public bool removeFlag;

    /// <summary>Handed to whoever asks for it while the callback runs.</summary>
    public int tag;

    public override void onRecycle() => callBack = null;
    public override void onRelease() => callBack = null;
}
