using System.Text.Json;
using LastCamp.Game.App;

namespace LastCamp.ContentBuilder.Tests;

[Collection(nameof(Project))]
public class BuildTests(Project project)
{
    const int MostPlacesOfOneMistake = 3;

    public static TheoryData<string, string, string, string> Mistakes => new()
    {
        // file, what stands there, what the author wrote instead, the message
        { "tables/GunWp.csv", "WeaponType,", "WeaponKind,", "GunWp.csv(1): error: there is no column 'WeaponKind'" },
        { "tables/GunWp.csv", "int,int,string,", "int,float,string,", "GunWp.csv(2): error: the column 'WeaponType' has the type int, not 'float'" },
        { "tables/GunWp.csv", "201102000,2011,", "201102000,2011.5,", "GunWp.csv(5): error: WeaponType: '2011.5' is no value of type int" },
        { "tables/GunWp.csv", "201102000,2011,", "201101000,2011,", "GunWp.csv(5): error: the key 201101000 stands here twice" },
        { "tables/GunWp.csv", "0|40|90|161", "0|40|161", "GunWp.csv(3): error: 3 damages need 4 ranges, not 3" },
        { "tables/GunWp.csv", "0|40|90|161", "0|40|90|150", "GunWp.csv(3): error: a bullet of this speed ends at 161" },
        { "tables/GunWp.csv", "Gun/AR/Kestrel/Kestrel", "Guns/AR/Kestrel/Kestrel", "GunWp.csv(3): error: there is no 'Guns/AR/Kestrel/Kestrel'" },
        { "tables/SlotProperties.csv", "205020001,Long", "205020002,Odd barrel,10105,20502,2,10106,UI/Icon/205020001,,,Item/Attachment/LongBarrel,,,,,,,25,\n205020001,Long", "SlotProperties.csv(5): error: it fits no gun" },
        { "tables/SlotProperties.csv", "205040001,Steady", "205030015,Odd scope,10115,20503,1,10116,UI/Icon/205030001,,,Item/Attachment/Scope2x,,,,,2,2,,\n205040001,Steady", "SlotProperties.csv(14): error: no class of scopes has this id" },
        { "tables/BattleConfig.csv", "600003|", "300600003|", "BattleConfig.csv(24): error: Para: '300600003' would be rounded" },
        { "tables/BattleConfig.csv", "points a reward\"", "points a reward", "BattleConfig.csv(29): error: the quotes of a cell never end" },
        { "tables/BattleRoyale.csv", "3,1,265", "3,1,420", "BattleRoyale.csv(5): error: the radius must fall" },
        { "tables/Skill.csv", "Skill_Bulwark", "Skill_Bulwork", "error: there is no 'Label/Skill_Bulwork'" },
        { "tables/Buff.csv", "58,40|360,", "58,40,", "Buff.csv(13): error: behaviour 58 needs 2 and 1 values, not 1 and 1" },
        { "tables/Buff.csv", "58,40|360,108105002", "58,40|360,108105001", "Buff.csv(13): error: behaviour 58 adds its own buff without end" },
        { "tables/SpecialObj.csv", "8|1|6|225|226", "8|1|6", "SpecialObj.csv(5): error: kind 30 needs 1 and 5 values, not 1 and 3" },
        { "tables/CharacterVoice.csv", "\n101060000,C1", "\n101070000,C1", "Character.csv(8): error: CharacterVoice has no row for this fighter" },
        { "signs.txt", "Sign/204010001 = frag\n", "", "Grenade.csv(3): error: there is no 'UI/Sign/204010001'" },
        { "tables/Fall_Rescue.csv", "\n3,3,", "\n4,3,", "Fall_Rescue.csv(5): error: the keys must run 1, 2, 3" },
        { "texts/texts.json", "\"EN\": \"Kestrel\"", "\"EN\": \"Kes|trel\"", "error: a text can't hold '|'" },
        { "texts/texts.json", "\"58\"", "\"58", "texts.json(" },
        { "texts/DE.json", "\"Runde {0} von {1}\"", "\"Runde {0}\"", "error: 'Runde {0}' must have the same numbered places as 'Round {0} of {1}'" },
        { "texts/texts.json", "  \"10001\"", "  \"19999\"", "GunWp.csv(3): error: NameKey: there is no 10001 in Des" },
        { "assets/Data/GunData/Wasp.json", "\"ReloadTime\": 1.9", "\"ReloadTime\": \"slow\"", "Wasp.json(6): error:" },
        { "assets/Data/GunData/Wasp.json", "_Submachine", "_Submarine", "Wasp.json(2): error: no base '_Submarine'" },
        { "assets/Data/GunData/Badger.json", "\"ItemId\"", "\"FireType\": \"SEMI\", \"ItemId\"", "Badger.json(1): error: only sniper rifles and shotguns fire SEMI" },
        { "assets/Data/GunData/Badger.json", "0.65]", "0.5]", "Badger.json(4): error: muzzlePos does not fit the model of Gun/AR/Badger/Badger" },
        { "assets/Data/HitData/Skill_Frost.json", "hitType", "hitTypo", "Skill_Frost.json(3): error: HitBox_Serializable has no setting 'hitTypo'" },
        { "assets/ActionD/Action/Box_Open.xml", "time=\"0.6\"", "time=\"soon\"", "Box_Open.xml(23): error: \"CreatItems\" has no readable \"time\"" },
        { "assets/ActionD/Action/Skill_Fireball.xml", "name=\"hitRadius\"", "name=\"hitRadios\"", "error: \"Bullet\": " },
        { "assets/ActionD/Action/Box_Open.xml", "</Action>", "", "Box_Open.xml(" },
        { "resources/Test/Crate.node", "", """{"v":1,"name":"Crate","tag":"Craate"}""", "Crate.node(1): error: there is no tag 'Craate'" },
        { "resources/Test/Crate.node", "", """{"v":1,"components":[{"type":"BoxCollider","set":{"Sise":[1,1,1]}}]}""", "Crate.node(1): error: BoxCollider has no setting 'Sise'" },
        { "maps/TrainingMap/map.json", "\"KESTREL\"", "\"Kestrel\"", "map.json(71): error: a sign takes capitals" },
        { "sound/banks.json", "Aim/Out", "Aim/Off", "error: there is no recipe 'Aim/Off'" },
        { "sound/banks.json", "\"Dulling\": 150", "\"Duling\": 150", "error: Sound has no setting 'Duling'" },
        { "settings.json", "DeadHitData", "DeadHitDate", "settings.json(4): error: GameSettings has no setting 'DeadHitDate'" },
        { "release.json", "timestamp", "time", "release.json(1): error: it must hold the texts" },
        { "awaited.txt", "", "Spaceship/*\n", "awaited.txt(1): error: nothing that is missing needs 'Spaceship/*'" },
        { "assets/View/Login/Login.screen", "name field", "name feild", "Login.screen(9): error: there is no kind 'feild'" },
        { "assets/View/Login/Login.screen", "\"Your name\"", "\"Your nome\"", "Login.screen(8): error: there is no text 'Your nome' in texts/texts.json" },
        { "assets/View/Login/Login.screen", "Color=Orange", "Color=Oringe", "Login.screen(7): error: there is no colour 'Oringe'" },
        { "assets/View/Login/Login.screen", "icon=play", "icon=pley", "error: there is no 'UI/Sign/pley'" },
        { "assets/View/Map/Map.screen", "[Map]", "[Mop]", "Map.screen(38): error: there is no letter for 'Mop'" },
        { "assets/View/_kit.screen", "FocusRing=#_ring", "FocusRing=#_rong", "_kit.screen(" },
        { "scripts/game/Main.lua", "local Main = {}", "local Main = {", "Main.lua(" },
        { "scripts/game/Main.lua", "local Main = {}", "local Main = { tr \"Helo\" }", "Main.lua(3): error: there is no text 'Helo' in texts/texts.json" },
        { "scripts/game/Main.lua", "Main.Stop(", "Main.Halt(", "Main.lua(1): error: the game calls Main.Stop" },
        { "scripts/game/Main.lua", "local Main = {}", "local Main = { SystemEvent.ON_TEA }", "Main.lua(3): error: there is no event SystemEvent.ON_TEA" },
        { "scripts/game/Main.lua", "local Main = {}", "local Main = { Link.ask(\"Helo\") }", "Main.lua(3): error: there is no message HeloRsp" },
        { "texts/texts.json", "\"Crouch, slide\"", "\"Creep, slide\"", "error: there is no text 'Crouch, slide' in texts/texts.json" },
        { "tables/Guns.csv", "", "Id\nint\n", "Guns.csv(1): error: the game has no table of this name" },
    };

