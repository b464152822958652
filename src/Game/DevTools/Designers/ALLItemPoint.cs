namespace LastCamp.Game.DevTools;

/// <summary>Counts the places for loot on the ground, and shows them.</summary>
public sealed class ALLItemPoint : LootPoints<ItemsRefresh>
{
    const float Height = 6, Width = 0.4f;

    readonly List<Node> marks = [];

    /// <summary>Makes the places of all areas anew, as their settings say, and counts them.</summary>
    public void reloadAll()
    {
        Areas().ForEach(static area => area.creatBySetting());
        CalculatePoint();
    }

    /// <summary>Puts a pole on each place; those that hang in the air are blue.</summary>
    public void lookAll()
    {
        marks.ForEach(static mark => mark.Destroy());
        marks.Clear();
        foreach (ItemsRefresh area in Areas())
        {
            area.creatBySetting();
            foreach (Node place in area.Node.Children.Where(static child => child.Tag is TagHelper.RefreshPoint or TagHelper.RefreshAirPoint))
            {
                Color color = place.Tag == TagHelper.RefreshAirPoint ? new Color(0.2f, 0.5f, 1, 1) : new Color(1, 0.75f, 0.1f, 1);
                marks.Add(Marks.Box(place, new V3(0, Height / 2, 0), Q.Identity, new V3(Width, Height, Width), color, width: 0.15f));
            }
        }
    }
}
