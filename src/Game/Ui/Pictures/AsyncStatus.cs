namespace LastCamp.Game.Ui;

/// <summary>How far a picture that is fetched by its path has come.</summary>
[AutoRegistLua]
public enum AsyncStatus
{
    None,
    Loading,
    Succeeded,
    Failed,
}
