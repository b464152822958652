/*
 * Compares a script's text with the game's own types and message numbers, without running the
 * script. Check searches the text three times: for the functions listed for its path, for event
 * names, and for messages named in Link calls. Reflection and the names in GAME_CMD decide what
 * exists, and PlaceOf turns a match into the line for the error. Files hands out the keys of the
 * same table that Check looks up, so a new entry there also makes its script a required one.
 */
using System.Collections.Frozen;
using System.Text.RegularExpressions;
using LastCamp.Game.Core;

namespace LastCamp.ContentBuilder;

/// <summary>What game and scripts expect of each other: the functions that the game calls, the events that it knows, and the messages of a camp.</summary>
static partial class ScriptContract
{
    /// <summary>By the file that must define them; a colon marks those that get their table.</summary>
    static readonly FrozenDictionary<string, string> Functions = new Dictionary<string, string>
    {
        ["scripts/lib/common/events.lua"] = "EventManager.dispatchEvent",
        ["scripts/game/view/ViewHelper.lua"] = "ViewHelper.showView ViewHelper.showFlowMsg",
        ["scripts/game/Global.lua"] = "Global.InitQuality",
        ["scripts/game/Main.lua"] = "Main.Start Main.Stop",
        ["scripts/game/TestMain.lua"] = "TestMain.Start TestMain.Stop",
        ["scripts/game/service/Character.lua"] = "CharacterService:getSkillList CharacterService:getCurAvatarId",
        ["scripts/game/service/Weapon.lua"] = "WeaponService:getWeaponList WeaponService:getSlotIdList WeaponService:getUseWeaponId",
        ["scripts/game/service/Warehouse.lua"] = "WarehouseService:getShowActionList",
        ["scripts/game/service/Ravlen.lua"] = "RavlenService:getCurPlanSkills",
    }.ToFrozenDictionary();

    /// <summary>Some numbers are written in other capitals than their messages.</summary>
    static readonly FrozenSet<string> Numbered = Md.CmdReflection.Descriptor.EnumTypes.Single(static numbers => numbers.Name == "GAME_CMD")
        .Values.Select(static number => number.Name).ToFrozenSet(StringComparer.OrdinalIgnoreCase);

    /// <summary>The scripts that must be there.</summary>
    internal static IEnumerable<string> Files => Functions.Keys.Order(StringComparer.Ordinal);

    internal static void Check(string file, string script, Workbench bench)
    {
        foreach (string function in Functions.GetValueOrDefault(file)?.Split(' ') ?? [])
        {
            // The words must stand exactly so: "function Main.Start(" counts, while "Main.Start =
            // function(" or a space before the parenthesis does not.
            if (!script.Contains($"function {function}(", StringComparison.Ordinal))
                bench.Error(new Place(file, 1), $"the game calls {function}, which must be defined here");
        }
        foreach (Match named in EventName().Matches(script))
        {
            Type events = named.Groups[1].Value == nameof(SystemEvent) ? typeof(SystemEvent) : typeof(CharEvent);
            if (events.GetField(named.Groups[2].Value) is null)
                bench.Error(PlaceOf(named, file, script), $"there is no event {named.Value}");
        }
        foreach (Match named in MessageName().Matches(script))
        {
            string name = named.Groups[2].Value;
            // Capitals don't matter for the number, so "Login" would be met by GATE_CMD_LOGIN. The
            // type lookup below does heed them.
            if (!Numbered.Contains("GATE_CMD_" + name))
                bench.Error(PlaceOf(named, file, script), $"GAME_CMD has no number for the message {name}");
            // An ask also needs the type of its answer: "Login" looks for Md.Login and
            // Md.LoginRsp, a hear only for Md.Login.
            foreach (string record in named.Groups[1].Value == "ask" ? (ReadOnlySpan<string>)[name, name + "Rsp"] : [name])
            {
                if (typeof(Md.Login).Assembly.GetType("Md." + record) is null)
                    bench.Error(PlaceOf(named, file, script), $"there is no message {record}");
            }
        }
    }

    /// <summary>
    /// Counts the line breaks before the match, so a match in the first line gives 1.
    /// </summary>
    internal static Place PlaceOf(Match found, string file, string script) => new(file, script.AsSpan(0, found.Index).Count('\n') + 1);

    [GeneratedRegex(@"\b(SystemEvent|CharEvent)\.(\w+)")]
    private static partial Regex EventName();

    /// <summary>
    /// Sees only names written as a literal in double quotes right after the parenthesis; a name
    /// held in a variable goes unchecked.
    /// </summary>
    [GeneratedRegex(@"\bLink\.(ask|hear)\(""(\w+)""")]
    private static partial Regex MessageName();
}
