namespace LastCamp.Game.FrameSync;

/// <summary>
/// Judges what a client wants to put into a frame. Only what a client of ours sends gets in, so that all peers see the same list, and nobody
/// speaks for somebody else. Whether a deed is possible is judged when it is carried out.
/// </summary>
static class ClientCommands
{
    /// <summary>Thousandths; no map reaches so far.</summary>
    const int Farthest = 20_000_000;

    /// <summary>Squared; two keys at once point into the corner of a square. Nobody gets faster by it.</summary>
    const float LongestKeys = 2.01f;

    internal static bool IsHonest(CharBattleCmdList list, int sender)
    {
        if (!IsPlace(list.PosX) || !IsPlace(list.PosY) || !IsPlace(list.PosZ))
            return false;
        foreach (BattleCmdMsg m in list.CmdList)
        {
            if (!(list.PvpId == -1 ? IsSetting(m, sender) : IsInput(m, sender)))
                return false;
        }
        return true;
    }

    static bool IsPlace(int thousandths) => thousandths is >= -Farthest and <= Farthest;

    /// <summary>What a client tells the battle itself: his control settings, and that he is ready.</summary>
    static bool IsSetting(BattleCmdMsg m, int sender)
    {
        m.Value1 = sender;
        return m.CmdType is SynCmdType.ClientRoundReady or SynCmdType.InputSetting or SynCmdType.InputSetting2;
    }

    static bool IsInput(BattleCmdMsg m, int sender)
    {
        switch (m.CmdType)
        {
            case SynCmdType.KeyState:
                // The verdict of the server's checks stands there.
                m.SerValue1 = m.Value6 = 0;
                return IsKey(m.Value1);
            case SynCmdType.KeyStateClientFirst:
                return IsPredictedKey(m.Value1);
            case SynCmdType.Move:
                return m.Value5 == 1 || SimMath.LengthSquared(new V3(m.Value1, m.Value2, m.Value3) / 1000) <= LongestKeys;
            case SynCmdType.Sign:
                m.Value1 = sender;
                return true;
            case SynCmdType.SyncSpringJump:
                return Footholds.HasBoard(m, default, float.PositiveInfinity);
            case SynCmdType.SkillHit:
                return !CmdEvt_Char_SkillHit.IsBurst(m.Value3);
            case SynCmdType.BulletBoomHit:
                return !CmdEvt_Char_SkillHit.IsBurst(m.Value1);
            case SynCmdType.GetSyncObjId or SynCmdType.StopMove or SynCmdType.TouchMove or SynCmdType.MouseMove or SynCmdType.LadderState or SynCmdType.BulletHit
                or SynCmdType.WallRunState or SynCmdType.Grappling or SynCmdType.Aimming or SynCmdType.Attack
                or SynCmdType.Jump or SynCmdType.SwimmingState or SynCmdType.BagOperation:
                return true;
            default:
                return false;
        }
    }

    /// <summary>All but the free buff, which only developers give themselves.</summary>
    static bool IsKey(int key) => key is >= GameEnum.KeyInput.PickUp and <= GameEnum.KeyInput.SyncAction and not GameEnum.KeyInput.RavlenChoose;

    static bool IsPredictedKey(int key) => key is GameEnum.KeyInput.Squat or GameEnum.KeyInput.Reload or GameEnum.KeyInput.CgWeapon or GameEnum.KeyInput.Skill_1
        or GameEnum.KeyInput.Skill_2 or GameEnum.KeyInput.Grappling or GameEnum.KeyInput.Freelook or GameEnum.KeyInput.OpenBag or GameEnum.KeyInput.UseItem;
}
