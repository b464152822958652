namespace LastCamp.ContentBuilder;

/// <summary>A node of a map while it is being worked out.</summary>
sealed class MapNode
{
    internal required SourceValue At { get; init; }
    internal string Name = "Node", Tag = "";
    internal int Layer;
    internal bool Active = true, Static;
    internal V3 Place, Euler, Scale = V3.One;
    internal List<SourceValue> Components = [];
    internal List<MapNode> Children = [];

    /// <summary>Something to be built right here.</summary>
    internal SourceValue? Piece;

    /// <summary>The name of a thing that stands here; equal things share their mesh.</summary>
    internal string? Prop;

    /// <summary>The prop is drawn together with the pieces round it.</summary>
    internal bool IsMerged;

    /// <summary>The prop is only looked at: nobody comes near it.</summary>
    internal bool IsFar;

    /// <summary>Width and depth of a sheet of water round the node, at its height.</summary>
    internal V2 Water;

    /// <summary>Props to be strewn over the ground.</summary>
    internal SourceValue? Scatter;

    /// <summary>The water is the sea: it has waves and surf, and reaches the horizon.</summary>
    internal bool IsSea;

    /// <summary>Its height counts from the ground below it.</summary>
    internal bool OnGround;

    /// <summary>Strokes that shape and paint the ground of a place, counted from the place.</summary>
    internal IReadOnlyList<SourceValue> Ground = [];

    /// <summary>Where a place has loot outdoors.</summary>
    internal SourceValue? Loot;

    /// <summary>The template that the node starts from in the finished scene.</summary>
    internal string? Template;

    /// <summary>The node is the mirror image of an authored one.</summary>
    internal bool Mirrored;

    internal M4 Matrix => M4.Place(Place, SimMath.Euler(Euler), Scale);

    /// <summary>With copies of all below it.</summary>
    internal MapNode Copy()
    {
        var copy = (MapNode)MemberwiseClone();
        copy.Children = Children.ConvertAll(static child => child.Copy());
        return copy;
    }

    /// <summary>The same node with other parts, which starts from no template.</summary>
    internal MapNode With(IEnumerable<SourceValue> components, IEnumerable<MapNode> children)
    {
        var other = (MapNode)MemberwiseClone();
        (other.Components, other.Children, other.Template) = ([.. components], [.. children], null);
        return other;
    }

    /// <summary>In the form of templates.</summary>
    internal SourceValue ToSource()
    {
        List<KeyValuePair<string, SourceValue>> members = [new("name", Value(Name))];
        if (Template is not null)
            members.Add(new("template", Value("@" + Template)));
        if (Tag.Length > 0)
            members.Add(new("tag", Value(Tag)));
        if (Layer != 0)
            members.Add(new("layer", Value((double)Layer)));
        if (!Active)
            members.Add(new("active", Value(false)));
        if (Static)
            members.Add(new("static", Value(true)));
        if (Place != default)
            members.Add(new("pos", Vector(Place)));
        if (Euler != default)
            members.Add(new("euler", Vector(Euler)));
        if (Scale != V3.One)
            members.Add(new("scale", Vector(Scale)));
        if (Components.Count > 0)
            members.Add(new("components", Value(Components)));
        if (Children.Count > 0)
            members.Add(new("children", Value(Children.ConvertAll(c => c.ToSource()))));
        return Value(members);
    }

    internal SourceValue Vector(V3 v) => Value(new List<SourceValue> { Value(Short(v.X)), Value(Short(v.Y)), Value(Short(v.Z)) });

    internal SourceValue Value(object value) => new(value, At.File, At.Line);

    /// <summary>A component with its settings: texts, numbers, vectors, truth values or lists of texts.</summary>
    internal SourceValue Component(string type, params ReadOnlySpan<(string Name, object Value)> settings)
    {
        var set = new List<KeyValuePair<string, SourceValue>>();
        foreach ((string name, object value) in settings)
        {
            set.Add(new(name, value switch
            {
                V3 v => Vector(v),
                float f => Value(Short(f)),
                int n => Value((double)n),
                string[] texts => Value(texts.Select(t => Value(t)).ToList()),
                _ => Value(value),
            }));
        }
        List<KeyValuePair<string, SourceValue>> members = [new("type", Value(type))];
        if (set.Count > 0)
            members.Add(new("set", Value(set)));
        return Value(members);
    }

    // The same number that the single-precision value prints as, so that files stay short.
    static double Short(float f) => double.Parse(f.ToString("R", System.Globalization.CultureInfo.InvariantCulture), System.Globalization.CultureInfo.InvariantCulture) + 0.0;
}
