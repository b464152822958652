using System.Collections;

namespace LastCamp.Game.Script;

/// <summary>Runs the scripts of menus and HUD, and tells their main module what happens to the program. The battle server has none.</summary>
public sealed class LuaManager : ComponentSingleton<LuaManager>
{
    LuaTable? mainTable;

    /// <summary>The script machine; null until it has started and after its end.</summary>
    public LuaState? lua
    {
        get => Peer.Current.Find<LuaState>();
        internal set => Peer.Current.Set(value);
    }

    /// <summary>The memory of the running scripts, for developers.</summary>
    public static string MemoryText => $"Memory of the scripts: {Instance?.getGCCount() ?? 0:0} KB";

    /// <summary>A place of the scripts has failed for the first time, with these words.</summary>
    public event Action<string>? Failed;

    protected override void OnCreate()
    {
        Engine.App.FocusChanged += OnFocus;
        Engine.App.PauseChanged += OnPause;
        Engine.App.Quitting += OnQuit;
    }

    protected override void OnDispose()
    {
        Engine.App.FocusChanged -= OnFocus;
        Engine.App.PauseChanged -= OnPause;
        Engine.App.Quitting -= OnQuit;
        mainTable?.GetFunction("Stop")?.Send();
        mainTable = null;
        EndScriptedNodes();
        LuaFuncManager.Instance.ForgetListeners();
        lua?.Dispose();
        lua = null;
    }

    protected override void Tick()
    {
        lua?.Pump();
        LuaFuncManager.Instance.Update();
    }

    /// <summary>Loads the script archives and starts the machine with what all scripts share.</summary>
    public IEnumerator Init()
    {
        LuaFiles.Own.Clear();
        if (LuaConst.AreScriptsPacked)
        {
            yield return GameAssetManager.Instance!.LoadLua();
        }
        else
        {
            LuaFiles.Own.AddFolder(LuaConst.luaDir);
            LuaFiles.Own.AddFolder(LuaConst.bindingLuaDir);
        }
        Peer.Current.Get<LuaHosts>().Allowed.UnionWith(GameSettings.Instance.scriptHosts);
        ScriptExports.Register(LuaExports.Own);
        lua = new LuaState();
        lua.Failed += error => Failed?.Invoke(error);
        lua.Require("common/common");
        lua.Require("Global")?.GetFunction("InitQuality")?.Send();
    }

    /// <summary>Runs the main module.</summary>
    public void StartLua(string mainlua)
    {
        mainTable = lua?.Require(mainlua);
        mainTable?.GetFunction("Start")?.Send();
    }

    public void StartMain(string module) => StartLua(module);

    /// <summary>Opens a screen by its name.</summary>
    public void CallOpenView(string name) => CallFunction("ViewHelper.showView", name);

    public void CallFunction(string name) => lua?.GetFunction(name)?.Send();
    public void CallFunction<T1>(string name, T1 a) => lua?.GetFunction(name)?.Send(a);
    public void CallFunction<T1, T2>(string name, T1 a, T2 b) => lua?.GetFunction(name)?.Send(a, b);
    public void CallFunction<T1, T2, T3>(string name, T1 a, T2 b, T3 c) => lua?.GetFunction(name)?.Send(a, b, c);

    /// <summary>Shows a short message to the player.</summary>
    public void CallViewHelperFunc(string message) => CallFunction("ViewHelper.showFlowMsg", message);

    public LuaTable? NewTable() => lua?.NewTable();

    public void LuaGC() => lua?.Collect();

    /// <summary>The memory of the scripts in kilobytes.</summary>
    public double getGCCount() => lua?.HeapKb ?? 0;

    /// <summary>Screens must not outlive their scripts, also when those failed to close them.</summary>
    static void EndScriptedNodes()
    {
        List<LuaBehaviourBase> scripted = [];
        All(scripted, inactive: true);
        foreach (LuaBehaviourBase behaviour in scripted)
        {
            if (behaviour.Node.Get<UIRect>())
                behaviour.Node.DestroyNow();
            behaviour.DestroyNow();
        }
    }

    void OnFocus(bool focused) => mainTable?.GetFunction("OnApplicationFocus")?.Send(focused);
    void OnPause(bool paused) => mainTable?.GetFunction("OnApplicationPause")?.Send(paused);
    void OnQuit() => mainTable?.GetFunction("OnApplicationQuit")?.Send();
}
