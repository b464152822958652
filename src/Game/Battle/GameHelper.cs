namespace LastCamp.Game.Battle;

/// <summary>Angles and distances that movement and weapons share, and small questions about the running battle.</summary>
[AutoRegistLua]
public static class GameHelper
{
    public const float m_IntersectionCos = 0.57357645f;
    public const float m_WallTriggerCos = 0.8660254f;
    public const float m_TurnTriggerCos = 0.70710677f;
    public const float m_NormalTriggerCos = 0.9961947f;
    public const float m_GrappleDistance = 30;
    public const int MaxGunHitCount = 30;

    /// <summary>Counts a kill of a character and gives how many it has made in quick succession.</summary>
    public static int AddCombo(int pvpId)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(pvpId)?.charData is not { } data)
            return 1;
        int now = ObjManager.CurrRenderFrameId, since = now - data.LastComboFrame;
        data.Combo = since < 0 || since > GameConfig.ComboFrameInterval ? 1 : data.Combo + 1;
        data.LastComboFrame = now;
        return data.Combo;
    }

    /// <summary>This client lies far behind the battle server and hurries after it.</summary>
    public static bool IsFastPlay() =>
        !GameSettings.IsServerPort && !GameSettings.IsSingleMode && SyncClientGameFrame.Instance?.isChasingServerPlay() == true;

    /// <summary>Tells the battle server that everything has loaded.</summary>
    public static void SendReady()
    {
        if (GameSettings.isMultiplayer && !GameSettings.IsServerPort)
            SyncClientGameFrame.Instance?.SendReady();
    }
}
