namespace LastCamp.Game.Bots;

/// <summary>Sees the nearest enemy ahead.</summary>
public sealed class CanSeeTargetChk_AI : SenseTask
{
    public float FovAngle = 45; // half of the cone
    public float Radius = 60;

    protected override bool Notices(Player bot, Player enemy) => Sees(bot, enemy, Radius, FovAngle);
}
