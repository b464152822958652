using System.Text.RegularExpressions;

namespace LastCamp.ContentBuilder;

/// <summary>Packs the scripts of menus and HUD: "lib" for what any game could use, "game" for the rest. Each must compile.</summary>
sealed partial class ScriptStep : ContentStep
{
    const string Folder = "scripts/";

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Below(Folder, ".lua");

    internal override void Build(string unit, Workbench bench)
    {
        string module = unit[Folder.Length..];
        string? archive = module.StartsWith("lib/", StringComparison.Ordinal) ? "lua" : module.StartsWith("game/", StringComparison.Ordinal) ? "gamelua" : null;
        if (archive is null)
        {
            bench.Error(new Place(unit, 1), "scripts stand in scripts/lib or scripts/game");
            return;
        }
        using (var machine = new LuaState(new LuaFiles(), new LuaExports()))
        {
            if (machine.Check(bench.Text(unit), unit) is { } problem)
                bench.Error(unit, Placed().Replace(problem, "$1($2): "));
        }
        bench.Add(Target.Scripts, $"{archive}/{module[(module.IndexOf('/') + 1)..]}", bench.Bytes(unit));
    }

    [GeneratedRegex(@"^(.+?):(\d+): ")]
    private static partial Regex Placed();
}
