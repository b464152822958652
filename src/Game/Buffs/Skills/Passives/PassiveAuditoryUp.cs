/*
 * Scans the players at intervals for noisy enemies in range and reports the nearest to scripts.
 * onUpdate gathers time and starts WolfCheckFootStep, which files each player into heard or drops
 * it from there. The list outlives a single scan, so that an enemy falling silent can be reported
 * as leaving.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Tells the player of the nearest enemy that makes a noise.</summary>
sealed class PassiveAuditoryUp(Character character, int passiveSkillId) : PassiveSkill(character, passiveSkillId)
{
    /// <summary>
    /// Sorted nearest first, with at most one entry for each id; Hear keeps both rules.
    /// </summary>
    readonly List<(int PvpId, float Distance)> heard = [];
    float sinceCheck;

    internal override bool CanServeAgain => true;

    public override void onPassiveSkillExecute()
    {
        if (obj is not { charData: { } data })
            return;
        data.AuditoryUpLevel = value1[0];
        data.AuditoryRange = value2[0];
        isActiving = true;
    }

    public override void onUpdate()
    {
        // The division is between integers, so 1500 waits 1 second, and a value below 1000 gives 0
        // and a scan on each update.
        base.onUpdate();
        // Whole seconds, as the table means them.
        if (sinceCheck < value2[1] / 1000)
        {
            sinceCheck += GameSettings.Instance.fixDeltaTime;
            return;
        }
        sinceCheck = 0;
        if (obj is { } player)
            WolfCheckFootStep(player);
    }

    public override void onBackUp()
    {
        // Needed because the object may serve again: enemies and time from one life must not carry
        // over into the next.
        heard.Clear();
        sinceCheck = 0;
        if (obj is { charData: { } data })
            data.AuditoryUpLevel = data.AuditoryRange = 0;
    }

    void WolfCheckFootStep(Player player)
    {
        List<Player> players = ObjManager.Instance.playerOnList;
        for (int i = 0; i < players.Count; i++)
        {
            CharData other = players[i].charData;
            float distance = SimMath.Distance(players[i].nodeTrans.Position, player.nodeTrans.Position);
            // Teammates, the player itself, and enemies too far off or quiet go to the other
            // branch. Forget is true just for those heard before, so the leaving event is sent
            // once, not on each scan.
            if (other.camp != player.charData.camp && distance <= value2[0] && IsLoud(other.currentBaseAction))
                Hear(other.PvpId, distance);
            else if (Forget(other.PvpId) && player.isCamTarget())
                EventCenter.sendForLua(SystemEvent.ON_WOLF_SKILL_LEAVE, other.PvpId);
        }
        // Sent again on each scan as long as somebody is heard.
        if (heard.Count > 0 && player.isCamTarget())
            EventCenter.sendForLua(SystemEvent.ON_WOLF_SKILL_REACTION, heard[0].PvpId);
    }

    /// <summary>Files an enemy by its distance, behind those as near.</summary>
    void Hear(int pvpId, float distance)
    {
        // The old entry goes first, as its distance may have changed.
        Forget(pvpId);
        int at = 0;
        // With distances 3, 5 and 8 filed, a new 5 goes in at index 2, behind the equal one.
        while (at < heard.Count && heard[at].Distance <= distance)
            at++;
        heard.Insert(at, (pvpId, distance));
    }

    bool Forget(int pvpId)
    {
        for (int i = 0; i < heard.Count; i++)
        {
            if (heard[i].PvpId != pvpId)
                continue;
            heard.RemoveAt(i);
            return true;
        }
        return false;
    }

    static bool IsLoud(string label) =>
        label is GameEnum.ActionLabel.Walk or GameEnum.ActionLabel.CrouchWalk or GameEnum.ActionLabel.Run or GameEnum.ActionLabel.CrouchRun
            or GameEnum.ActionLabel.Dash or GameEnum.ActionLabel.WallRun or GameEnum.ActionLabel.Aiming or GameEnum.ActionLabel.ScopeAiming;
}
