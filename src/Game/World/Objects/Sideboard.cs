/*
 * Notes its own facing and place once, when created, so a board moved later would still throw from
 * the old spot. A touch counts only from the front half, and GetBounceDir then mirrors the
 * player's level speed on the board's face.
 */
namespace LastCamp.Game.World;

/// <summary>Throws people off its front.</summary>
public sealed class Sideboard : Board
{
    const float Widest = 60;

    public float UpPower = 8;
    public float SidePower = 0.3f;

    V3 forward, forwardRight, forwardLeft, position;

    protected override void OnCreate()
    {
        forward = Node.Forward;
        forwardRight = SimMath.Rotate(SimMath.Euler(0, Widest, 0), forward);
        forwardLeft = SimMath.Rotate(SimMath.Euler(0, -Widest, 0), forward);
        position = Node.Position;
    }

    protected override void Touch(Player player)
    {
        if (SimMath.Dot(player.nodeTrans.Position - position, forward) >= 0)
            player.GetCmdPart().On_Char_SideBoard(UpPower, SidePower, GetBounceDir(player));
    }

    /// <summary>Where the board throws a player: like a ball off a wall, but never far to the side.</summary>
    public V3 GetBounceDir(Player player)
    {
        MovePart move = player.GetMovePart();
        // Somebody standing still has no speed to mirror and is thrown straight forward.
        V3 speed = move.jumping || move.isMoving ? move.GetNextMoveSpeedDic() : default;
        speed.Y = 0;
        if (speed == default)
            return forward;
        V3 direction = SimMath.Normalize(SimMath.Reflect(speed, forward));
        if (SimMath.Angle(direction, forward) <= Widest)
            return direction;
        // The sign of Y tells the side: forward (0,0,1) and direction (1,0,0) give Y = 1, so
        // forwardRight.
        return SimMath.Cross(forward, direction).Y > 0 ? forwardRight : forwardLeft;
    }
}
