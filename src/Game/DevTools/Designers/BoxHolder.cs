namespace LastCamp.Game.DevTools;

/// <summary>Base of the tools that show on a body where an action hits, or can be hit.</summary>
public abstract class BoxHolder : Component
{
    static readonly Color Shown = new(0, 1, 0, 1);

    public List<string> actionNameList = [];

    /// <summary>The action being looked at.</summary>
    public string actionName = "";

    public CharData? charData;
    public int totalFrame = 30;
    public float startFrame;
    public float endFrame = 30;

    /// <summary>The marks in the scene, and what they hang on.</summary>
    public List<Node> hitBoxList = [];
    public Node? hitBoxParent;

    public V3[] position = [];
    public Q[] rotate = [];
    public V3[] sizeValue = [];

    public bool isShowing = true;

    public bool isDebug { get; set; }

    public void showHitBox(bool show)
    {
        isShowing = show;
        foreach (Node box in hitBoxList)
        {
            if (!box)
                continue;
            if (box.Get<Renderer>() is { } drawn)
                drawn.Enabled = show;
            else
                box.Get<HitFanShape>()?.Color = show ? Shown : Color.White;
        }
    }

    public void ClearAllBox()
    {
        foreach (Node box in hitBoxList)
            box?.Destroy();
        hitBoxList.Clear();
    }

    /// <summary>What designers see is what the file says; nothing is written back.</summary>
    public void SaveData() { }

    protected override void OnDispose()
    {
        charData = null;
        ClearAllBox();
        hitBoxParent = null;
    }

    /// <summary>Takes over the boxes of an action and marks them on the body.</summary>
    protected void Take(string action, (int Total, int Start, int End) frames, V3[] places, Q[] turns, V3[] sizes, Color color)
    {
        (actionName, totalFrame, startFrame, endFrame) = (action, frames.Total, frames.Start, frames.End);
        (position, rotate, sizeValue) = ([.. places], [.. turns], [.. sizes]);
        ClearAllBox();
        for (int i = 0; i < position.Length; i++)
            hitBoxList.Add(Marks.Box(hitBoxParent ?? Node, position[i], i < rotate.Length ? rotate[i] : Q.Identity, i < sizeValue.Length ? sizeValue[i] : V3.One, color));
        showHitBox(isShowing);
    }
}
