using LastCamp.Game.Render;
using LastCamp.Game.Ui;

namespace LastCamp.Game.Tests.Ui;

/// <summary>Numbers over whoever is hit, signs on maps, the tutorial's mask, and the blurred background.</summary>
public class HudTests
{
    [Fact]
    public void Damage_is_shown_as_far_as_there_was_life()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player victim = arena.Join(new V3(500, 0, 500));
        DamageNumbers numbers = Numbers();

        victim.GetBagPart().initFakeShield(GameEnum.ItemQuality.bule2);
        var hit = new SynHurtInfo { damage = 120, hpCur = -20, ignoreArmorDamage = 30, hitShield = true, hitpos = GameEnum.HitPos.Head };
        DamageTextManager.Instance.ShowDamageInfo(hit, victim);
        Assert.Equal(["70", "30"], Shown(numbers));

        // A second hit in quick succession adds up; another kind of hit stands for itself.
        DamageTextManager.Instance.ShowDamageInfo(hit with { hpCur = 10, ignoreArmorDamage = 0, damage = 5 }, victim);
        DamageTextManager.Instance.ShowKickDamageInfo(new SynHurtInfo { damage = 12, hpCur = 3 }, victim);
        Assert.Equal(["75", "30", "12"], Shown(numbers));
    }

    [Fact]
    public void The_tutorial_lets_pointers_through_only_at_its_button()
    {
        using var peer = new Peer(new PeerSettings());
        using Peer.Scope _ = peer.Enter();
        UIRect button = new Node("button") { Position = new V3(400, 300, 0) }.Add<UIRect>();
        button.Size = new V2(2340 * 80 / Engine.App.ScreenSize.X, 1080 * 80 / Engine.App.ScreenSize.Y);
        UITeachMask mask = new Node("mask").Add<UITeachMask>();
        Assert.True(mask.IsRaycastLocationValid(new V2(400, 300), null));
        mask.SetTarget(button, isRect: true);
        Assert.False(mask.IsRaycastLocationValid(new V2(410, 300), null));
        Assert.True(mask.IsRaycastLocationValid(new V2(450, 300), null));
    }

    [Fact]
    public void The_background_is_blurred_while_a_widget_wants_it()
    {
        using var peer = new Peer(new PeerSettings());
        using Peer.Scope _ = peer.Enter();
        UIEffect first = Effect(), second = Effect();
        Assert.Equal(2, BlurFeature.RegisterBlurCount);
        first.Enabled = false;
        first.Enabled = false;
        first.CheckBlur();
        Assert.Equal(1, BlurFeature.RegisterBlurCount);
        second.Node.DestroyNow();
        Assert.Equal(0, BlurFeature.RegisterBlurCount);
    }

    [Fact]
    public void Signs_on_a_map_stand_and_turn_as_their_things_do_in_the_world()
    {
        using var peer = new Peer(new PeerSettings());
        using Peer.Scope _ = peer.Enter();
        Node sign = new("sign"), thing = new("thing") { Position = new V3(10, 5, 20), Euler = new V3(0, 90, 0) };
        LuaMiniMapHelper.SetUIPosition(sign, thing, 2, 4, 6);
        Assert.Equal(new V3(16, 34, 0), sign.LocalPosition);

        // East is right, whether told as a thing's turn or as a direction.
        LuaMiniMapHelper.SetUIRotation(sign, thing);
        Assert.Equal(1, sign.Up.X, 0.001f);
        LuaMiniMapHelper.SetUIRotationIdentity(sign);
        LuaMiniMapHelper.SetUILookRotation(sign, 1, 0);
        Assert.Equal(1, sign.Up.X, 0.001f);

        Text label = sign.Add<Text>();
        LuaMiniMapHelper.SetDistance(label, thing, 10, 7.1f);
        LuaMiniMapHelper.SetDistance(label, null, 0, 0);
        Assert.Equal("12m", label.Value);
    }

    static UIEffect Effect()
    {
        var node = new Node("widget");
        node.Add<Plate>();
        UIEffect effect = node.Add<UIEffect>();
        effect.BlurBackground = true;
        return effect;
    }

    static DamageNumbers Numbers()
    {
        DamageTextManager manager = DamageTextManager.Instance;
        manager.textManagerObj = new Node("numbers");
        manager.textManager = manager.textManagerObj.Add<DamageNumbers>();
        manager.inited = true;
        return manager.textManager;
    }

    static string[] Shown(DamageNumbers numbers) => [.. numbers.Node.Children.Where(n => n.Active).Select(n => n.Get<Text>()!.Value)];
}
