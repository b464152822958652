/*
 * Builds the tree of elements for one screen from its indented lines. Read makes the root, and
 * Element makes one element for a line and calls itself for the lines below. Take adds what a kind
 * or component brings; Apply tells words apart by their form and hands them to Say, Set or back to
 * Take, so kinds can be built on other kinds. Mistakes go to the bench with their place, and
 * reading goes on, so that one run can show several.
 */
using System.Text.RegularExpressions;

namespace LastCamp.ContentBuilder;

/// <summary>
/// Reads the elements of a screen. A line holds a name, a kind, an anchor, the upper left corner, the size, then settings and a text:
/// "play button BR 1645,876 623,156 icon=play "Play"". Lines further right belong to the element above them.
/// </summary>
sealed partial class ScreenReader(ScreenKit kit, Workbench bench)
{
    const string Caption = "_text", Icon = "_icon", Signs = "@UI/Sign/";

    readonly EnglishTexts texts = new(bench);
    /// <summary>
    /// Counts on through the whole screen, so that elements written "-" get different names: "-1",
    /// "-2". ScreenWriter leaves names with a dash in front out of the lists of parts.
    /// </summary>
    int unnamed;

    internal ScreenElement Read(string name, Place at, List<ScreenLine> lines)
    {
        var root = new ScreenElement(name, at) { Anchor = "**", Off = true };
        Take(root, typeof(UIItemHelper).Name, at);
        Take(root, typeof(CanvasGroup).Name, at);
        foreach (ScreenLine line in lines)
        {
            // Such a line sets up the screen itself and adds no element. A part that it names must
            // come from a line above, as Find sees only what was added so far.
            if (line.Words[0] == "root")
                Apply(root, line.Words.Skip(1), line.At);
            else if (Element(line, name) is { } element)
                root.Below.Add(element);
        }
        return root;
    }

    ScreenElement? Element(ScreenLine line, string owner)
    {
        if (line.Words.Count < 2)
        {
            bench.Error(line.At, "an element needs a name and a kind");
            return null;
        }
        // Parts of a kind are named after the element they belong to.
        string name = line.Words[0] switch
        {
            "-" => $"-{++unnamed}",
            ['_', ..] part => owner + part,
            var own => own,
        };
        var element = new ScreenElement(name, line.At);
        Take(element, line.Words[1], line.At);
        // After the kind, so that the line's own words override the kind's settings and can reach
        // its parts. The lines below are read later still, so these words can't reach them.
        Apply(element, line.Words.Skip(2), line.At);
        foreach (ScreenLine below in line.Below)
        {
            // Below a part, names still start with the owner's: "_glow" inside "_icon" of "play"
            // becomes "play_glow", not "play_icon_glow".
            if (Element(below, line.Words[0][0] == '_' ? owner : name) is { } child)
                element.Below.Add(child);
        }
        return element;
    }

    /// <summary>Adds what a kind brings, or a component.</summary>
    void Take(ScreenElement element, string kind, Place at)
    {
        if (kit.Kind(kind) is { } known)
        {
            // These words run before the kind's own parts are added, so they reach only parts that
            // are there already, such as those of a kind named earlier in the same line.
            Apply(element, known.Words.Skip(2), known.At);
            foreach (ScreenLine part in known.Below)
            {
                if (Element(part, element.Name) is { } child)
                    element.Below.Add(child);
            }
        }
        else if (ComponentTypes.TryGet(kind, out Type? type))
        {
            // Several kinds may bring the same component; the element still gets it once.
            if (!element.Components.Contains(type))
                element.Components.Add(type);
        }
        else
        {
            bench.Error(at, $"there is no kind '{kind}'");
        }
    }

    /// <summary>
    /// The order of the tests matters: a quoted text may hold "=" or a comma, and a setting such as
    /// "Cell=300,80" has a comma but is no place. The first pair of numbers is the corner, later
    /// ones the size. Each call counts anew, so an element that gives one pair moves its corner and
    /// keeps the size from its kind.
    /// </summary>
    void Apply(ScreenElement element, IEnumerable<string> words, Place at)
    {
        int places = 0;
        foreach (string word in words)
        {
            int equals = word.IndexOf('=');
            if (word[0] == '"')
                Say(element, word.Trim('"'), "LocalizationKey", at);
            else if (word[0] == '\'')
                Say(element, word.Trim('\''), "Value", at);
            else if (word[0] == '[')
                Say(element, Letter(word.Trim('[', ']'), at), "Value", at);
            else if (equals > 0)
                Set(element, word[..equals], word[(equals + 1)..].Trim('"', '\''), at);
            else if (word is "off" or "on")
                element.Off = word == "off";
            else if (Anchors().IsMatch(word))
                element.Anchor = word;
            else if (word.Contains(','))
                (element.Corner, element.Size) = places++ == 0 ? (word, element.Size) : (element.Corner, word);
            else
                Take(element, word, at);
        }
    }

    /// <summary>Of the key with which a player does this. Only scripts know the words for other keys.</summary>
    string Letter(string deed, Place at)
    {
        if (Enum.TryParse(deed, out PlayerKey key) && PlayerKeys.Name(key) is [_] and var letter)
            return letter;
        bench.Error(at, $"there is no letter for '{deed}'");
        return "";
    }

    void Say(ScreenElement element, string text, string setting, Place at)
    {
        if (setting == "LocalizationKey")
            text = $"{texts.KeyOf(text, at)}";
        // The text goes to the element itself or to its part, "play_text" for "play". The kind
        // that brings either must stand before the text in the line.
        ScreenElement? shows = element.Components.Contains(typeof(LocalizedText)) ? element : element.Find(element.Name + Caption);
        if (shows is null)
            bench.Error(at, $"'{element.Name}' shows no text");
        else
            shows.Settings.Add(new ScreenSetting(setting, text, at));
    }

    void Set(ScreenElement element, string name, string value, Place at)
    {
        if (name == "icon")
        {
            // Without an icon part the element takes the picture itself. The setting also makes
            // the part appear, since ScreenWriter leaves out an icon that was given nothing.
            ScreenElement shows = element.Find(element.Name + Icon) ?? element;
            shows.Settings.Add(new ScreenSetting("Picture", Signs + value, at));
            return;
        }
        int dot = name.IndexOf('.');
        // A dot leads to a part: on "play", "_icon.Extent=40,40" gives "play_icon" a new size, and
        // "_icon.Corner" moves it. Other names after the dot become settings of that part.
        ScreenElement? of = dot < 0 ? element : element.Find(element.Name + name[..dot]);
        if (of is null)
            bench.Error(at, $"'{element.Name}' has no part '{name[..dot]}'");
        else if (dot >= 0 && name[(dot + 1)..] is "Corner" or "Extent")
            (of.Corner, of.Size) = name.EndsWith("Corner", StringComparison.Ordinal) ? (value, of.Size) : (of.Corner, value);
        else
            of.Settings.Add(new ScreenSetting(name[(dot + 1)..], value, at));
    }

    [GeneratedRegex("^[TMB*][LCR*]$")]
    private static partial Regex Anchors();
}
