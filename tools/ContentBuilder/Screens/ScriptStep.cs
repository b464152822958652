/*
 * Checks each Lua script and adds its bytes to the script archives, and makes one more script out
 * of the screen kit's colours. Units joins the scripts found with those that ScriptContract
 * requires, so Build also gets paths that don't exist and can report them. An existing script goes
 * through the contract, the Lua compiler and the search for translated texts before it is added.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace LastCamp.ContentBuilder;

/// <summary>Packs the scripts of menus and HUD: "lib" for what any game could use, "game" for the rest. Each must compile, and what it names must exist.</summary>
sealed partial class ScriptStep : ContentStep
{
    const string Folder = "scripts/", OfKeys = Folder + "game/common/keys.lua";

    internal override IEnumerable<string> Units(SourceTree tree) =>
        tree.Below(Folder, ".lua").Union(ScriptContract.Files).Concat(tree.Has(ScreenKit.File) ? [ScreenKit.File] : []);

    internal override void Build(string unit, Workbench bench)
    {
        if (unit == ScreenKit.File)
        {
            bench.Add(Target.Scripts, "gamelua/view/Colours.lua", Encoding.UTF8.GetBytes(ScreenKit.Read(bench).ColoursAsScript()));
            return;
        }
        // "scripts/lib/common/events.lua" becomes "lib/common/events.lua" and ends up as
        // "lua/common/events.lua"; "scripts/game/Main.lua" ends up as "gamelua/Main.lua".
        string module = unit[Folder.Length..];
        string? archive = module.StartsWith("lib/", StringComparison.Ordinal) ? "lua" : module.StartsWith("game/", StringComparison.Ordinal) ? "gamelua" : null;
        if (archive is null)
        {
            bench.Error(new Place(unit, 1), "scripts stand in scripts/lib or scripts/game");
            return;
        }
        // Must come before the checks, which read the text of the unit.
        if (!bench.Has(unit))
        {
            bench.Error(new Place(unit, 1), "the game needs this script");
            return;
        }
        ScriptContract.Check(unit, bench.Text(unit), bench);
        using (var machine = new LuaState(new LuaFiles(), new LuaExports()))
        {
            // Lua reports "path:12: problem"; the replacement turns this into "path(12): problem".
            if (machine.Check(bench.Text(unit), unit) is { } problem)
                bench.Error(unit, Placed().Replace(problem, "$1($2): "));
        }
        CheckTexts(unit, bench);
        bench.Add(Target.Scripts, $"{archive}/{module[(module.IndexOf('/') + 1)..]}", bench.Bytes(unit));
    }

    static void CheckTexts(string unit, Workbench bench)
    {
        string script = bench.Text(unit);
        // Made at the first text asked for, so a script without any doesn't load them.
        EnglishTexts? texts = null;
        foreach (Match asked in Translated().Matches(script))
            (texts ??= new EnglishTexts(bench)).KeyOf(asked.Groups[1].Value, ScriptContract.PlaceOf(asked, unit, script));
        // It asks for the words that the game has for each key.
        for (int key = 0; unit == OfKeys && key < PlayerKeys.Count; key++)
            (texts ??= new EnglishTexts(bench)).KeyOf(PlayerKeys.Words((PlayerKey)key), new Place(Translations.English, 1));
    }

    /// <summary>
    /// Finds both tr("Save") and tr "Save", and captures what stands between the quotes.
    /// </summary>
    [GeneratedRegex(@"\btr\s*\(?\s*""([^""]*)""")]
    private static partial Regex Translated();

    [GeneratedRegex(@"^(.+?):(\d+): ")]
    private static partial Regex Placed();
}
