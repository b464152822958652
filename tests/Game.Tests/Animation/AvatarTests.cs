using LastCamp.Game.Animation;

namespace LastCamp.Game.Tests.Animation;

public class AvatarTests
{
    const int Hair = 4, Headdress = 10, Parts = 6, EmberAtDusk = 101040002;

    static string[] Shown(AvatarSystem avatar) => [.. avatar.mainObj!.Child("AvatarRoot")!.Children.ToArray().Where(static p => p.ActiveInTree).Select(static p => p.Name).Order()];

    [Fact]
    public void Another_outfit_is_shown_whole_or_not_at_all()
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        AvatarSystem avatar = fighter.Player.avatar;
        HashSet<string> seen = [string.Join(' ', Shown(avatar))];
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
