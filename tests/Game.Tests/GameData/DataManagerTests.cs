namespace LastCamp.Game.Tests.GameData;

public class DataManagerTests
{
    [Fact]
    public void All_authored_data_is_there_after_the_start_whatever_else_is_missing()
    {
        using var test = new TestPeer(Tables.Packaged);
        using Peer.Scope _ = test.Peer.Enter();
        GameSettings settings = GameSettings.Instance;
        settings.preLoadCharBoneList = ["Nobody"];
        settings.preLoadOldCharBoneList = ["Nobody"];
        settings.preLoadAITreeList = ["Character/None"];

        var boot = new Node("Boot");
        PatchManager patches = boot.Add<PatchManager>();
        GameAssetManager assets = boot.Add<GameAssetManager>();
        DataManager data = boot.Add<DataManager>();
        assets.setLocalUrlFun(patches.GetSignedFileLocalURL);
        assets.ABManifest = AssetBundleConst.AssetBundleFolder;
        int finished = 0;
        EventCenter.eventDispatcher.addListener(SystemEvent.PRELOAD_ONE_FINISH, () => finished++);

        Routine loading = data.StartRoutine(Load());
        Assert.True(SpinWait.SpinUntil(() =>
        {
            test.Run();
            return loading.Done;
        }, TimeSpan.FromSeconds(20)));

        // Six bundles, two skeletons, a tree.
        Assert.Equal(9, finished);
        Assert.Equal((31, 600f), (data.WeaponGunDic["Kestrel"].recoilList.Length, data.WeaponGunDic["Kestrel"].BulletSpeed));
        Assert.Equal(1500, data.WeaponGunDic["Condor"].BulletSpeed);
        Assert.True(data.HitBoxDic["_Base_Dead"].knockDown);
        Assert.Equal(999, data.BeatenBoxDic["Stand"].endFrame);
        Assert.Equal("Attack_Sword_01", data.WeaponMeleeDic["Sword"].NormalAttackActionLabel);
        Assert.Equal(2004, ActionManager.instance.GetActionData("Skill_Bulwark")?.skillId);
        Assert.Null(data.AI_TreeDic["Character/None"]);

        data.ReleaseAll();
        Assert.Empty(data.WeaponGunDic);
        Assert.Empty(data.AniBoneDic);

        System.Collections.IEnumerator Load()
        {
            yield return patches.Initialize("http://127.0.0.1/web");
            yield return assets.LoadManifest();
            yield return data.ReLoadAllData();
        }
    }
}
