namespace LastCamp.Game.World;

/// <summary>Throws people up.</summary>
public sealed class Springboard : Board
{
    public float UpPower = 20;

    protected override void Touch(Player player) => player.GetCmdPart().On_Char_SpringBoard(UpPower);
}
