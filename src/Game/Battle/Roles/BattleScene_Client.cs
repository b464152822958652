namespace LastCamp.Game.Battle;

/// <summary>A client's part in a battle that the battle server decides. The scripts end it.</summary>
public sealed class BattleScene_Client : BattleSceneBase
{
    public override void Start()
    {
        if (logic is null)
            FollowOnly();
        base.Start();
    }

    public override void Stop()
    {
        base.Stop();
        LeavePlayer();
    }

    /// <summary>Without rules of its own the scene shows what the frames of the server bring, and nothing else.</summary>
    static void FollowOnly()
    {
        SceneMarkers.DestroyWeapons();
        SceneMarkers.DestroyPlayers();
        SyncClientGameFrame.Instance?.StartFrame();
    }
}
