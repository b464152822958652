namespace LastCamp.Game.Ui;

/// <summary>Closes a popup when the focus leaves it.</summary>
public sealed class HideOnUnselect : Component
{
    Node? curSelect;

    protected override void OnActivate() => UI.Selected = Node;

    protected override void Tick()
    {
        if (UI.Selected == curSelect)
            return;
        curSelect = UI.Selected;
        for (Node? n = curSelect; n is not null; n = n.Parent)
        {
            if (n == Node)
                return;
        }
        Node.Active = false;
    }
}
