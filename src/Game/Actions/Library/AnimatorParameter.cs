namespace LastCamp.Game.Actions.Library;

/// <summary>Float parameters that the moves write to a character's animator.</summary>
static class AnimatorParameter
{
    internal static readonly int PosX = Animator.Id("PosX");
    internal static readonly int PosY = Animator.Id("PosY");
    internal static readonly int AniBaseSpeed = Animator.Id("AniBaseSpeed");
    internal static readonly int WeaponType = Animator.Id("WeaponType");
}
