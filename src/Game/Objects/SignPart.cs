namespace LastCamp.Game.Objects;

/// <summary>The marks that a player sets on the map for the team.</summary>
public class SignPart
{
    public void Init(Character c) { }
    public void Reset() { }
    public void FireSign(GameEnum.SignType type) { }
    public void RecivieSign(V3 point, int pvpId, int signType, int itemId, int itemPvpid) { }
}
