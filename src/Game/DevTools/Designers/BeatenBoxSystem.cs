namespace LastCamp.Game.DevTools;

/// <summary>Shows where a body can be hit during an action.</summary>
public sealed class BeatenBoxSystem : BoxHolder
{
    public BeatenBox_Serializable? beatenData;

    public void LoadData()
    {
        if (beatenData is { } data)
            Take(data.actionName, (data.totalFrame, data.startFrame, data.endFrame), data.position, data.rotate, data.sizeValue, new Color(0.1f, 0.8f, 1, 1));
    }
}
