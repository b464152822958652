namespace LastCamp.Game.Objects;

/// <summary>Feels for ladders, walls and water on a player's way and raises the commands that let the player use them.</summary>
public sealed class AssistComponet
{
    Player? owner;
    float idleY, moveY;

    /// <summary>The collider of the wall last run on, which can't be run on again before the ground is touched.</summary>
    public int wallInstanceId { get; set; }

    /// <summary>The height of the water surface around the player.</summary>
    public float CurrentWaterPosY { get; set; }

    public void SetOwner(Player player) => owner = player;
    public void Dispose() => owner = null;

    /// <summary>One pass, logic or not.</summary>
    public void SyncUpdate(bool isSyn) { }

    public void EnterLadder() { }
    public void ExitLadder() { }
    public void EnterWallRun() { }
    public void ExitWallRun() { }
    public void ExitSwimmingState() { }

    /// <summary>Whether the player is at its swimming height or under water.</summary>
    public bool TryEnterSwimming() => false;

    /// <summary>From the surface to the ground; endless without one.</summary>
    public float GetWaterDepth() => float.PositiveInfinity;

    /// <summary>The height of the feet of a swimmer who rests or moves.</summary>
    public float GetWaterPositionY(bool isMove) => isMove ? moveY : idleY;

    public void SetWaterPositionY(float idle, float move)
    {
        idleY = idle;
        moveY = move;
    }
}
