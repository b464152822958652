using System.IO.Compression;
using System.Reflection;
using LastCamp.Game.Actions.Framework;
using LastCamp.Game.Core;
using LastCamp.Game.GameData;
using LastCamp.Game.Script;

namespace LastCamp.Game.Tests.GameData;

/// <summary>Programs with data tables: the shipped ones, or a few lines written for a test.</summary>
static class Tables
{
    internal static string Packaged => (string)AppContext.GetData("LastCamp.Content")!;

    internal static string Shipped => File.ReadAllText(Path.Combine(Packaged, "ServerOnly/config.txt"));

    internal static TestPeer From(string text)
    {
        var test = new TestPeer(Packaged);
        using (test.Peer.Enter())
            ExcelData.Load(text);
        return test;
    }

    /// <summary>A program whose tables come from scripts.</summary>
    internal static TestPeer FromScripts(Action<LuaState> fill)
    {
        var test = new TestPeer(Packaged);
        using Peer.Scope _ = test.Peer.Enter();
        LuaManager manager = new Node("Scripts").Add<LuaManager>();
        manager.lua = new LuaState();
        fill(manager.lua);
        return test;
    }

    /// <summary>The scripts that the content builder made of the shipped tables.</summary>
    internal static void RunShippedScripts(LuaState lua)
    {
        string archive = Directory.GetFiles(Path.Combine(Packaged, "Android"), "gamelua64-*.dat").Single();
        Assert.True(LuaFiles.Own.AddArchive("game", File.ReadAllBytes(archive)));
        Assert.True(lua.Run("require \"ExcelData/All\"", "test"));
    }

    /// <summary>Lets characters and things act as they do in the game.</summary>
    internal static void LearnShippedActions()
    {
        using ZipArchive zip = ZipFile.OpenRead(Directory.GetFiles(Path.Combine(Packaged, "Android"), "actiond_action-*").Single());
        foreach (ZipArchiveEntry entry in zip.Entries.Where(e => e.Name.EndsWith(".xml", StringComparison.Ordinal)))
        {
            using var reader = new StreamReader(entry.Open());
            ActionManager.instance.initOneActData(reader.ReadToEnd());
        }
    }

    /// <summary>A table as text, every row with all its columns, in order.</summary>
    internal static List<string> Describe(IDataTable table)
    {
        var lines = new List<string>();
        foreach (object entry in (System.Collections.IEnumerable)table)
        {
            object key = entry.GetType().GetProperty("Key")!.GetValue(entry)!, row = entry.GetType().GetProperty("Value")!.GetValue(entry)!;
            IEnumerable<string> columns = row.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance)
                .Select(p => p.GetValue(row) switch { Array many => $"[{string.Join('|', many.Cast<object>())}]", null => "null", { } value => value.ToString()! });
            lines.Add($"{table.Name} {key}: {string.Join('^', columns)}");
        }
        return lines;
    }
}
