namespace LastCamp.Game.FrameSync;

/// <summary>The frame stream of a world that gets all it knows from another program, and that is mostly neither seen nor heard.</summary>
sealed class FollowingFrames : SyncClientGameFrame
{
    internal bool Shown { get; set; }

    public override bool isFastPlay => !Shown;
    internal override bool Unheard => !Shown;

    /// <summary>Nobody plays here: the one who plays in the other program is a fighter like all others.</summary>
    internal void Enter(BattleLoginInBack message)
    {
        OnRecievedBattleLoginInBack(null!, message);
        GameSceneManager.Instance!.MypvpId = 0;
    }

    protected override void Connect() { }
}