    [Theory]
    [MemberData(nameof(Mistakes))]
    public void A_mistake_stops_the_build_with_its_place(string file, string right, string wrong, string message)
    {
        string before = right.Length > 0 ? project.Read(file) : "";
        Assert.Contains(right, before);
        int at = before.IndexOf(right, StringComparison.Ordinal);
        project.Write(file, before[..at] + wrong + before[(at + right.Length)..]);
        string[] errors = project.Build();
        if (right.Length > 0)
            project.Write(file, before);
        else
            project.Delete(file);

        Assert.All(errors, line => Assert.StartsWith("content/", line));
        Assert.Contains(errors, line => line.Contains(message));
        Assert.InRange(errors.DistinctBy(line => line.Split(": error")[0]).Count(), 1, MostPlacesOfOneMistake);
        Assert.Empty(project.Build());
    }

    [Fact]
    public void Equal_content_gives_equal_files_whatever_was_built_before()
    {
        Assert.Empty(project.Build());
        Dictionary<string, string> first = Project.Files(project.Output);

        string gun = project.Read("assets/Data/GunData/Wasp.json");
        project.Write("assets/Data/GunData/Wasp.json", gun.Replace("1.9", "1.8"));
        Assert.Empty(project.Build());
        string[] changed = [.. Project.Files(project.Output).Except(first).Select(f => Path.GetFileName(f.Key).Split('-')[0]).Distinct().Order(StringComparer.Ordinal)];
        Assert.Equal(["AndroidnoSign", "assetbundlebuildinfo", "assetbundlefiles", "data_gundata"], changed);

        project.Write("assets/Data/GunData/Wasp.json", gun);
        Assert.Empty(project.Build());
        Assert.Equal(first, Project.Files(project.Output));

        string clean = Path.Combine(project.Output, "../clean");
        Assert.Empty(project.Build(clean));
        Assert.Equal(first, Project.Files(clean));
    }

