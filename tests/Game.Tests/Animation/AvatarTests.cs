namespace LastCamp.Game.Tests.Animation;

public class AvatarTests
{
    const int Hair = 4, Headdress = 10, Parts = 6, EmberAtDusk = 101040002, Flint = 101050001;

    static string[] Shown(AvatarSystem avatar) => [.. avatar.mainObj!.Child("AvatarRoot")!.Children.ToArray().Where(static p => p.ActiveInTree && p.Name.StartsWith("C1_")).Select(static p => p.Name).Order()];

    /// <summary>What is drawn of a body at its finest level.</summary>
    static SkinnedRenderer[] Drawn(AvatarSystem avatar) => [.. avatar.mainObj!.Child("AvatarRoot")!.Get<LodGroup>()!.Levels[0].Renderers.OfType<SkinnedRenderer>().Where(static r => r.Running)];

    [Fact]
    public void A_body_is_drawn_whole_with_one_mesh_that_follows_hidden_parts_sides_and_new_clothes()
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        AvatarSystem avatar = fighter.Player.avatar;
        int whole = Drawn(avatar).Single().Mesh!.TriangleCount;
        Mesh own = Drawn(avatar).Single().Mesh!;

        avatar.ShowTeam(true);
        Assert.NotSame(own, Drawn(avatar).Single().Mesh);
        avatar.ShowTeam(false);
        Assert.Same(own, Drawn(avatar).Single().Mesh);

        avatar.HidePartById(Headdress);
        fighter.RunUntil(() => Drawn(avatar).Single().Mesh!.TriangleCount < whole);

        // Who asks for a single part gets it, and the body is still whole.
        int hair = avatar.GetRendererByAvatarPartId(Hair)!.Sum(static r => r.Mesh!.TriangleCount);
        Assert.True(hair > 0 && Drawn(avatar).Length == Parts - 1);
        avatar.ShowHidePartById(Headdress);
        fighter.RunUntil(() => Drawn(avatar) is [{ Mesh: { } mesh } shown] && mesh.TriangleCount == whole && shown.Bones.All(static b => b is not null));
    }

    /// <summary>What is too much for the largest picture is halved until it fits.</summary>
    [Theory]
    [InlineData(64, 64, 256, 256)]
    [InlineData(500, 100, 1024, 256)]
    [InlineData(1024, 1024, 1024, 1024)]
    public void Parts_that_wear_pictures_share_one_and_plain_ones_are_white_there(int width, int height, int atlasWidth, int atlasHeight)
    {
        using var easel = new Easel();
        using Peer.Scope _ = easel.Enter();
        int picture = Shader.Id("_MainTex");
        (Mesh, Material?)[] parts = [Part(0xFF0000), Part(null), Part(0x0000FF)];
        CombineLOD.Body body = new CombineLOD().Get([.. parts]);

        Texture atlas = body.Painted!.GetTexture(picture)!;
        Assert.Equal((atlasWidth, atlasHeight), (atlas.Width, atlas.Height));
        V2[] uv = body.Mesh.UV(0);
        Assert.Equal([Rgba.Hex(0xFF0000), Rgba.White, Rgba.Hex(0x0000FF)], uv.Chunk(uv.Length / 3).Select(own => own.Select(At).Distinct().Single()));

        Rgba At(V2 at) => atlas.Pixels[(int)(at.Y * atlas.Height) * atlas.Width + (int)(at.X * atlas.Width)];

        // Its corners reach beyond the picture on all sides.
        (Mesh, Material?) Part(int? color)
        {
            Mesh cube = Easel.Cube("Part");
            cube.SetUV(0, [.. cube.Vertices.Select(static v => new V2(v.X, v.Y) * 3)]);
            if (color is not { } rgb)
                return (cube, null);
            var material = new Material(easel.Lit.Shader);
            material.Set(picture, Texture.Of(width, height, [.. Enumerable.Repeat(Rgba.Hex(rgb), width * height)]));
            return (cube, material);
        }
    }

    [Fact]
    public void Of_several_new_outfits_only_the_last_is_shown_and_whole()
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        AvatarSystem avatar = fighter.Player.avatar;
        HashSet<string> seen = [string.Join(' ', Shown(avatar))];
        fighter.Player.initAvatarById(Flint, null);
        fighter.Player.initAvatarById(EmberAtDusk, null);
        fighter.RunUntil(() => seen.Add(string.Join(' ', Shown(avatar))) && seen.Count == 3);
        Assert.Contains("", seen);
        Assert.Equal(["C1_basebody_4", "C1_body_10", "C1_eyes_4", "C1_face_4", "C1_hair_4", "C1_headdress_10"], Shown(avatar).Select(static n => n.Replace(AvatarSystem.ORIGINAL_SUFFIX, "")));
    }

    [Fact]
    public void A_change_of_detail_never_leaves_a_hole_and_keeps_hidden_parts_hidden()
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        AvatarSystem avatar = fighter.Player.avatar;
        avatar.HidePartById(Headdress);
        avatar.HidePartById(12);
        avatar.UseOriginal = false;
        fighter.RunUntil(() =>
        {
            Assert.Equal(Parts - 1, Shown(avatar).Length);
            return avatar.GetGameObjByAvatarPartId(Headdress)!.Name == "C1_headdress_1";
        });
        Assert.DoesNotContain(Shown(avatar), static name => name.EndsWith(AvatarSystem.ORIGINAL_SUFFIX, StringComparison.Ordinal));
    }

    [Fact]
    public void A_part_that_was_taken_off_can_be_put_on_again()
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        AvatarSystem avatar = fighter.Player.avatar;
        avatar.RemovePart("C1_hair_1");
        avatar.ShowHidePart("C1_hair_1");
        fighter.Run(0.2f);
        Assert.Null(avatar.GetGameObjByAvatarPartId(Hair));
        avatar.ChangePart("C1_hair_1");
        fighter.RunUntil(() => Shown(avatar).Length == Parts);
        Assert.All(avatar.GetRendererByAvatarPartId(Hair)!, r => Assert.Equal([fighter.Animator.Bone(HumanBone.Head)], r.Bones));
    }
}
