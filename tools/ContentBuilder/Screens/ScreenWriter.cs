/*
 * Lays out the elements of a screen and writes them as nodes with components, settings and
 * children. Write starts at the root; Node calls itself for the elements below and passes down its
 * own size, from which they work out theirs. Patterns of list cells are taken out of the tree on
 * the way and gathered in Cells. The elements themselves change in this, so a tree can be written
 * only once.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace LastCamp.ContentBuilder;

/// <summary>Turns the elements of a screen into an authored node tree.</summary>
sealed partial class ScreenWriter(ScreenKit kit, Workbench bench, string screen)
{
    const string Pivot = "Pivot";

    /// <summary>
    /// The parent of the root: there w is 2340 and h is 1080.
    /// </summary>
    static readonly V2 Canvas = new(2340, 1080);

    /// <summary>The cells of lists, which become templates of their own.</summary>
    internal List<(string Path, SourceValue Tree)> Cells { get; } = [];

    internal SourceValue Write(ScreenElement root) => Node(root, Canvas);

    SourceValue Node(ScreenElement e, V2 parent)
    {
        V2 corner = Pair(e.Corner, parent, e.At), size = Pair(e.Size, parent, e.At);
        var members = new List<KeyValuePair<string, SourceValue>>
        {
            new("v", Value(1d, e.At)),
            new("name", Value(e.Name, e.At)),
            new("active", Value(!e.Off, e.At)),
        };
        // Before the children and components, because it removes the cell from the elements below
        // and adds the setting that a component then writes.
        TakeCell(e, size);
        // Parts that were given nothing to show are left out.
        List<SourceValue> children = e.Below.Where(Shows).Select(b => Node(b, size)).ToList();
        // After the children: by now they have taken out the patterns of their own cells, which
        // the lists of parts and the search for targets would otherwise still find.
        List<SourceValue> components = e.Components.Select(type => Component(e, type)).ToList();
        components.Add(Rectangle(e, parent, corner, size));
        // A setting that no component knows is a mistake. Pivot is exempt, as Rectangle reads it.
        foreach (ScreenSetting s in e.Settings.Where(s => s.Name != Pivot && !e.Components.Exists(c => Members(c).ContainsKey(s.Name))))
            bench.Error(s.At, $"'{e.Name}' has no setting '{s.Name}'");
        members.Add(new("components", Value(components, e.At)));
        members.Add(new("children", Value(children, e.At)));
        return Value(members, e.At);
    }

    /// <summary>The element inside a list is the pattern of its cells.</summary>
    void TakeCell(ScreenElement e, V2 size)
    {
        // Needs a component with a template for its items and, directly below, an element with a
        // list of parts. The first such element is the pattern.
        if (!e.Components.Exists(c => Members(c).TryGetValue("itemTemplate", out Member? m) && m.Type == typeof(Template))
            || e.Below.Find(b => b.Components.Contains(typeof(UIItemHelper))) is not { } cell)
            return;
        e.Below.Remove(cell);
        // Here w and h are the list's: "Cell=w,120" in a list 600 wide makes cells of 600 by 120.
        // Without the setting, the cell is laid out in the size of the whole list.
        if (e.Settings.Find(s => s.Name == "Cell") is { Value: { } shape })
            size = Pair(shape, size, e.At);
        // Made only of the screen's and the cell's name, even for a list within a cell, so the
        // names of cells must differ throughout a screen.
        string path = $"{screen}_{cell.Name}";
        Cells.Add((path, Node(cell, size)));
        e.Settings.Add(new ScreenSetting("itemTemplate", "@" + path, cell.At));
    }

    static bool Shows(ScreenElement e) =>
        !(e.Name.EndsWith("_icon", StringComparison.Ordinal) || e.Name.EndsWith("_text", StringComparison.Ordinal)) || e.Settings.Exists(s => s.Name is "Picture" or "Value" or "LocalizationKey");

    SourceValue Component(ScreenElement e, Type type)
    {
        var set = new List<KeyValuePair<string, SourceValue>>();
        Dictionary<string, Member> known = Members(type);
        // The last setting of a name counts. ScreenReader adds those of the kind first, so the
        // screen's own line wins.
        foreach (IGrouping<string, ScreenSetting> all in e.Settings.GroupBy(s => s.Name))
        {
            // Only the first component with such a setting takes it.
            if (known.TryGetValue(all.Key, out Member? member) && e.Components.First(c => Members(c).ContainsKey(all.Key)) == type)
                set.Add(new(all.Key, Setting(e, all.Last(), member.Type)));
        }
        if (type == typeof(UIItemHelper))
            set.Add(new("list", Value(Parts(e, "").ToList(), e.At)));
        return Value(new List<KeyValuePair<string, SourceValue>> { new("type", Value(type.Name, e.At)), new("set", Value(set, e.At)) }, e.At);
    }

    /// <summary>All named elements below, but not those inside a row that has its own list.</summary>
    static IEnumerable<SourceValue> Parts(ScreenElement e, string path)
    {
        // The same test as in Node, so that the list names no element that the tree leaves out.
        foreach (ScreenElement below in e.Below.Where(Shows))
        {
            // An unnamed element is not listed itself, but stays in the path of those below it:
            // "#-1/title".
            if (below.Name[0] != '-')
                yield return Value($"#{path}{below.Name}", below.At);
            if (below.Components.Contains(typeof(UIItemHelper)))
                continue;
            foreach (SourceValue part in Parts(below, $"{path}{below.Name}/"))
                yield return part;
        }
    }

    /// <summary>
    /// Authored corners count from the parent's upper left, downwards; the result counts from the
    /// anchor to the pivot, upwards. Take "BR 1645,876 623,156" in 2340 by 1080: the pivot stands
    /// at 1645+311.5=1956.5 and 1080-876-78=126, the anchor at 2340 and 0, so Offset is -383.5,126.
    /// </summary>
    SourceValue Rectangle(ScreenElement e, V2 parent, V2 corner, V2 size)
    {
        (float low, float high) x = Ends(e.Anchor[1], 'L', 'R'), y = Ends(e.Anchor[0], 'B', 'T');
        V2 pivot = e.Settings.FindLast(s => s.Name == Pivot) is { Value: { } own } ? Pair(own, default, e.At) : new V2(0.5f, 0.5f);
        V2 stands = new(corner.X + size.X * pivot.X, parent.Y - corner.Y - size.Y * (1 - pivot.Y));
        V2 hangs = new(SimMath.Lerp(x.low, x.high, pivot.X) * parent.X, SimMath.Lerp(y.low, y.high, pivot.Y) * parent.Y);
        // The part of the size that comes from the parent. With "**" and "w,h" it is everything,
        // and Size becomes 0,0; with an anchor at one point it is nothing, and Size is the
        // authored size.
        V2 stretched = new((x.high - x.low) * parent.X, (y.high - y.low) * parent.Y);
        var set = new List<KeyValuePair<string, SourceValue>>
        {
            new("AnchorMin", Numbers(e.At, x.low, y.low)),
            new("AnchorMax", Numbers(e.At, x.high, y.high)),
            new("Pivot", Numbers(e.At, pivot.X, pivot.Y)),
            new("Offset", Numbers(e.At, stands.X - hangs.X, stands.Y - hangs.Y)),
            new("Size", Numbers(e.At, size.X - stretched.X, size.Y - stretched.Y)),
        };
        return Value(new List<KeyValuePair<string, SourceValue>> { new("type", Value(nameof(UIRect), e.At)), new("set", Value(set, e.At)) }, e.At);
    }

    /// <summary>
    /// Any other letter, C or M, means the middle.
    /// </summary>
    static (float Low, float High) Ends(char anchor, char low, char high) =>
        anchor == low ? (0, 0) : anchor == high ? (1, 1) : anchor == '*' ? (0, 1) : (0.5f, 0.5f);

    SourceValue Setting(ScreenElement e, ScreenSetting s, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(Color))
        {
            if (kit.Colour(s.Value) is { } colour)
                return Numbers(s.At, colour);
            bench.Error(s.At, $"there is no colour '{s.Value}'");
            // White stands in, so that writing can go on and report further mistakes.
            return Numbers(s.At, 1, 1, 1, 1);
        }
        if (type == typeof(Node) || type.IsAssignableTo(typeof(Component)))
            return Value(Target(e, s), s.At);
        if (type == typeof(bool))
            return Value(s.Value == "true", s.At);
        if (type == typeof(V2) || type == typeof(V3) || type == typeof(V4))
            return Numbers(s.At, s.Value.Split(',').Select(n => Sum(n, default, s.At)).ToArray());
        // Bool is a primitive type too, so it must be handled before this.
        if (type.IsPrimitive)
            return Value((double)Sum(s.Value, default, s.At), s.At);
        return Value(s.Value, s.At);
    }

    string Target(ScreenElement e, ScreenSetting s)
    {
        string name = s.Value.TrimStart('#');
        if (name.Length == 0)
            return "#";
        // The authored name is looked for at any depth, and its whole path is written. "_text" on
        // "play" means "play_text".
        if (e.PathTo(name[0] == '_' ? e.Name + name : name) is { } path)
            return "#" + path;
        bench.Error(s.At, $"there is no '{name}' below '{e.Name}'");
        return "#";
    }

    V2 Pair(string text, V2 parent, Place at)
    {
        string[] parts = text.Split(',');
        return parts.Length == 2 ? new V2(Sum(parts[0], parent, at), Sum(parts[1], parent, at)) : default;
    }

    /// <summary>A sum such as "w/2-20", in which w and h are the size of the parent.</summary>
    float Sum(string text, V2 parent, Place at)
    {
        // For "w/2-20" and a parent 2340 wide, the terms are "w/2" and "-20": 1170-20=1150.
        // Division belongs to its term alone.
        float sum = 0;
        int read = 0;
        foreach (Match term in Term().Matches(text))
        {
            read += term.Length;
            string number = term.Groups["n"].Value;
            float value = number switch
            {
                "w" => parent.X,
                "h" => parent.Y,
                _ => float.Parse(number, CultureInfo.InvariantCulture),
            };
            if (term.Groups["d"].Success)
                value /= float.Parse(term.Groups["d"].ValueSpan, CultureInfo.InvariantCulture);
            sum += term.Groups["s"].Value == "-" ? -value : value;
        }
        // The terms must cover the text completely. A space or a stray letter leaves the count
        // short, and an empty text has no term at all.
        if (read != text.Length || read == 0)
            bench.Error(at, $"'{text}' is no number");
        return sum;
    }

    static Dictionary<string, Member> Members(Type type) => Peer.Current.Get<MemberTable>().Of(type);
    static SourceValue Value(object value, Place at) => new(value, at.File, at.Line);
    static SourceValue Numbers(Place at, params float[] all) => Value(all.Select(n => Value((double)n, at)).ToList(), at);

    [GeneratedRegex(@"(?<s>[+-]?)(?<n>\d*\.?\d+|w|h)(/(?<d>\d*\.?\d+))?")]
    private static partial Regex Term();
}
