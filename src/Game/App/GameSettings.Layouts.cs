namespace LastCamp.Game.App;

public sealed partial class GameSettings
{
    const int LayoutCount = 8;

    /// <summary>Layout n - 1 holds the places of n things round one point; loot borrows it and brings it back.</summary>
    public List<Node> preLoadItemLayoutList { get; private set; } = [];

    /// <summary>Layouts by name, such as that of the chests.</summary>
    public Dictionary<string, Node> preLoadLayoutDic { get; } = [];

    /// <summary>Where layouts wait for their next use.</summary>
    public Node? ItemLayOutObj { get; private set; }

    /// <summary>Makes the loot layouts, once in a program's life.</summary>
    public void initItemLayOut()
    {
        if (ItemLayOutObj)
            return;
        ItemLayOutObj = new Node("ItemLayOut") { KeepOnLoad = true };
        preLoadItemLayoutList = [];
        for (int n = 1; n <= LayoutCount; n++)
        {
            preLoadItemLayoutList.Add(MakeLayout($"Layout{n}"));
            backToLayOut(n - 1);
        }
        backToLayOutDic(MakeLayout("Layout_Chest"));
    }

    public void backToLayOut(int index) => preLoadItemLayoutList[index].HangOn(ItemLayOutObj);

    public void backToLayOutDic(Node layout)
    {
        preLoadLayoutDic[layout.Name] = layout;
        layout.HangOn(ItemLayOutObj);
    }

    static Node MakeLayout(string name)
    {
        Node? made = Resources.Load<Template>("GoodsLayout/" + name)?.Copy();
        if (made is null)
            DebugLog.LogError("There is no loot layout", name);
        made ??= new Node(name);
        made.Name = name;
        return made;
    }
}
