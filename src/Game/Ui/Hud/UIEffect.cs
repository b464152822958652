using System.Text;

namespace LastCamp.Game.Ui;

/// <summary>Greys a widget out, or lets the blurred battle shine through it. Widgets with the same wishes share one material.</summary>
[AutoRegistLua]
public sealed class UIEffect : UIComponent
{
    public const string KEYWORD_BLUR = "_BLURBACKGROUND_ON";
    public const string KEYWORD_GRAY = "_GRAY_ON";
    public const string KEYWORD_NONE = "_TOCOLORSPACE_NONE";
    public const string KEYWORD_TO_LINEAR = "_TOCOLORSPACE_TO_LINEAR";
    public const string KEYWORD_TO_GAMMA = "_TOCOLORSPACE_TO_GAMMA";

    public enum ColorSpaceAction
    {
        None,
        ToLinear,
        ToGamma,
    }

    Graphic? m_Graphic;
    Material? before;

    public bool BlurBackground
    {
        get;
        set => Set(ref field, value);
    }

    public bool Gray
    {
        get;
        set => Set(ref field, value);
    }

    public ColorSpaceAction ToColorSpace
    {
        get;
        set => Set(ref field, value);
    }

    static Shared All => Peer.Current.Get<Shared>();

    /// <summary>The material that these wishes need; without any, the given one.</summary>
    public Material? GetModifiedMaterial(Material? material)
    {
        if (!Running)
            return material;
        StringBuilder words = All.Words.Clear();
        if (BlurBackground)
            words.Append(KEYWORD_BLUR);
        if (Gray)
            words.Append(KEYWORD_GRAY);
        if (ToColorSpace != ColorSpaceAction.None)
            words.Append(ToColorSpace == ColorSpaceAction.ToGamma ? KEYWORD_TO_GAMMA : KEYWORD_TO_LINEAR);
        if (words.Length == 0)
            return material;
        string key = words.ToString();
        if (All.Materials.TryGetValue(key, out Material? known))
            return known;
        var made = new Material(Shader.Find("Project/UI/Default"));
        made.Keyword(KEYWORD_BLUR, BlurBackground);
        made.Keyword(KEYWORD_GRAY, Gray);
        made.Keyword(KEYWORD_TO_GAMMA, ToColorSpace == ColorSpaceAction.ToGamma);
        made.Keyword(KEYWORD_TO_LINEAR, ToColorSpace == ColorSpaceAction.ToLinear);
        return All.Materials[key] = made;
    }

    /// <summary>Tells the blur pass whether this widget needs it.</summary>
    public void CheckBlur()
    {
        if (BlurBackground && Running)
            RegisterBlur();
        else
            UnregisterBlur();
        if (m_Graphic is { Running: true } shown)
            shown.Changed();
    }

    public void RegisterBlur()
    {
        if (All.Blurred.Add(this))
            BlurFeature.RegisterBlurCount++;
    }

    public void UnregisterBlur()
    {
        if (All.Blurred.Remove(this))
            BlurFeature.RegisterBlurCount--;
    }

    protected override void OnCreate()
    {
        m_Graphic = Node.Get<Graphic>();
        before = m_Graphic?.Material;
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        Apply();
    }

    protected override void OnDeactivate()
    {
        Apply();
        base.OnDeactivate();
    }

    protected override void OnDispose() => UnregisterBlur();

    void Set<T>(ref T wish, T value) where T : struct
    {
        if (wish.Equals(value))
            return;
        wish = value;
        Apply();
    }

    void Apply()
    {
        CheckBlur();
        if (m_Graphic)
            m_Graphic.Material = GetModifiedMaterial(before);
    }

    sealed class Shared
    {
        internal readonly StringBuilder Words = new(256);
        internal readonly Dictionary<string, Material> Materials = [];
        internal readonly HashSet<UIEffect> Blurred = [];
    }
}
