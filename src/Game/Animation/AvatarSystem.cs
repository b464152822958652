namespace LastCamp.Game.Animation;

/// <summary>Puts a character's body together out of the parts it wears.</summary>
public class AvatarSystem : Component
{
    /// <summary>Shows the detailed model.</summary>
    public bool UseOriginal;

    /// <summary>The place of a part's model below its skeleton's folder.</summary>
    public static string getAvatarUrlNamePath(string boneName, string path) => $"{boneName}/{path}";

    public void Init(string skeleton, List<string> modelPaths, bool original, Player owner, Action finished, List<int> hidden) { }
    public SkinnedRenderer[]? GetRendererByAvatarPartId(int avatarId) => null;
    public void HidePartById(int id) { }
    public void ShowHidePartById(int id) { }
    public void HideClothBones() { }
    public void ShowClothBones() { }
}
