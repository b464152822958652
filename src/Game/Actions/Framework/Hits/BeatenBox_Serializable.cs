namespace LastCamp.Game.Actions.Framework;

/// <summary>Where melee swings can hit a character while it runs one action label. The lists have one entry a box.</summary>
public sealed class BeatenBox_Serializable : Record
{
    public string actionName = "";
    public int totalFrame = 30;

    /// <summary>Outside these frames of the action nothing hits.</summary>
    public int startFrame;
    public int endFrame = 30;
    public V3[] position = [];
    public Q[] rotate = [];
    public V3[] sizeValue = [];
}
