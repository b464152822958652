using LastCamp.Game.Actions.Framework;
using LastCamp.Game.Animation;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Shows the tools for designers at work, a picture each.</summary>
sealed class ToolsBench : IBench
{
    const int DrawnFrames = 4, SettlingFrames = 60;

    public string Name => "tools";
    public string About => "[--only boxes] [--out .] [--map Island]: what each tool for designers shows: boxes, fan, meeting, wood, clothes, place, and the loot and chart of a map";

    public void Run(CommandLine options)
    {
        string only = options.Text("only"), folder = options.Text("out", ".");
        Stage.Play((1280, 720), stage =>
        {
            foreach ((string name, Func<Stage, Node> show) in (ReadOnlySpan<(string, Func<Stage, Node>)>)[("boxes", Boxes), ("fan", Fan), ("meeting", Meeting), ("wood", Wood), ("clothes", Clothes), ("place", Place)])
            {
                if (only != "" && only != name)
                    continue;
                Node shown = show(stage);
                Shoot(stage, name);
                shown.Destroy();
            }
            if (only is "" or "loot" or "chart")
            {
                stage.Visit(options.Text("map", "Island"), camera =>
                {
                    ShowLoot(camera);
                    stage.Skip(SettlingFrames);
                    Shoot(stage, "loot");
                    ShowChart(camera);
                    Shoot(stage, "chart");
                });
            }
        });

        void Shoot(Stage stage, string name)
        {
            stage.Step(DrawnFrames);
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), stage.Shoot().Png());
        }
    }

    /// <summary>Where a blade hits, and where its bearer can be hit.</summary>
    static Node Boxes(Stage stage)
    {
        AvatarSystem fighter = stage.Dress(0, default);
        stage.Arm(fighter, "Idle");
        BonePos bones = fighter.mainObj!.Get<BonePos>()!;
        HitBoxSystem hits = bones.initHitBoxSys();
        hits.hitData = stage.Load<HitBox_Serializable>("Data/HitData/Attack_Sword_01");
        hits.LoadData();
        BeatenBoxSystem beaten = bones.initBeatenBoxSys();
        beaten.beatenData = stage.Load<BeatenBox_Serializable>("Data/BeatenData/Stand");
        beaten.LoadData();
        stage.Aim(new V3(0, 1, 0), 215, 12, 4, fov: 30);
        return fighter.Node;
    }

    static Node Fan(Stage stage)
    {
        AvatarSystem fighter = stage.Dress(1, default);
        stage.Arm(fighter, "Idle");
        HitFanShape fan = fighter.Node.Add<HitFanShape>();
        (fan.atkRadius, fan.atkAngle, fan.Color) = (2.5f, 90, new Color(1, 0.3f, 0.1f, 1));
        stage.Aim(new V3(0, 1, 0), 215, 20, 5, fov: 30);
        return fighter.Node;
    }

    static Node Meeting(Stage stage)
    {
        stage.Aim(new V3(0, 1, 0), 200, 15, 3.5f, fov: 30);
        return new Node("Boxes").Add<BattleTest>().Node;
    }

    static Node Wood(Stage stage)
    {
        // First, since frames pass while it loads, and the wood grows in the first one.
        Template? tree = stage.Load<Template>("Props/Pine1");
        ForestMaker maker = new Node("Wood").Add<ForestMaker>();
        (maker.m_treePrefab, maker.m_amount, maker.m_radiusDistance) = (tree, 7, 1.6f);
        stage.Aim(new V3(0, 3, 0), 30, 22, 34, fov: 40);
        return maker.Node;
    }

    /// <summary>Half way through a change of clothes.</summary>
    static Node Clothes(Stage stage)
    {
        Node both = new("Clothes");
        AvatarSystem one = GameExample.CreatAvatar(), other = GameExample.CreatAvatar();
        one.Node.SetParent(both);
        other.Node.SetParent(both);
        while (!one.inited || !other.inited)
            stage.Skip(1);
        one.StartRoutine(GameExample.Swap(one, other, apart: 0.8f));
        stage.Skip(400);
        stage.Aim(new V3(0, 1, 0), 180, 5, 2.6f, fov: 30);
        return both;
    }

    static Node Place(Stage stage)
    {
        stage.Aim(new V3(0, 1, 0), 200, 10, 5, fov: 30);
        return new Node("Place") { Position = new V3(0, 0.2f, 0) }.Add<GMDisplay>().Node;
    }

    static void ShowLoot(Camera camera)
    {
        ALLItemPoint items = new Node("Loot").Add<ALLItemPoint>();
        ALLBoxPoint boxes = items.Node.Add<ALLBoxPoint>();
        items.lookAll();
        items.CalculatePoint();
        boxes.CalculatePoint();
        Console.WriteLine($"places for loot: {items.AllPoint} in {items.RefreshList_Cout} areas, {items.UsePoint} used in a battle; for boxes: {boxes.AllPoint} in {boxes.RefreshList_Cout}, {boxes.UsePoint} used");

        List<ItemsRefresh> areas = [];
        Component.All(areas);
        V3 at = areas.Count > 0 ? areas[0].Node.Position : default;
        camera.Node.Euler = new V3(35, 30, 0);
        camera.Node.Position = at - SimMath.Euler(35, 30, 0) * new V3(0, 0, 110);
        camera.Fov = 50;
    }

    /// <summary>What the small map shows, seen from above.</summary>
    static void ShowChart(Camera camera)
    {
        List<Node> born = [];
        Node.WithTag(TagHelper.BornPoint, born);
        V3 low = born.Select(static b => b.Position).Aggregate(V3.Min), high = born.Select(static b => b.Position).Aggregate(V3.Max);
        var chart = new Node("Chart");
        GenMiniMapGizmoDisplay frame = chart.Add<GenMiniMapGizmoDisplay>();
        (frame.trans1, frame.trans2) = (new Node("Corner", chart) { Position = low with { Y = high.Y + 20 } }, new Node("Corner", chart) { Position = high with { Y = high.Y + 20 } });
        frame.color = new Color(1, 0.1f, 0.1f, 1);
        frame.SetAnchorPosition();
        V3 middle = (frame.trans1.Position + frame.trans2.Position) / 2;
        camera.Node.Euler = new V3(89, 0, 0);
        camera.Node.Position = middle + new V3(0, V3.Distance(frame.trans1.Position, frame.trans2.Position), 0);
    }
}
