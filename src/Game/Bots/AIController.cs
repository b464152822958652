namespace LastCamp.Game.Bots;

/// <summary>Holds a character for a bot's mind, which acts by the same commands as a person.</summary>
public sealed class AIController : Controller
{
    public V3 lastDir;
    public int SyncFrameCount = 30;

    public override void init(Character character)
    {
        base.init(character);
        AIManager.Instance.StartAI(character);
    }

    protected override void OnGet_Fun() => SyncFrameCount = 30;

    protected override void OnRecycle_Fun()
    {
        if (character is { charData: { } data })
            AIManager.Instance.StopAI(data.PvpId);
    }
}
