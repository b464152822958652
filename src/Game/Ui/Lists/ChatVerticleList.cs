namespace LastCamp.Game.Ui;

/// <summary>A conversation: bubbles of any height, the own ones on the right. Only those near what is seen exist.</summary>
[AutoRegistLua]
public sealed class ChatVerticleList : UIComponent
{
    const float Margin = 0.05f, MoveSeconds = 0.1f, EmptyHeight = 10;

    readonly List<UIRect> items = [];
    readonly List<LuaTable?> datas = [];
    readonly ClonePool others = new(), own = new();
    LuaTable? self;
    LuaFunction? onCreateItem;
    float startValue, t = 1;
    int index;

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
        Rect.Size = Rect.Size with { Y = EmptyHeight };
        index = 0;
        scrollRect.Changed.Clear();
        scrollRect.Position = scrollRect.Position with { Y = 1 };
        scrollRect.Changed.Add(OnScrolled);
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
        if (onCreateItem is null)
            return;
        datas.Add(data);
        // Who has scrolled far up is taken down all the way, so the bubbles between must exist.
        while (index + items.Count < datas.Count)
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

    void Append()
    {
        int at = index + items.Count;
        if (at >= datas.Count)
            return;
        float y = items.Count == 0 ? 0 : items[^1].Offset.Y - items[^1].Size.Y;
        UIRect made = Make(at);
        made.Offset = new V2(0, y);
        Grow(made.Size.Y);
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
        if (items.Count == 0)
            return;
        Rect view = scrollRect!.View, first = items[0].Bounds;
        if (first.YMax < view.YMax - Margin)
        {
            Prepend();
        }
        else if (first.YMin >= view.YMax + Margin && items.Count > 1)
        {
            Hide(0);
            index++;
        }
        Rect last = items[^1].Bounds;
        if (last.YMin > view.YMin + Margin)
            Append();
        else if (t >= 1 && last.YMax < view.YMin - Margin && items.Count > 1)
            Grow(-Hide(items.Count - 1).Size.Y);
    }

    UIRect Hide(int place)
    {
        UIRect bubble = items[place];
        bubble.Node.Active = false;
        items.RemoveAt(place);
        return bubble;
    }

    void Grow(float by) => Rect.Size += new V2(0, by);
}
