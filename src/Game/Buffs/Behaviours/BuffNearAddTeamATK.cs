/*
 * Every two seconds gathers the living players of the holder's camp within a distance of 100 and,
 * if there are at least two, grants each the buff that StackedId picks.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Gives another buff to the holder and its comrades near by, again and again while there are any.</summary>
sealed class BuffNearAddTeamATK : BuffBehaviour
{
    const float Dic = 100;
    const int IntervalSeconds = 2;

    readonly List<Player> nearTeam = [];
    int lastCheckFrame;

    /// <summary>
    /// With 0 the first update checks at once, unless Now is still below two seconds of frames.
    /// </summary>
    public override void onExecute() => lastCheckFrame = 0;

    public override void onUpdate()
    {
        if (Player is not { } player || Now < lastCheckFrame + IntervalSeconds * GameSettings.Instance.FixFrameRate)
            return;
        lastCheckFrame = Now;
        nearTeam.Clear();
        foreach (Player mate in Registry.playerOnList)
        {
            if (!mate.isRecycleState && mate.charData.camp == Data.camp && mate.GetCurStateID() != GameEnum.CharState.Char_Dead
                && SimMath.Distance(mate.nodeTrans.Position, player.nodeTrans.Position) <= Dic)
                nearTeam.Add(mate);
        }
        // A living holder finds itself at distance 0, so a single entry means that it is alone.
        if (nearTeam.Count > 1)
        {
            foreach (Player mate in nearTeam)
                GrantNear(mate, StackedId(Value1), Me);
        }
        nearTeam.Clear();
    }
}
