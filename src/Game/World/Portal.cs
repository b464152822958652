namespace LastCamp.Game.World;

/// <summary>One end of a way across the map.</summary>
public class Portal : Component
{
    // Where people come out, seen from this end.
    public float m_Offset_x;
    public float m_Offset_y;
    public float m_Offset_z;
}
