namespace LastCamp.Game.Animation;

/// <summary>What others may know of a character's arms.</summary>
public interface IPlayerIKController
{
    IKSolver? LeftIK { get; }
    IKSolver? RightIK { get; }
    bool IsAiming { get; }
    V3 AimPosition { get; set; }
}
