namespace LastCamp.Game.Bots;

/// <summary>How a step of a bot's tree went.</summary>
public enum TaskResult
{
    Inactive = 0,
    Failure = 1,
    Success = 2,
    Running = 3,
}
