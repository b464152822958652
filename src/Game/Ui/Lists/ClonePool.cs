namespace LastCamp.Game.Ui;

/// <summary>The copies of a list's cell. A hidden one is used again before another is made.</summary>
sealed class ClonePool
{
    readonly List<Node> clones = [];

    internal UIRect Take(Template template, Node parent)
    {
        Node? free = clones.Find(static n => n && !n.Active);
        if (free is null)
        {
            free = template.Copy(parent);
            clones.Add(free);
        }
        free.Active = true;
        return free.Get<UIRect>()!;
    }

    internal void Clear() => clones.Clear();
}
