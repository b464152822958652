using LastCamp.Game.Bots;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;

namespace LastCamp.Bench;

/// <summary>Strolls here and there from ever new places, and notes what no place should do to anybody.</summary>
sealed class Wanderer(Landings landings, List<Mishap> mishaps)
{
    // In logic frames
    const int Stay = 300, Settling = 3, Stroll = 30, Struggle = 15, Held = 180;

    /// <summary>Who leaps out of the water rises by more than his own height.</summary>
    const float HighestRise = 2.2f;

    const float WidestStep = 1.6f, Free = 1.2f;

    /// <summary>Portals and new rounds put people elsewhere.</summary>
    const float Elsewhere = 8;

    V3 was, began, anchor;
    int frame = Stay, still;

    public int Walks { get; private set; }
    public double Metres { get; private set; }

    public void Next(Player player)
    {
        // A new round wakes the minds again.
        AIManager.Instance.PausedAI(player.charData.PvpId);
        player.charData.beGod = player.charData.isMyPlayer = true;
        player.charData.Is_AI = false;
        V3 at = player.trans.Position;
        if (++frame > Stay || (frame > Settling && IsOver(player, at)))
            Begin(player);
        else
            Walk(player);
        was = player.trans.Position;
    }

    void Begin(Player player)
    {
        frame = still = 0;
        Walks++;
        began = anchor = landings.Next();
        player.GetCmdPart().On_Joy_Up(false);
        player.GetCmdPart().On_Put(began);
    }

    bool IsOver(Player player, V3 at)
    {
        V3 step = at - was;
        float length = SimMath.Length(step);
        if (length > Elsewhere)
            return true;
        Metres += length;
        still++;
        if (SimMath.Distance(at, anchor) > Free)
            (anchor, still) = (at, 0);
        string? what = step.Y > HighestRise ? "thrown"
            : SimMath.Length(step with { Y = 0 }) > WidestStep ? "pushed"
            : !Physics.Ray(at + new V3(0, 1, 0), -V3.UnitY, out _, mask: LayerHelper.GetGroundLayerMask()) ? "fallen"
            : still > Held ? "held"
            : null;
        if (what is null)
            return false;
        mishaps.Add(new Mishap(what, at, was, began, $"{player.charData.currentBaseAction} in state {player.GetCurStateID()}"));
        return true;
    }

    /// <summary>Whoever gets nowhere tries all directions, each with a leap.</summary>
    void Walk(Player player)
    {
        bool struggles = still > Stroll;
        if (frame % (struggles ? Struggle : Stroll) == 1)
        {
            float yaw = struggles ? frame / Struggle * 135 : landings.Dice.NextSingle() * 360;
            player.GetCmdPart().On_Joy_Move(SimMath.Euler(0, yaw, 0) * V3.UnitZ, landings.Dice.Next(3) == 0, false, 0, true);
        }
        if ((struggles && frame % Struggle == Struggle / 2) || landings.Dice.Next(2 * Stroll) == 0)
            player.GetCmdPart().On_Jump(1);
    }
}
