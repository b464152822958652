namespace LastCamp.Game.Ui;

/// <summary>Shows an array of a script as cells, all at once or one after another. The layout of its node places them.</summary>
[AutoRegistLua]
public sealed class SimpleGrid : Component
{
    readonly List<UIRect> items = [];
    readonly ClonePool caches = new();
    LuaTable? selfTable, array;
    LuaFunction? onCreateItem, onComplete;
    int totalCount, count;
    float t;

    public Template? itemTemplate;

    /// <summary>Between two cells pass the square of these seconds.</summary>
    public float duration;

    public ScrollView? scrollRect;
    public bool immediate;

    public bool isComplete { get; private set; }

    public void StartCreate(LuaTable selfTable, LuaTable array, LuaFunction onCreateItem, LuaFunction? onComplete = null)
    {
        HideAll();
        if (scrollRect)
            scrollRect.Position = new V2(scrollRect.Position.X, 1);
        (this.selfTable, this.array, this.onCreateItem, this.onComplete) = (selfTable, array, onCreateItem, onComplete);
        totalCount = array.Length;
        count = 0;
        isComplete = false;
        if (!immediate)
            return;
        while (count < totalCount)
            MakeNext();
        Complete();
    }

    public void HideAll()
    {
        foreach (UIRect item in items)
        {
            if (item && item.Node.Active)
                item.Node.Active = false;
        }
        items.Clear();
    }

    /// <summary>A made cell, counted from 1.</summary>
    public Node? GetItem(int idx) => idx > 0 && idx <= items.Count ? items[idx - 1].Node : null;

    public List<Node> GetItemList() => items.ConvertAll(static i => i.Node);

    /// <summary>The cell of the first element for which the function, asked with the data, says yes.</summary>
    public Node? FindItem(object? data, LuaFunction func)
    {
        for (int k = 1; k <= (array?.Length ?? 0); k++)
        {
            if (func.Ask<bool>(LuaValue.Of(data), array![k]))
                return onCreateItem is null ? null : GetItem(k);
        }
        return null;
    }

    public Node? FindItemByField(object? fieldValue, string fieldName)
    {
        for (int k = 1; k <= (array?.Length ?? 0); k++)
        {
            if (array![k].Table is not { } element)
            {
                DebugLog.Log($"SimpleGrid.FindItemByField :element {k} is no table");
                return null;
            }
            if (Equals(element[fieldName].Object, fieldValue) && GetItem(k) is { } item)
                return item;
        }
        return null;
    }

    public void UpdateItem(Node? item, object? data)
    {
        if (item && data is not null && selfTable is not null)
            onCreateItem?.Send(selfTable, data, item);
    }

    /// <summary>Adds one more cell, once all others are there.</summary>
    public void AddOneItem(object? data)
    {
        if (isComplete && Take() is { } item)
            onCreateItem?.Send(selfTable, data, item.Node);
    }

    protected override void Tick()
    {
        if (onCreateItem is null || isComplete)
            return;
        if (count >= totalCount)
            Complete();
        else if (t >= duration)
        {
            t = 0;
            MakeNext();
        }
        else
            t += Time.Delta / duration;
    }

    protected override void OnDispose()
    {
        (selfTable, array, onCreateItem, onComplete) = (null, null, null, null);
        items.Clear();
        caches.Clear();
    }

    void MakeNext()
    {
        count++;
        if (Take() is { } item)
            onCreateItem!.Send(selfTable, array![count], item.Node, count);
    }

    UIRect? Take()
    {
        if (!itemTemplate)
            return null;
        UIRect item = caches.Take(itemTemplate, Node);
        items.Add(item);
        return item;
    }

    void Complete()
    {
        isComplete = true;
        onComplete?.Send(selfTable);
    }
}
