namespace LastCamp.Game.FrameSync;

/// <summary>Runs the commands of the frames that arrive, on every peer alike.</summary>
public class SyncGameFrame : ComponentSingleton<SyncGameFrame>;
