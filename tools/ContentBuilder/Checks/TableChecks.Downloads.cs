namespace LastCamp.ContentBuilder;

sealed partial class TableChecks
{
    /// <summary>
    /// Notes what each gun, avatar and map is made of: a download on demand fetches all of it. Those whose row names a package wait for that;
    /// every player gets the others.
    /// </summary>
    void Downloads()
    {
        foreach (ExcelData.GunWpItem gun in ExcelData.GunWp.Values)
        {
            Part("GunDic", gun.Id, gun.ModelUrl, places[("GunWp", gun.Id)]);
            OnDemand("GunDic", gun.Id, gun.DownList, places[("GunWp", gun.Id)]);
        }

        foreach (ExcelData.AvatarItem avatar in ExcelData.Avatar.Values)
        {
            string skeleton = DataManager.GetLoadPath(avatar.BoneName);
            Part("CharacterDic", avatar.ID, skeleton, places[("Avatar", avatar.ID)]);
            foreach (string part in avatar.PartPathList)
                Part("CharacterDic", avatar.ID, $"{skeleton}_{part}", places[("Avatar", avatar.ID)]);
            OnDemand("CharacterDic", avatar.ID, avatar.DownList, places[("Avatar", avatar.ID)]);
        }

        foreach (ExcelData.MapItem map in ExcelData.Map.Values)
        {
            string name = map.Path[(map.Path.LastIndexOf('/') + 1)..], bundle = GameAssetManager.GetBundleNameByPath(map.Path);
            foreach (string asset in (ReadOnlySpan<string>)[map.Path, $"SceneConfig/{name}/Colliders", $"SceneConfig/{name}/{name}_NavMesh", $"SceneConfig/{name}/{name}_Materials"])
                Part("SceneDic", bundle, asset, places[("Map", map.Id)]);
            OnDemand("SceneDic", bundle, map.DownList, places[("Map", map.Id)]);
        }
    }

    void OnDemand(string list, object item, int[] packages, Place at)
    {
        foreach (int package in packages.Where(id => !ExcelData.Download.ContainsKey(id)))
            bench.Error(at, $"DownList: there is no package {package} in Download");
        if (packages.Length > 0)
            bench.Offers($"{BundleMap.OnDemand}{list}/{item}");
    }

    void Part(string list, object item, string asset, Place at) => bench.Needs($"{BundleMap.Download}{list}/{item}", asset, at);
}
