namespace LastCamp.Game.World;

/// <summary>Marks a spawn point, and shows it to the designers of the map.</summary>
public sealed class PointDisplay : Component
{
    public string text = "";
    public V3 textOffset = new(0, 1, 0);
    public Color textColor = Color.White;
    public int fontSize = 20;
    public bool showObjName = true;
    public Color sphereColor = Color.White;
    public float sphereRadius = 0.2f;
    public bool lookThrough;

    // Flat, so that templates can fill them.
    public PointType pointType;
    public int id;
    public int groupID;

    public PointData Data => new() { pointType = pointType, id = id, groupID = groupID };
}
