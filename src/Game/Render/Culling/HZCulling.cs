namespace LastCamp.Game.Render;

/// <summary>Culls what hides behind other things.</summary>
public sealed class HZCulling(Camera camera) : CullingSystem<HZManager>(camera);
