namespace LastCamp.Game.Tests.Actions;

/// <summary>A command that writes down when it runs, and may do something then.</summary>
sealed class Recorder(List<string> log, string name, Action? does = null, Action? undoes = null) : AFC_Base_Cmd
{
    public override void execute()
    {
        log.Add(name);
        does?.Invoke();
    }

    public override void Update(int curFrame) => log.Add($"{name}:{curFrame}");

    public override void onSwitchCmd()
    {
        log.Add($"{name} undone");
        undoes?.Invoke();
    }

    /// <summary>Puts a recorder on each frame of an action, named like the frame.</summary>
    public static void Fill(CmdAction action, List<string> log, int frames)
    {
        for (int i = 0; i <= frames; i++)
            On(action, log, i, $"{i}");
    }

    public static Recorder On(CmdAction action, List<string> log, int frame, string name, Action? does = null, Action? undoes = null, bool once = false, int lasts = 0)
    {
        var command = new Recorder(log, name, does, undoes);
        command.init(new AFC_Base_Data { eventName = name, time = frame / 15f, onceEvent = once, isDuration = lasts > 0, length = lasts / 15f }, action);
        action.AddActionFunction(command);
        if (undoes is not null)
            action.switchActionFunctions.Add(command);
        return command;
    }
}
