namespace LastCamp.Game.Objects;

/// <summary>
/// Feels for ladders, walls and water on a player's way and raises the commands that let the player use them. It changes no state itself,
/// so that everybody sees the change in the same logic frame.
/// </summary>
public sealed partial class AssistComponet
{
    // A command has been raised that is not answered yet, or the character is in the water it asked for.
    bool m_AssistStateChecked;
    Player? m_Owner;

    Player Owner => m_Owner!;
    CharData Data => Owner.charData;
    Node Body => Owner.trans;

    public void SetOwner(Player player)
    {
        m_Owner = player;
        m_AssistStateChecked = m_LadderStateFit = m_WallRunStateFit = false;
        m_CurrentLadderCollider = null;
        wallInstanceId = 0;
        waterHitInfo = default;
        waterIdlePosY = waterMovePosY = CurrentWaterPosY = 0;
    }

    /// <summary>Nobody vaults.</summary>
    public static bool TryEnterVault() => false;

    public void Dispose()
    {
        m_LadderList.Clear();
        m_CurrentLadderCollider = null;
        m_Owner = null;
    }

    /// <summary>One logic frame. Ladders and walls are for people: bots have ways of their own.</summary>
    public void SyncUpdate()
    {
        if (m_Owner is null)
            return;
        if (Data.IsPlayedHere)
        {
            LadderAssistTryHandler();
            WallRunAssistTryHandler();
        }
        if (Owner.IsSteeredHere)
            SwimmingAssistTryHandler();
    }

    /// <summary>A raised command has run. When the character did not take it up, the search goes on.</summary>
    public void OnAnswered()
    {
        if (m_Owner?.GetCurStateID() is not (GameEnum.CharState.Char_Ladder or GameEnum.CharState.Char_WallRun or GameEnum.CharState.Char_Swimming))
            m_AssistStateChecked = false;
    }

    bool IsIdle => Owner.GetCurStateID() == GameEnum.CharState.Char_Idle && !m_AssistStateChecked && Data.currentUpLayerAction == GameEnum.ActionLabel.UpIdle;
}
