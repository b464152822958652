/*
 * Builds a skeleton in three stances inside a test peer and checks the pose that its bones take:
 * head height, joint distances and bone directions. Distances and angles come from the positions
 * that Logic gives for pairs of bones, so an error in either bone of a pair shows.
 */
namespace LastCamp.Game.Tests.Architecture;

public class SkeletonContentTests
{
    [Theory]
    [InlineData(Stance.Stand, 1.4f, 1.75f)]
    [InlineData(Stance.Crouch, 1.0f, 1.4f)]
    [InlineData(Stance.Lie, 0.2f, 0.6f)]
    public void Each_stance_has_a_whole_body_with_bones_along_x(Stance stance, float low, float high)
    {
        using var peer = new Peer(new PeerSettings());
        using (peer.Enter())
        {
            // The quarter turn matters to the check of the head's forward below: a head that
            // ignored its node's rotation would be about 90 degrees off, far beyond the 5 allowed.
            var node = new Node("character") { Position = new V3(5, 0, 5), Euler = new V3(0, 90, 0) };
            Skeleton body = node.Add<Skeleton>();
            body.Stance = stance;
            Assert.InRange(body.Logic(HumanBone.Head).Position.Y, low, high);

            (HumanBone, HumanBone, float)[] limbs =
            [
                (HumanBone.LeftUpperArm, HumanBone.LeftLowerArm, 0.3f), (HumanBone.RightLowerArm, HumanBone.RightHand, 0.285f),
                (HumanBone.LeftUpperLeg, HumanBone.LeftLowerLeg, 0.43f), (HumanBone.RightLowerLeg, HumanBone.RightFoot, 0.405f),
                (HumanBone.Neck, HumanBone.Head, 0.085f),
            ];
            foreach ((HumanBone from, HumanBone to, float length) in limbs)
            {
                V3 way = body.Logic(to).Position - body.Logic(from).Position;
                // Lengths may differ by a millimetre: 0.43 passes from 0.429 to 0.431.
                Assert.InRange(SimMath.Length(way), length - 0.001f, length + 0.001f);
                Assert.True(SimMath.Angle(way, body.Logic(from).Right) < 10, $"{from} does not point to {to}");
            }
            if (stance == Stance.Stand)
                Assert.True(SimMath.Angle(node.Forward, body.Logic(HumanBone.Head).Forward) < 5);
            Assert.Equal(0, peer.Get<LogSink>().Errors);
        }
    }
}
