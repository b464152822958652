namespace LastCamp.Game.Core;

/// <summary>The tags by which the game finds and tells apart the nodes of maps and templates.</summary>
public static class TagHelper
{
    public const string Untagged = nameof(Untagged);
    public const string Respawn = nameof(Respawn);
    public const string Finish = nameof(Finish);
    public const string EditorOnly = nameof(EditorOnly);
    public const string MainCamera = nameof(MainCamera);
    public const string Player = nameof(Player);
    public const string GameController = nameof(GameController);
    public const string Chest = nameof(Chest);
    public const string Stomach = nameof(Stomach);
    public const string Head = nameof(Head);
    public const string Arm = nameof(Arm);
    public const string Leg = nameof(Leg);
    public const string Enemy = nameof(Enemy);
    public const string SceneStreamer = nameof(SceneStreamer);
    public const string UICamera = nameof(UICamera);
    public const string SceneBorn = nameof(SceneBorn);
    public const string Shield = nameof(Shield);
    public const string HitBox = nameof(HitBox);
    public const string BornPoint = nameof(BornPoint);
    public const string PreviewCameraPath = nameof(PreviewCameraPath);
    public const string PreviewPoint = nameof(PreviewPoint);
    public const string PathFinder = nameof(PathFinder);
    public const string Road = nameof(Road);
    public const string DamageTarget = nameof(DamageTarget);
    public const string RefreshPoint = nameof(RefreshPoint);
    public const string Terrain = nameof(Terrain);
    public const string DynamicObj = nameof(DynamicObj);
    public const string RefreshAirPoint = nameof(RefreshAirPoint);
    public const string Ladder = nameof(Ladder);
    public const string MoveCube = nameof(MoveCube);
    public const string Portal = nameof(Portal);
    public const string VorrinBone = nameof(VorrinBone);

    public static bool CompareTag(Node target, string tag) => target.Tag == tag;
}
