namespace LastCamp.Game.Actions.Library;

/// <summary>Runs up a wall or along it.</summary>
public class WallRun : ActionBase
{
    /// <summary>0 up the wall, 1 and 2 along it.</summary>
    public int WallDir => 0;

    public void ChangeDir(int dir) { }
}
