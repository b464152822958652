using System.Text;
using LastCamp.Game.Bots;

namespace LastCamp.Game.Tests.Bots;

/// <summary>A bot on a flat field with a tree written for the test. It thinks when told to.</summary>
sealed class BotStage : IDisposable
{
    public BotStage(string tree, bool mayFail = false, Arena? arena = null)
    {
        Arena = arena ?? new Arena();
        using Peer.Scope _ = Arena.Enter();
        Bot = Arena.Join(new V3(500, 0, 500));
        Bot.charData.Is_AI = true;
        Bot.charData.AITreeName = "Test";
        SourceValue source = SourceReader.Read(Encoding.UTF8.GetBytes(tree), "Test.json")!;
        var made = new BotTree { root = source["root"], parts = source["parts"] };
        foreach ((string name, SourceValue value) in source["variables"]?.Members ?? [])
            made.variables[name] = (float)value.Number!.Value;
        made.Grow();
        DataManager.Instance!.AI_TreeDic["Test"] = made;
        if (mayFail)
            return;
        Assert.Empty(Problems);
        AIManager.Instance.StartAI(Bot);
    }

    public Arena Arena { get; }
    public Player Bot { get; }
    public BotMind Mind => AIManager.Instance.AIList[0];
    public List<string> Problems => Arena.Problems;

    public Player Enemy(float x, float z)
    {
        Player enemy = Arena.Join(new V3(500 + x, 0, 500 + z), camp: 2);
        enemy.charData.isMoving = true;
        return enemy;
    }

    public void Think(int times = 1)
    {
        for (int i = 0; i < times; i++)
            Mind.Think();
    }

    /// <summary>What a task says that stands alone in a tree.</summary>
    public TaskResult Ask(string task)
    {
        BotTask made = Make(task);
        TaskResult result = made.Tick();
        made.End();
        return result;
    }

    /// <summary>A task of the bot's that is ready to begin.</summary>
    public BotTask Make(string task)
    {
        BotTask made = new TreeReader([], null).Read(SourceReader.Read(Encoding.UTF8.GetBytes(task), "Task.json")!)!.CopyFor(Mind);
        Think();
        made.Awake();
        return made;
    }

    public Peer.Scope Enter() => Arena.Enter();

    public void Dispose() => Arena.Dispose();
}
