using LastCamp.Game.Render;

namespace LastCamp.Game.Tests.Objects;

public class ViewBodyTests
{
    /// <summary>An object is shown, sent back and used again, while its model arrives at one of the moments between.</summary>
    [Theory]
    [InlineData("while shown")]
    [InlineData("after hiding")]
    [InlineData("in the pool")]
    [InlineData("when used again")]
    public void A_model_that_arrives_at_any_moment_is_shown_only_with_its_object(string when)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        ObjBase first = Thing();
        first.initView("");
        ViewObj view = first.viewNode!;
        Arrive("while shown");

        first.recycleSelf();
        Arrive("after hiding");
        arena.Run(2);
        Assert.Null(first.viewNode);
        Arrive("in the pool");
        Assert.False(view.gameObj.ActiveInTree);

        ObjBase second = Thing();
        second.initView("");
        Assert.Same(view, second.viewNode);
        Arrive("when used again");
        Assert.True(view.gameObj.ActiveInTree && second.initViewFin);
        Assert.Same(second.trans, view.gameObj.Parent);
        Assert.Equal("Barrel", view.gameObj.Child("Lid")!.Tag);

        void Arrive(string moment)
        {
            if (moment == when)
                view.onViewloaded([Template.Read("""{"name":"Barrel","children":[{"name":"Lid","tag":"Barrel"}]}""", "Barrel")]);
        }
    }

    [Fact]
    public void A_server_shows_nothing_and_its_objects_are_ready_at_once()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.Settings.isServer = true;
        ObjBase thing = Thing();
        Assert.True(thing.checkInView());
        thing.initView("");
        Assert.True(thing.initViewFin);
        Assert.Null(thing.viewNode);
    }

    [Fact]
    public void A_body_goes_back_as_it_was_authored()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        var cloth = new Material { Name = "Cloth" };
        var model = new Node("Model") { Layer = 13 };
        MeshRenderer renderer = model.Add<MeshRenderer>();
        renderer.Shared = [cloth];
        LodGroup details = model.Add<LodGroup>();
        details.Levels = [new(), new(), new()];
        ObjBase thing = Thing();
        thing.initView(model, true);
        ViewObj view = thing.viewNode!;

        view.Layer = ELayer.UI_Player_Item;
        view.UseCustomLayer = true;
        view.Layer = ELayer.Effect;
        view.CastingShadow = false;
        view.ForceLODLevel = 5;
        thing.SetOutline(Outlines.OutlineMode.Enemy);
        Assert.Equal(((int)ELayer.Effect, Shadows.Off, 2), (model.Layer, renderer.Shadows, details.Forced));

        thing.recycleSelf();
        arena.Run(2);
        Assert.Equal((13, Shadows.On, -1), (model.Layer, renderer.Shadows, details.Forced));
        Assert.Equal(Outlines.OutlineMode.Nothing, model.Get<Outlines>()!.Mode);
        Assert.Same(cloth, renderer.Shared[0]);
    }

    /// <summary>Passengers of the air ship get their clothes while they are aboard.</summary>
    [Fact]
    public void Who_dresses_while_hidden_shows_nothing_until_he_is_seen_again()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        var model = new Node("Model");
        MeshRenderer shirt = model.Add<MeshRenderer>(), coat = model.Add<MeshRenderer>();
        ObjBase thing = Thing();
        thing.initView(model, true);
        ViewObj view = thing.viewNode!;
        view.SetRenderers([shirt]);

        thing.SetVisible(false);
        view.SetRenderers([coat]);
        Assert.False(coat.Enabled);

        thing.SetVisible(true);
        view.SetRenderers([shirt]);
        Assert.True(shirt.Enabled && coat.Enabled);
    }

    [Fact]
    public void Whoever_is_seen_from_afar_has_his_gun_in_hand_and_no_longer_once_he_has_dropped_it()
    {
        const int Kestrel = 201101000;
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        CameraManager.Instance!.cam = new Node("Eye").Add<Camera>();
        Player far = arena.Join(new V3(150, 0, 0));
        far.EquipGunWeapon(Kestrel, -1, 1);
        Gun gun = far.weaponSystem.getActiveGun()!;
        Assert.True(gun.checkInView());
        gun.removeViewObj();
        gun.DropItem();
        Assert.False(gun.checkInView());
    }

    static ObjBase Thing() => ObjManager.Instance.CreatObjBase("Props/Barrel", null, 0, GameEnum.ObjType.Obj, true, false);
}
