namespace LastCamp.Game.World;

/// <summary>One end of a way across the map; the other end has the same number.</summary>
public sealed class Portal : Board
{
    /// <summary>Logic frames for which an arrival keeps all portals shut for a player.</summary>
    const int Rest = 15;

    public int Id;

    /// <summary>Where people come out, seen from this end.</summary>
    public V3 m_Offset;

    /// <summary>Tells the two ends apart; the same on every peer.</summary>
    public int InstanceId => Node.Id;

    protected override void Touch(Player player)
    {
        if (ObjManager.CurrRenderFrameId - player.TriggerRenderFrameId > Rest && !(player.charData.Is_AI && LeadsOutOfTheRing()))
            player.GetCmdPart().On_Char_Portal(Id, InstanceId);
    }

    /// <summary>People may go there. Bots only come upon a portal on their way, and would die far from where they wanted to go.</summary>
    bool LeadsOutOfTheRing() =>
        GameSceneManager.Instance?.GetTargetPortal(Id, InstanceId) is { } exit && PoisonCircleManager.Instance?.InCircle(exit.Node.Position) == false;
}
