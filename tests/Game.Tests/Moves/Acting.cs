/*
 * Extends players and arenas with short calls for tests. Those for players read their state or
 * pass commands to CmdPart, whose effect a test sees once it runs frames. Block adds an obstacle,
 * Watch runs frames and sums up the actions seen, and LoadAuthored loads the authored data before
 * a test that needs them.
 */
namespace LastCamp.Game.Tests.Moves;

/// <summary>Short words for what players do in tests.</summary>
static class Acting
{
    internal static string Base(this Player player) => player.charData.currentBaseAction;
    internal static string Up(this Player player) => player.charData.currentUpLayerAction;
    internal static float Height(this Player player) => player.nodeTrans.Position.Y;

    /// <summary>
    /// The angle is worked out from the stick in degrees: (0, 0, 1) gives 0 and (1, 0, 0) gives 90.
    /// </summary>
    internal static void Push(this Player player, V3 stick, bool dash = false) =>
        player.GetCmdPart().On_Joy_Move(stick, dash, false, SimMath.Atan2(stick.X, stick.Z) * 180 / MathF.PI, false);

    internal static void LetGo(this Player player) => player.GetCmdPart().On_Joy_Up(false);
    internal static void Key(this Player player, int key, int value1 = 0, int value2 = 0) => player.GetCmdPart().On_KeyState(key, value1, value2);
    internal static bool Start(this Player player, string label) => player.doActionSkillByLabel(label, 0, false, default, 0);

    /// <summary>Puts a solid block into the world.</summary>
    internal static BoxCollider Block(V3 center, V3 size, V3 euler = default)
    {
        // Position is the centre, so a block that stands on the ground needs half its height as Y.
        BoxCollider box = new Node("block") { Layer = (int)ELayer.Bound, Position = center, Euler = euler }.Add<BoxCollider>();
        box.Size = size;
        return box;
    }

    /// <summary>The base actions of the next frames, each with the frames it lasted.</summary>
    internal static string Watch(this Arena arena, Player player, int frames)
    {
        var seen = new List<(string Label, int Frames)>();
        for (int i = 0; i < frames; i++)
        {
            arena.Run();
            // Equal labels in a row are added up: A, A, B, A becomes "A:2 B:1 A:1". The action
            // before the first frame is not counted, and 0 frames give an empty string.
            if (seen.Count > 0 && seen[^1].Label == player.Base())
                seen[^1] = (player.Base(), seen[^1].Frames + 1);
            else
                seen.Add((player.Base(), 1));
        }
        return string.Join(" ", seen.Select(s => $"{s.Label}:{s.Frames}"));
    }

    /// <summary>Gives the program what designers authored: timelines, hits, weapons.</summary>
    internal static void LoadAuthored(this Arena arena)
    {
        GameSettings settings = GameSettings.Instance;
        settings.preLoadCharBoneList = settings.preLoadOldCharBoneList = settings.preLoadAITreeList = [];
        var boot = new Node("Assets") { KeepOnLoad = true };
        PatchManager patches = boot.Add<PatchManager>();
        GameAssetManager assets = boot.Add<GameAssetManager>();
        assets.setLocalUrlFun(patches.GetSignedFileLocalURL);
        assets.ABManifest = AssetBundleConst.AssetBundleFolder;
        Routine loading = boot.Get<PatchManager>()!.StartRoutine(Load());
        // The routine goes on only as frames run, so the wait itself runs them until it is done.
        // After 20 s the test fails instead of hanging.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            arena.Run();
            return loading.Done;
        }, TimeSpan.FromSeconds(20)));

        System.Collections.IEnumerator Load()
        {
            // Each step waits for the one before: the patches give the local paths, the manifest
            // is loaded through them, and the data come last.
            yield return patches.Initialize("http://127.0.0.1/web");
            yield return assets.LoadManifest();
            yield return DataManager.Instance!.ReLoadAllData();
        }
    }
}
