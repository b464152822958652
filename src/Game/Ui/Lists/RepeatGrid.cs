namespace LastCamp.Game.Ui;

/// <summary>A long list of equal cells in a scroll view: only the rows near what is seen exist.</summary>
[AutoRegistLua]
public sealed class RepeatGrid : Component
{
    const float Margin = 0.05f;

    readonly List<UIRect> items = [];
    readonly List<object?> datas = [];
    readonly ClonePool itemsCache = new();
    Action<object?, UIRect, object?, int>? onCreateItem;
    object? self;
    float contentWidth, itemWidth, itemHeight;
    int index;
    bool isInit;

    public ScrollView? scrollRect;
    public UIRect? content;
    public Template? itemTemplate;
    public int colCount = 1;

    public void StartCreate(LuaTable self, LuaTable array, Action<object?, UIRect, object?, int> onCreateItem)
    {
        if (!scrollRect || !content || !itemTemplate)
        {
            DebugLog.LogError("RepeatGrid", Node.Name, "has no scroll view, content or template");
            return;
        }
        if (!isInit)
            Measure(scrollRect, content, itemTemplate);
        foreach (UIRect item in items)
            item.Node.Active = false;
        items.Clear();
        content.Size = new V2(contentWidth, 0);
        (this.self, this.onCreateItem, index) = (self, onCreateItem, 0);
        datas.Clear();
        for (int i = 1; i <= array.Length; i++)
            datas.Add(array[i].Object);

        int rowCount = (int)MathF.Ceiling(scrollRect.Rect.Extent.Y / itemHeight);
        for (int i = 0; i < rowCount && index + items.Count < datas.Count; i++)
            MakeBottomRow();
        scrollRect.Position = new V2(scrollRect.Position.X, 1);
    }

    public List<UIRect> GetItemList() => items;
    public int GetFirstItemIndex() => index;

    /// <summary>The cell that shows an element, counted from 0; none when it is out of sight.</summary>
    public UIRect? GetItem(int dataIndex) => dataIndex >= index && dataIndex < index + items.Count ? items[dataIndex - index] : null;

    public void UpdateOneItem(object? data, int dataIndex)
    {
        if (dataIndex >= 0 && dataIndex < datas.Count)
            datas[dataIndex] = data;
        if (GetItem(dataIndex) is { } item)
            onCreateItem?.Invoke(self, item, data, dataIndex);
    }

    void Measure(ScrollView view, UIRect room, Template template)
    {
        isInit = true;
        UI.Rebuild(view.Rect);
        contentWidth = room.Size.X;
        UIRect first = itemsCache.Take(template, room.Node);
        (itemWidth, itemHeight) = (first.Size.X, MathF.Max(first.Size.Y, 1));
        first.Node.Active = false;
        view.Changed.Add(OnScrolled);
    }

    void MakeBottomRow()
    {
        if (colCount < 1)
            return;
        float y = items.Count == 0 ? 0 : PlaceOf(items[^1]).Y - itemHeight;
        int made = 0;
        for (; made < colCount && index + items.Count < datas.Count; made++)
        {
            int at = index + items.Count;
            Add(items.Count, at, new V2(itemWidth * made, y));
        }
        if (made > 0)
            content!.Size = new V2(contentWidth, content.Size.Y + itemHeight);
    }

    void MakeTopRow()
    {
        float y = items.Count == 0 ? 0 : PlaceOf(items[0]).Y + itemHeight;
        for (int i = 0; i < colCount && index > 0; i++)
        {
            index--;
            Add(0, index, new V2(itemWidth * (colCount - 1 - i), y));
        }
    }

    void Add(int place, int at, V2 corner)
    {
        UIRect item = itemsCache.Take(itemTemplate!, content!.Node);
        item.Node.Index = item.Node.Parent!.Children.Count - 1;
        onCreateItem?.Invoke(self, item, datas[at], at);
        // Cells hang on the content's upper left corner.
        item.AnchorMin = item.AnchorMax = new V2(0, 1);
        item.Offset = corner + new V2(item.Size.X * item.Pivot.X, -item.Size.Y * (1 - item.Pivot.Y));
        items.Insert(place, item);
    }

    static V2 PlaceOf(UIRect item) => item.Offset - new V2(item.Size.X * item.Pivot.X, -item.Size.Y * (1 - item.Pivot.Y));

    void HideTopRow()
    {
        for (int i = 0; i < colCount && items.Count > 0; i++, index++)
        {
            items[0].Node.Active = false;
            items.RemoveAt(0);
        }
    }

    void HideBottomRow()
    {
        int row = (items.Count - 1) / colCount;
        while (items.Count > 0 && (items.Count - 1) / colCount == row)
        {
            items[^1].Node.Active = false;
            items.RemoveAt(items.Count - 1);
        }
        content!.Size = new V2(contentWidth, content.Size.Y - itemHeight);
    }

    void OnScrolled(V2 position)
    {
        Rect view = scrollRect!.View;
        if (items.Count > 0 && items[0].Bounds is var first)
        {
            if (first.YMax < view.YMax - Margin)
                MakeTopRow();
            else if (first.YMin > view.YMax + Margin)
                HideTopRow();
        }
        if (items.Count > 0 && items[^1].Bounds is var last)
        {
            if (last.YMin > view.YMin + Margin)
                MakeBottomRow();
            else if (last.YMax < view.YMin - Margin)
                HideBottomRow();
        }
    }
}
