/*
 * Lays out a row of pooled items along x from a script's array and enlarges them by their nearness
 * to the middle of the view. StartCreate measures once, places the items and jumps to the target;
 * after that the scroll view's Changed event runs Focus, which rescales the items and tells the
 * script which one is now in focus. The end of a drag runs MoveToIndex with curIndex, the index
 * that Focus found last. Indexes count from 0 here, but from 1 in the script's array and in
 * onCreateItem.
 */
namespace LastCamp.Game.Ui;

/// <summary>A row of pictures of which the middle one is large. It snaps to a picture when it is let go.</summary>
[AutoRegistLua]
public sealed class SliderImageList : UIComponent
{
    const float MoveSeconds = 0.15f;

    readonly List<UIRect> items = [];
    readonly ClonePool pool = new();
    LuaTable? selfTable, array;
    LuaFunction? onFocusItem;
    float itemWidth, centerX;
    int curIndex = -1;
    bool isInit;

    public ScrollRectEx? scrollRect;
    public Template? itemTemplate;
    public float maxScale = 1.3f;

    public void StartCreate(LuaTable selfTable, LuaTable array, LuaFunction? onCreateItem, LuaFunction? onFocusItem, int targetIdx)
    {
        if (!scrollRect || !itemTemplate)
        {
            DebugLog.LogError("SliderImageList", Node.Name, "has no scroll view or template");
            return;
        }
        (this.selfTable, this.array, this.onFocusItem) = (selfTable, array, onFocusItem);
        if (!isInit)
            Measure(scrollRect, itemTemplate);
        foreach (UIRect item in items)
            item.Node.Active = false;
        items.Clear();
        // With no current item, Focus reports the target to the script even if its index is the
        // same as before the rebuild.
        curIndex = -1;
        for (int k = 1; k <= array.Length; k++)
        {
            UIRect item = pool.Take(itemTemplate, Node);
            (item.AnchorMin, item.AnchorMax) = (item.AnchorMin with { X = 0 }, item.AnchorMax with { X = 0 });
            item.Offset = new V2(centerX + itemWidth * (k - 1), item.Offset.Y);
            // Half a view stays free at both ends, so that the first and last items can reach the
            // middle. A view of 600 with three items of 200 puts them at 300, 500 and 700 in a
            // width of 1000.
            Rect.Size = Rect.Size with { X = 2 * centerX + itemWidth * (k - 1) };
            items.Add(item);
            onCreateItem?.Send(selfTable, array[k], item.Node, k);
        }
        GotoIndex(targetIdx);
        Focus(default);
    }

    /// <summary>Shows a picture, counted from 0, at once.</summary>
    public void GotoIndex(int index)
    {
        if (scrollRect && index >= 0 && index < items.Count && items.Count > 1)
            scrollRect.Position = scrollRect.Position with { X = ShareOf(index) };
    }

    /// <summary>The same over a moment.</summary>
    public void MoveToIndex(int index)
    {
        if (!scrollRect || index < 0 || index >= items.Count || items.Count < 2)
            return;
        ScrollView view = scrollRect;
        view.Stop();
        Tween.To(() => view.Position, at => view.Position = at, view.Position with { X = ShareOf(index) }, MoveSeconds, this);
    }

    /// <summary>
    /// Callers must make sure of two items or more, or this divides by zero. Index 1 of 3 gives
    /// 0.5.
    /// </summary>
    float ShareOf(int index) => (float)index / (items.Count - 1);

    void Measure(ScrollRectEx view, Template template)
    {
        isInit = true;
        UI.Rebuild(view.Rect);
        centerX = view.Rect.Extent.X * 0.5f;
        UIRect first = pool.Take(template, Node);
        itemWidth = first.Size.X;
        first.Node.Active = false;
        view.Changed.Add(Focus);
        view.onEndDrag = _ => MoveToIndex(curIndex);
    }

    void Focus(V2 position)
    {
        for (int i = 0; i < items.Count; i++)
        {
            float away = MathF.Abs(items[i].Offset.X + Rect.Offset.X - centerX);
            float scale = SimMath.Lerp(maxScale, 1, away / itemWidth);
            items[i].Node.LocalScale = new V3(scale, scale, 1);
            // Items lie one width apart, so no more than one is nearer than half a width. At
            // exactly half, the old focus stays.
            if (away >= itemWidth * 0.5f || i == curIndex)
                continue;
            curIndex = i;
            // This changes the order of the children only; items keeps the array's order, so i
            // stays valid.
            items[i].Node.Index = Node.Children.Count - 1;
            onFocusItem?.Send(selfTable, array![i + 1], items[i].Node);
        }
    }
}
