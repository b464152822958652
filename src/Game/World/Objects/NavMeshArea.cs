namespace LastCamp.Game.World;

/// <summary>Marks the part of a map that bots can walk.</summary>
public sealed class NavMeshArea : Component
{
    [Setting] V3 _center;
    [Setting] V3 _size = new(100, 50, 100);

    public Box bounds
    {
        get => new() { Center = Node.Position + _center, Half = _size / 2 };
        set
        {
            _size = value.Half * 2;
            _center = value.Center - Node.Position;
        }
    }
}
