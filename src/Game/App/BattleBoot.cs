using System.Collections;

namespace LastCamp.Game.App;

/// <summary>Starts a program that only plays battles: managers, content and tables, but neither menus nor scripts.</summary>
public sealed class BattleBoot : ComponentSingleton<BattleBoot>
{
    /// <summary>Battles can start.</summary>
    public bool Ready { get; private set; }

    protected override void OnCreate()
    {
        Node.KeepOnLoad = true;
        GameLooper.InstallFrameHooks();
        GameManagers.AddTo(Node);
        Node.Add<BattleManager>();
        StartRoutine(Load());
    }

    IEnumerator Load()
    {
        yield return LoadContent();
        GameSettings.Instance.playMode = GameEnum.PlayMode.SingleMode;
        Ready = true;
    }

    /// <summary>Loads all that rules need.</summary>
    internal static IEnumerator LoadContent()
    {
        yield return PatchManager.Instance!.Initialize(GameSettings.Instance.GetInitWebPath());
        yield return GameAssetManager.Instance!.LoadManifest();
        yield return ExcelData.InitContent();
        if (!GameSettings.IsServerPort)
            SoundManager.Activate();
        yield return DataManager.Instance!.ReLoadAllData();
        ActionManager.instance.initExcelSkillId();
    }
}
