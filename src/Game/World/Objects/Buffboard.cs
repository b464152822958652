namespace LastCamp.Game.World;

/// <summary>Gives a buff to whoever steps on it.</summary>
public sealed class Buffboard : Board
{
    public int BuffId;

    protected override void Touch(Player player) => player.GetCmdPart().On_Char_BuffBoard(BuffId);
}
