using System.Collections;
using System.Collections.Immutable;

namespace LastCamp.Game.Animation;

/// <summary>
/// Puts a character's body together out of the parts it wears: one skeleton, and on it a model for each kind of part. Parts load one after
/// another, so that a new character never costs one long frame. A headless program has the skeleton alone.
/// </summary>
[AutoRegistLua]
public sealed partial class AvatarSystem : Component
{
    public const string ORIGINAL_SUFFIX = "_original";
    const string UsualSkeleton = "C1";

    static ImmutableArray<string> PartNames { get; } =
        ["basebody", "body", "eyes", "face", "hair", "arm", "leg", "back", "cloth", "skirt", "headdress", "special"];

    /// <summary>File names of the worn parts by their kind, in the order they load.</summary>
    OrderedDictionary<string, string> models = [];
    Dictionary<string, GameAssetRequest> requests = [];
    readonly HashSet<string> hiddenAtFirst = [];
    readonly Dictionary<string, Node> bones = [];

    List<int>? hiddenParts;
    string skeletonName = "";
    ObjBase? owner;
    Action? finished;
    Node? root;
    LodGroup? lodGroup;
    bool original;
    bool rootVisible = true;

    /// <summary>How often an outfit was asked for. Whoever comes into a running battle sees bodies change owners while they still load: only the last wish counts.</summary>
    int wishes;

    bool enemy;

    /// <summary>The state machine's skeletons; without it, those that play single clips.</summary>
    public bool isNewAnimatorSystem = true;

    /// <summary>The skeleton of this body.</summary>
    public Node? mainObj { get; private set; }

    /// <summary>Nothing is being changed, so the next change may begin.</summary>
    public bool inited { get; private set; }

    /// <summary>Parts of a new outfit are still on their way. Nobody is shown half dressed.</summary>
    public bool IsDressing
    {
        get;
        private set
        {
            field = value;
            ShowRoot(rootVisible);
            (owner as Player)?.ShowWeapons();
        }
    }

    /// <summary>Parts are only seen, so a program that shows nothing has none.</summary>
    static bool HasParts => !GameSettings.IsServerPort && !Peer.Current.Headless;

    /// <summary>The file name of a part as tables name it.</summary>
    public static string getAvatarUrlNamePath(string charBoneName, string partPath) => Peer.Current.Get<PartFiles>().Name(charBoneName, partPath);

    public static string getAvatarUrlName(string charBoneName, int avtId, int charAvatarIdx) =>
        $"{charBoneName}_{((uint)avtId < (uint)PartNames.Length ? PartNames[avtId] : "")}_{charAvatarIdx}";

    /// <summary>The kind of a part: what stands between the first two underscores of its name.</summary>
    public static string getPartStr(string partPath) => partPath.Split('_') is [_, var kind, _, ..] ? kind : "";

    public string GetLoadPath(string name) => $"{(isNewAnimatorSystem ? "NAvatar" : "Avatar")}/{skeletonName}/Model/{name}";

    /// <summary>Begins to put a body together. Called again with the same skeleton, it only changes the parts that differ.</summary>
    public void Init(string aniUrl, IReadOnlyList<string> modelpaths, bool useOriginal, ObjBase? objBase, Action? onAvatarPartChangeFin, List<int>? hideAvatarPartIDList)
    {
        if (string.IsNullOrEmpty(aniUrl))
        {
            DebugLog.LogError("This fighter has no animations");
            return;
        }
        original = useOriginal;
        if (onAvatarPartChangeFin is not null)
            finished = onAvatarPartChangeFin;
        hiddenParts = hideAvatarPartIDList;
        hiddenAtFirst.Clear();
        if (HasParts)
        {
            foreach (int id in hideAvatarPartIDList ?? [])
                hiddenAtFirst.Add(KindOf(id));
        }
        if (aniUrl == skeletonName && mainObj)
        {
            // Who comes back to life takes up the body that rested meanwhile.
            if (owner is { viewNode: null })
                owner.initView(mainObj!, false);
            if (HasParts)
                ChangeOutfit(modelpaths);
            return;
        }

        // The parts of the old skeleton must not go on arriving.
        StopRoutines();
        Clear();
        skeletonName = aniUrl;
        foreach (string path in modelpaths)
            models[getPartStr(path)] = original ? path + ORIGINAL_SUFFIX : path;
        if (objBase is null)
            Node.Name = aniUrl;
        owner = objBase;
        inited = false;
        if (!LoadBone())
            return;
        InitAvatarRoot();
        IsDressing = HasParts;
        if (HasParts)
            StartRoutine(LoadAvatarPart());
    }

    bool LoadBone()
    {
        DataManager? data = DataManager.Instance;
        Dictionary<string, GameAssetRequest>? known = isNewAnimatorSystem ? data?.AniBoneDic : data?.AniBoneOldDic;
        if (known?.GetValueOrDefault(skeletonName)?.GetAsset(0) is not Template template)
        {
            DebugLog.LogError("There is no skeleton", skeletonName);
            skeletonName = "";
            inited = true;
            finished?.Invoke();
            return false;
        }
        mainObj = template.Copy();
        mainObj.Name = skeletonName;
        if (owner is not null)
        {
            owner.initView(mainObj, false);
        }
        else
        {
            mainObj.SetParent(Node);
            mainObj.SetLocal(default, Q.Identity);
        }
        KeepCloths(skeletonName, mainObj);
        SetBones();
        return true;
    }

    void InitAvatarRoot()
    {
        root = new Node("AvatarRoot", mainObj) { Layer = (int)ELayer.Player };
        lodGroup = root.Add<LodGroup>();
        lodGroup.Levels = single = [new LodLevel()];
        combined = [];
    }

    /// <summary>The bones of the skeleton by name; of two with one name, the first.</summary>
    public Dictionary<string, Node> GetBones()
    {
        if (bones.Count == 0)
            SetBones();
        return bones;
    }

    void SetBones()
    {
        bones.Clear();
        if (mainObj is { } skeleton && skeleton)
            Name(skeleton);

        void Name(Node node)
        {
            if (!node.ActiveInTree && node != mainObj)
                return;
            bones.TryAdd(node.Name, node);
            foreach (Node child in node.Children)
                Name(child);
        }
    }

    static string KindOf(int partId) => getPartStr(getAvatarUrlName(UsualSkeleton, partId, 1));

    void Clear()
    {
        foreach (GameAssetRequest request in requests.Values)
            request.Unload();
        requests.Clear();
        models.Clear();
        cloths.Clear();
        bones.Clear();
    }

    protected override void OnDispose()
    {
        Clear();
        if (owner is null && mainObj)
            mainObj!.DestroyNow();
        mainObj = null;
        owner = null;
        finished = null;
        skeletonName = "";
    }
}
