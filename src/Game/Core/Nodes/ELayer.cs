namespace LastCamp.Game.Core;

/// <summary>The layers that nodes of the game lie on. Maps, templates and scripts use these numbers.</summary>
[AutoRegistLua]
public enum ELayer
{
    Default = 0,
    TransparentFX = 1,
    IgonreRaycast = 2,
    Water = 4,
    UI = 5,
    Ladder = 6,
    WallRun = 7,
    Trigger = 8,
    IgnoreShot = 9,
    Effect = 10,
    Player = 11,
    Enemy = 12,
    Bound = 13,
    IgnorePlayCanShot = 14,
    GUI3D = 15,
    Damageable = 16,
    Shield = 17,
    ShownDamageable = 18,
    Item = 19,
    Terrain = 20,
    PostProcessing = 21,
    FarClipCulling = 22,
    UI_Player_Item = 23,
    Stones = 24,
    Plants = 25,
    SmallObject = 26,
    Portal = 27,
    ShownPlayer = 28,
}
