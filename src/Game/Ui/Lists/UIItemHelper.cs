/*
 * Lets a script reach components by the names of their nodes and set text, pictures, colours,
 * visibility and buttons on them. The setters go through Get, which searches list, remembers what
 * it found and checks the type. When no part fits, the setter changes nothing and the name is
 * reported through Complain.
 */
namespace LastCamp.Game.Ui;

/// <summary>The named parts of a screen or of a row in a list, for its script.</summary>
[AutoRegistLua]
public sealed class UIItemHelper : Component
{
    /// <summary>
    /// Holds hits only, so a missing name is searched for again at the next call. Once a name is
    /// here, a renamed node or a changed list makes no difference to it.
    /// </summary>
    readonly Dictionary<string, Component> cache = [];
    HashSet<string>? complaints;

    /// <summary>One component for each part; its node has the part's name.</summary>
    public List<Component> list = [];

    public void SetTextKey(string objName, int key) => Get<LocalizedText>(objName)?.LocalizationKey = key;
    public void SetText(string objName, string content) => Get<Text>(objName)?.Value = content;

    public void SetImagePath(string objName, string? imagePath)
    {
        // Both lookups stay quiet, because a miss on the first type is normal; one complaint
        // follows if both fail.
        if (Get<AsyncImage>(objName, logNotExists: false) is { } image)
            image.SetImagePath(imagePath);
        else if (Get<AsyncRawImage>(objName, logNotExists: false) is { } raw)
            raw.SetTexturePath(imagePath);
        else
            Complain($"UIItemHelper.SetImagePath(): objName={objName} Not Exists!!!!!!!!!");
    }

    public void SetImageFillAmount(string objName, float fillAmount) => Get<Image>(objName)?.Amount = fillAmount;
    public void SetCanvasGroup(string objName, float alpha) => Get<CanvasGroup>(objName)?.Alpha = alpha;
    public void SetColor(string objName, float r, float g, float b, float a) => Get<Graphic>(objName)?.Color = new Color(r, g, b, a);
    public void SetActive(string objName, bool isActive) => GetComm(objName)?.Node.Active = isActive;
    public void SetActiveEx(string objName, bool isActive) => GetComm(objName)?.Node.SetActiveEx(isActive);

    public void BindButton(string objName, Action<object?, object?, object?, object?, object?>? func,
        object? p1 = null, object? p2 = null, object? p3 = null, object? p4 = null, object? p5 = null) =>
        Get<LuaButton>(objName)?.Bind(func, p1, p2, p3, p4, p5);

    public void UnbindButton(string objName) => Get<LuaButton>(objName)?.Unbind();
    public void SetButtonActive(string objName, bool interactable) => Get<Button>(objName)?.Interactable = interactable;

    public Component? GetComm(string objName) => Get<Component>(objName);

    public T? Get<T>(string objName, bool logNotExists = true) where T : Component
    {
        if (!cache.TryGetValue(objName, out Component? part) && (part = Search(objName)) is not null)
            cache[objName] = part;
        // A name stands for one component, the first living match in list. If that is a Text,
        // asking for a Button by the same name gives null, even if the node has one.
        if (part is T found && found)
            return found;
        if (logNotExists)
            Complain($"UIItemHelper.Get(): objName={objName} type={typeof(T).Name} !!!!!!!!!");
        return null;
    }

    Component? Search(string name) => list.Find(c => c && c.Node.Name == name);

    /// <summary>Once: a script may ask in every frame.</summary>
    void Complain(string line)
    {
        // Add returns false for a line already in the set. The whole line counts, so the same name
        // asked for with another type is reported separately.
        if ((complaints ??= []).Add(line))
            DebugLog.LogError(line);
    }
}
