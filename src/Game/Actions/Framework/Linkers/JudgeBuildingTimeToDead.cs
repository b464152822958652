namespace LastCamp.Game.Actions.Framework;

/// <summary>A building lives for so many seconds, like the box with a dead player's things.</summary>
public sealed class JudgeBuildingTimeToDead : Judge
{
    BattleBuilding? building;
    float left;

    public JudgeBuildingTimeToDead initData(BattleBuilding building, float seconds)
    {
        this.building = building;
        left = seconds;
        return this;
    }

    public override bool judge()
    {
        if (building is { isDead: false })
            return (left -= Step) > 0;
        discard = true;
        return false;
    }

    protected override void Forget() => building = null;
}
