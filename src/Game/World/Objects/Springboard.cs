namespace LastCamp.Game.World;

/// <summary>Throws people up.</summary>
public sealed class Springboard : Board
{
    const float Here = 1;

    public float UpPower = 20;

    protected override void Touch(Player player)
    {
        CmdPart commands = player.GetCmdPart();
        commands.On_Char_SpringBoard(UpPower);
        // A bot whose way ends on the board would fall onto it for ever. Where it came from there is room.
        if (player.charData is { Is_AI: true } data && (!player.GetMovePart().isMoving || MathHelper.HorizontalDistance(data.targetPos, player.trans.Position) < Here))
            commands.On_Joy_Move(-player.trans.Forward, false, false, 360, false);
    }
}
