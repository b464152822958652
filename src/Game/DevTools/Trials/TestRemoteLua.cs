using System.Collections;
using System.Text;

namespace LastCamp.Game.DevTools;

/// <summary>
/// A window in which testers name the address of a script, which then runs in the game. Its signature lies beside it under the same name
/// with ".sig": only what the project has signed runs.
/// </summary>
public sealed class TestRemoteLua : Component
{
    static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(50);

    public Button? toggle, execute;
    public Text? toggleText;
    public Node? window;
    public InputField? address;

    /// <summary>Where the script lies.</summary>
    public string luaScriptPath { get => address?.Value ?? ""; set => address?.Value = value; }

    public bool showLuaDebug
    {
        get => window?.Active == true;
        set
        {
            window?.Active = value;
            toggleText?.Value = value ? "Hide Debug" : "Show Debug";
        }
    }

    public void Execute() => StartRoutine(Fetch(luaScriptPath));

    protected override void OnCreate()
    {
        toggle?.Clicked.Add(() => showLuaDebug = !showLuaDebug);
        execute?.Clicked.Add(Execute);
        showLuaDebug = false;
    }

    static IEnumerator Fetch(string url)
    {
        using WebRequest script = Begin(url), signature = Begin(url + AssetBundleConst.SignatureExtension);
        yield return script;
        yield return signature;
        if (script.Result != FetchResult.Ok)
        {
            if (script.Code == 0)
                Log.Write(Level.Error, script.Error);
            yield break;
        }
        string text = Encoding.UTF8.GetString(script.Data);
        Log.Write(Level.Info, text);
        if (ContentSignature.Holds(script.Data, signature.Data, GameSettings.Instance.contentKey))
            LuaManager.Instance?.lua?.Run(text, LuaDoString.Chunk);
        else
            Log.Write(Level.Error, $"{url} does not run: nobody whom this game trusts has signed it");
    }

    static WebRequest Begin(string url)
    {
        WebRequest request = Web.Get(url);
        request.Patience = Patience;
        request.Header("Accept", "text/html;charset=UTF-8");
        request.Send();
        return request;
    }
}
