using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Combat;
using LastCamp.Game.Controls;
using LastCamp.Game.Core;
using LastCamp.Game.FrameSync;
using LastCamp.Game.GameData;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>What a battle needs to run without a mode: registry, tables and the data of the shipped content.</summary>
static class Field
{
    public static ObjManager Begin(Peer peer)
    {
        // Figures only: whoever reads them is often a program.
        DebugLog.setLogSwitcher(false, true, true);
        GameSettings settings = GameSettings.Instance;
        settings.modeType = GameEnum.BattleModeType.TeamMode;
        settings.FrameRate = 15;
        settings.ResetFrame();
        ExcelData.Load(File.ReadAllText(Path.Combine(Paths.Packaged, "ServerOnly", "config.txt")));
        RandomSeed.inst.Init(7, 1000);
        var boot = new Node("Boot") { KeepOnLoad = true };
        boot.Add<CtrlManager>().Init();
        boot.Add<CameraManager>();
        boot.Add<GameSceneManager>();
        boot.Add<SyncServerGameFrame>();
        boot.Add<DataManager>();
        ObjManager registry = boot.Add<ObjManager>();
        registry.Init();

        PatchManager patches = boot.Add<PatchManager>();
        GameAssetManager assets = boot.Add<GameAssetManager>();
        assets.setLocalUrlFun(patches.GetSignedFileLocalURL);
        assets.ABManifest = AssetBundleConst.AssetBundleFolder;
        Routine loading = assets.StartRoutine(Load());
        while (!loading.Done)
            peer.RunFrame(0);
        return registry;

        System.Collections.IEnumerator Load()
        {
            yield return patches.Initialize("");
            yield return assets.LoadManifest();
            yield return DataManager.Instance!.ReLoadAllData();
        }
    }

    /// <summary>Puts a weapon of the tables into a player's slot.</summary>
    public static Weapon Arm(Player player, int weaponId, int slot)
    {
        Weapon weapon = ObjManager.Instance.CreatWeaponById(weaponId, -1)!;
        player.weaponSystem.EquipWeapon(weapon, slot);
        return weapon;
    }

    /// <summary>One engine frame that holds one logic frame, as on a battle server.</summary>
    public static void Step(Peer peer) => peer.RunFrame(GameSettings.Instance.fixDeltaTime);
}
