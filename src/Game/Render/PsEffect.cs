namespace LastCamp.Game.Render;

/// <summary>An effect whose particles can be steered.</summary>
public class PsEffect : EffectBase;
