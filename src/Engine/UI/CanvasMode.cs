namespace LastCamp.Engine;

public enum CanvasMode
{
    Overlay,
    Camera,
    World,
}
