namespace LastCamp.Game.Animation;

/// <summary>The kinds of parts a body is put together from.</summary>
public static class AvatarPart
{
    public const string basebody = "basebody";
    public const string body = "body";
    public const string eyes = "eyes";
    public const string face = "face";
    public const string hair = "hair";
    public const string arm = "arm";
    public const string leg = "leg";
    public const string back = "back";
    public const string suit = "suit";
}
