namespace LastCamp.Game.Ui;

/// <summary>A conversation: bubbles of any height, the own ones on the right. Only those near what is seen exist.</summary>
[AutoRegistLua]
public sealed class ChatVerticleList : Component
{
    const float Margin = 0.05f, MoveSeconds = 0.1f, EmptyHeight = 10;

    readonly List<UIRect> items = [];
    readonly List<LuaTable?> datas = [];
    readonly ClonePool others = new(), own = new();
    readonly V3[] corners = new V3[4];
    UIRect content = null!;
    LuaTable? self;
    LuaFunction? onCreateItem;
    float low, high, startValue, t = 1;
    int index;
    bool measured;

    public ScrollView? scrollRect;

    /// <summary>Bubbles of others and of the player.</summary>
    public Template? itemTemplate, itemTemplateR;

    public ChatVerticleList SetDataList(LuaTable self, LuaTable dataList, LuaFunction onCreateItem)
    {
        if (!scrollRect || !itemTemplate || !itemTemplateR)
        {
            DebugLog.LogError("ChatVerticleList", Node.Name, "has no scroll view or templates");
            return this;
        }
        if (!measured)
            Measure();
        content.Size = content.Size with { Y = EmptyHeight };
        index = 0;
        scrollRect.Changed.Clear();
        scrollRect.Changed.Add(OnScrolled);
        scrollRect.Position = scrollRect.Position with { Y = 1 };
        (this.self, this.onCreateItem) = (self, onCreateItem);
        datas.Clear();
        for (int i = 1; i <= dataList.Length; i++)
            datas.Add(dataList[i].Table);
        foreach (UIRect rect in items)
            rect.Node.Active = false;
        items.Clear();
        while (items.Count < datas.Count)
            Append();
        scrollRect.Position = scrollRect.Position with { Y = 0 };
        return this;
    }

    /// <summary>Adds a message and scrolls to it.</summary>
    public void PushData(LuaTable data)
    {
        datas.Add(data);
        Append();
        startValue = scrollRect ? scrollRect.Position.Y : 0;
        t = 0;
    }

    protected override void Tick()
    {
        if (t >= 1 || !scrollRect)
            return;
        t += Time.Delta / MoveSeconds;
        scrollRect.Position = scrollRect.Position with { Y = SimMath.Lerp(startValue, 0, t) };
    }

    void Measure()
    {
        measured = true;
        content = Node.Get<UIRect>()!;
        content.Corners(corners);
        (low, high) = (corners[0].Y, corners[1].Y);
    }

    void Append()
    {
        int at = index + items.Count;
        if (at >= datas.Count)
            return;
        float y = items.Count == 0 ? 0 : items[^1].Offset.Y - items[^1].Size.Y;
        UIRect made = Make(at);
        made.Offset = new V2(0, y);
        content.Size = content.Size with { Y = content.Size.Y + made.Size.Y };
        items.Add(made);
    }

    void Prepend()
    {
        if (index < 1)
            return;
        UIRect made = Make(--index);
        made.Offset = new V2(0, items.Count == 0 ? 0 : items[0].Offset.Y + made.Size.Y);
        items.Insert(0, made);
    }

    UIRect Make(int at)
    {
        bool mine = datas[at]?["isMySelf"].Bool == true;
        UIRect rect = (mine ? own : others).Take(mine ? itemTemplateR! : itemTemplate!, Node);
        // Bubbles hang on the upper left corner by their own.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new V2(0, 1);
        onCreateItem!.Send(self, datas[at], rect, at);
        return rect;
    }

    void OnScrolled(V2 position)
    {
        if (items.Count > 0)
        {
            (float bottom, float top) = Ends(items[0]);
            if (top < high - Margin)
                Prepend();
            else if (bottom >= high + Margin && items.Count > 1)
            {
                items[0].Node.Active = false;
                items.RemoveAt(0);
                index++;
            }
        }
        if (items.Count == 0)
            return;
        UIRect last = items[^1];
        (float lowest, float upper) = Ends(last);
        if (lowest > low + Margin)
            Append();
        else if (upper < low - Margin && items.Count > 1)
        {
            last.Node.Active = false;
            items.RemoveAt(items.Count - 1);
            content.Size = content.Size with { Y = content.Size.Y - last.Size.Y };
        }
    }

    (float Bottom, float Top) Ends(UIRect rect)
    {
        rect.Corners(corners);
        return (corners[0].Y, corners[1].Y);
    }
}
