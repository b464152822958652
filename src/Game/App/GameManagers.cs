using System.Collections;

namespace LastCamp.Game.App;

/// <summary>The managers that every program needs that plays battles, whatever else it shows.</summary>
public static class GameManagers
{
    /// <summary>Adds them to the object that the program starts with, and sets them up.</summary>
    public static void AddTo(Node boot)
    {
        PatchManager patches = boot.Add<PatchManager>();
        GameAssetManager assets = boot.Add<GameAssetManager>();
        CtrlManager controllers = boot.Add<CtrlManager>();
        ObjManager objects = boot.Add<ObjManager>();
        CameraManager cameras = boot.Add<CameraManager>();
        boot.Add<DataManager>();
        boot.Add<GameSceneManager>();
        boot.Add<DownloadManager>();
        GameSettings.Instance.initItemLayOut();
        controllers.Init();
        AFC_Manager.init();
        objects.Init();
        cameras.Init();
        assets.setLocalUrlFun(patches.GetSignedFileLocalURL);
        assets.ABManifest = AssetBundleConst.AssetBundleFolder;
    }

    /// <summary>Ends the scripts and whatever they had begun, and lets go of all content, so that it can be loaded anew.</summary>
    public static IEnumerator Reset()
    {
        // First, or they would answer the end of a battle with their next screen.
        LuaManager.Instance?.DestroyNow();
        EventCenter.UnbindScripts();
        EventCenter.eventDispatcher.removeListener(SystemEvent.LUA_INIT_COMPLETE, EventCenter.initLuaTable);
        EventCenter.init();
        if (BattleManager.Instance is { } battles)
        {
            yield return battles.LeaveAll();
            battles.DestroyNow();
        }
        Input.CursorLocked = false;
        ObjManager.Instance.ClearAll();
        CtrlManager.Instance!.ClearAll();
        GameAssetManager.Instance!.OnRestartGame();
        DownloadManager.Instance!.Clear();
    }
}
