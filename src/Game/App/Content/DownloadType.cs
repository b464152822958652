namespace LastCamp.Game.App;

/// <summary>What an optional download is for; named together with an id of that kind.</summary>
[AutoRegistLua]
public enum DownloadType
{
    Character,
    Gun,
    Scene,
    Expression,
    Package,
}