    [Fact]
    public void Steps_that_name_the_code_they_depend_on_find_it()
    {
        foreach (ContentStep step in Builder.Steps)
            Assert.All(step.Code ?? [], path => Assert.True(Path.Exists(Path.Combine(Project.Source, "..", path)), $"{step.GetType().Name}: {path}"));
    }

    [Fact]
    public void Published_builds_stay_until_nobody_can_need_them()
    {
        project.Publish();
        string web = Path.Combine(project.Output, "Web"), files = Path.Combine(web, "Android");
        string first = Offered();
        Assert.Equal([], Files(first).Except(Directory.GetFiles(files).Select(Path.GetFileName)));

        // Five builds came before, the oldest with a file that no other has.
        for (int age = 1; age <= 5; age++)
        {
            File.WriteAllText(Path.Combine(files, $"assetbundlefiles-{age}"), new AssetBundleFileInfo("relic", $"{age}", 1, new string('0', 64)).ToString());
            File.SetLastWriteTimeUtc(Path.Combine(files, $"assetbundlefiles-{age}"), DateTime.UtcNow.AddDays(-age));
            File.WriteAllText(Path.Combine(files, $"relic-{age}"), "");
        }
        string gun = project.Read("assets/Data/GunData/Wasp.json");
        project.Write("assets/Data/GunData/Wasp.json", gun.Replace("1.9", "1.8"));
        project.Publish();
        project.Write("assets/Data/GunData/Wasp.json", gun);

        string second = Offered();
        Assert.NotEqual(first, second);
        Assert.Equal([], Files(first).Union(Files(second)).Except(Directory.GetFiles(files).Select(Path.GetFileName)));
        Assert.Equal(["relic-1", "relic-2", "relic-3"], Directory.GetFiles(files, "relic-*").Select(Path.GetFileName).Order());
        Assert.Equal(2, Directory.GetFiles(files, "*.sig").Length);

        string Offered() => JsonDocument.Parse(File.ReadAllText(Path.Combine(web, "Android__VersionList.json"))).RootElement.GetProperty("1").GetProperty("configMD5").GetString()!;
        IEnumerable<string?> Files(string digest) => File.ReadAllLines(Path.Combine(files, "assetbundlefiles-" + digest)).Select(line => line.Split('|')).Select(f => AssetBundleFileInfo.GetSignedFileName(f[0], f[1]));
    }

    [Fact]
    public void A_failed_build_leaves_the_last_good_one()
    {
        Assert.Empty(project.Build());
        Dictionary<string, string> good = Project.Files(project.Output);
        string table = project.Read("tables/Skill.csv");
        project.Write("tables/Skill.csv", "nonsense");
        Assert.NotEmpty(project.Build());
        Assert.Equal(good, Project.Files(project.Output));
        project.Write("tables/Skill.csv", table);
        Assert.Empty(project.Build());
    }
}
