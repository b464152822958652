namespace LastCamp.Game.App;

/// <summary>The bundles that every player gets; others come when they are needed.</summary>
public sealed class AbNameList_Serializable : Record
{
    public List<string> abNameList = [];

    public void Add(string name)
    {
        if (!abNameList.Contains(name))
            abNameList.Add(name);
    }

    public void AddRange(IEnumerable<string> names)
    {
        foreach (string name in names)
            Add(name);
    }
}
