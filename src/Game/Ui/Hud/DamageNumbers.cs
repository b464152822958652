namespace LastCamp.Game.Ui;

/// <summary>
/// Draws the numbers of dealt damage over whoever was hit. Hits in quick succession add up in one number. All labels are made at the start
/// and used again.
/// </summary>
public sealed class DamageNumbers : Component
{
    const int Most = 16;
    const float Lasts = 0.9f, Stacks = 0.5f, Fades = 0.25f, Pops = 0.12f, Rises = 60, PastArmour = 0.4f;

    /// <summary>A circle around the aim that numbers keep out of, and about how wide one is.</summary>
    const float Clear = 120, Broad = 80;

    readonly Number[] shown = new Number[Most];

    /// <summary>Where the next number begins: right of its target in units, above its feet in metres.</summary>
    public V2 Offset { get; set; }

    /// <summary>Harm that went past the armour gets a plain number of its own, below the other.</summary>
    public void Add(float ignoreValue, bool hitShield, bool isBreakShield, bool isDead, float value, Node target, string stackKey, string key)
    {
        Show(value, isBreakShield, isDead, target, stackKey, key);
        if (ignoreValue <= 0)
            return;
        Offset -= new V2(0, PastArmour);
        Show(ignoreValue, false, isDead, target, "past", "default");
    }

    void Show(float value, bool breaks, bool isDead, Node target, string stackKey, string key)
    {
        int points = (int)MathF.Round(value);
        if (points <= 0 || Find(target, stackKey) is not { } number)
            return;
        if (number.Target == target)
            points += number.Points;
        number.Target = target;
        number.Stack = stackKey;
        number.Points = points;
        number.Age = 0;
        number.Above = Offset.Y;
        number.Aside = Offset.X;
        HudValues.Write(number.Label, points);
        number.Label.Size = stackKey == "critical" ? 76 : 60;
        number.Label.Color = isDead ? new Color(1, 0.48f, 0.35f, 1) : breaks ? new Color(1, 0.57f, 0.28f, 1) : ColorOf(stackKey, key);
        number.Label.Node.Active = true;
        Place(number);
    }

    protected override void OnCreate()
    {
        for (int i = 0; i < Most; i++)
        {
            var node = new Node("number") { Active = false };
            node.SetParent(Node, false);
            UIRect rect = node.Add<UIRect>();
            (rect.Size, rect.Pivot) = (new V2(240, 90), new V2(0, 0.5f));
            Text label = node.Add<Text>();
            (label.Font, label.Align, label.Shade, label.Rimmed) = (Font.Display, Align.Left, 1, true);
            shown[i] = new Number(label);
        }
    }

    protected override void LateTick()
    {
        foreach (Number number in shown)
        {
            if (number.Target is null)
                continue;
            number.Age += Time.Delta;
            if (number.Age < Lasts && !Gone(number.Target))
            {
                Place(number);
                continue;
            }
            number.Target = null;
            number.Label.Node.Active = false;
        }
    }

    /// <summary>The number that a hit adds to, else a free one, else the oldest.</summary>
    Number? Find(Node target, string stackKey)
    {
        Number? best = null;
        foreach (Number number in shown)
        {
            if (number.Target == target && number.Stack == stackKey && number.Age < Stacks)
                return number;
            if (best is null || (best.Target is not null && (number.Target is null || number.Age > best.Age)))
                best = number;
        }
        if (best is not null)
            best.Target = null;
        return best;
    }

    void Place(Number number)
    {
        if (CameraManager.Instance?.cam is not { } camera || !camera || Node.Get<Canvas>() is not { } canvas)
            return;
        V3 seen = camera.ToScreen(number.Target!.Position + new V3(0, number.Above, 0));
        float age = number.Age, alpha = seen.Z <= 0 ? 0 : SimMath.Clamp01((Lasts - age) / Fades);
        float rise = Rises * (1 - (1 - age / Lasts) * (1 - age / Lasts)), size = 1 + 0.5f * SimMath.Clamp01(1 - age / Pops);
        Node label = number.Label.Node;
        V2 place = new(seen.X + number.Aside * canvas.Scale, seen.Y + rise * canvas.Scale);
        V2 aside = (place - Engine.App.ScreenSize / 2) / canvas.Scale;
        if (aside.X > -Clear - Broad && MathF.Abs(aside.Y) < Clear)
            aside.X = MathF.Max(aside.X, MathF.Sqrt(Clear * Clear - aside.Y * aside.Y));
        number.Label.Rect.Offset = aside;
        label.LocalScale = new V3(size, size, 1);
        number.Label.Color = number.Label.Color with { A = alpha };
    }

    static Color ColorOf(string stackKey, string key) => key switch
    {
        "white" => new Color(0.85f, 0.83f, 0.78f, 1),
        "blue" => new Color(0.45f, 0.73f, 0.96f, 1),
        "purple" => new Color(0.73f, 0.59f, 0.95f, 1),
        "orange" or "penetrate" => new Color(1, 0.63f, 0.25f, 1),
        "kick" => new Color(0.71f, 0.84f, 0.4f, 1),
        _ => stackKey == "critical" ? new Color(1, 0.77f, 0.36f, 1) : new Color(1, 0.98f, 0.94f, 1),
    };

    sealed class Number(Text label)
    {
        internal readonly Text Label = label;
        internal Node? Target;
        internal string Stack = "";
        internal int Points;
        internal float Age, Above, Aside;
    }
}
