namespace LastCamp.Game.Tests.Animation;

public class MotionTests
{
    [Theory]
    [InlineData(20, 0)]
    [InlineData(30, 0)]
    [InlineData(45, 0)]
    [InlineData(60, 0)]
    [InlineData(144, 0)]
    [InlineData(25, 0.3)]
    [InlineData(55, 0.3)]
    public void Body_and_camera_go_and_turn_evenly_at_any_rate(int rate, double unsteady)
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        Node body = fighter.Player.ViewGameObj!, eye = CameraManager.Instance!.mainCameraTrans!;
        GameSettings.Instance.FrameRate = Math.Max(rate, GameSettings.Instance.FrameRate);
        GameSettings.Instance.ResetFrame();
        var random = new Random(1);
        List<(float Seconds, V3 Body, V3 Eye, float Yaw)> seen = [];
        Camera.Begin += camera =>
        {
            if (camera.Node == eye)
                seen.Add((Time.Delta, body.Position, eye.Position, eye.Euler.Y));
        };

        fighter.Hands.Keys.Add(Key.W);
        Play(turn: 0);
        Assert.InRange(Unevenness(i => SimMath.Distance(seen[i].Body, seen[i - 1].Body)), 0, 0.03f);
        Assert.InRange(Unevenness(i => SimMath.Distance(seen[i].Eye, seen[i - 1].Eye)), 0, 0.03f);
        Play(turn: 20);
        Assert.InRange(Unevenness(i => SimMath.DeltaAngle(seen[i - 1].Yaw, seen[i].Yaw)), 0, 0.03f);

        void Play(float turn)
        {
            for (int i = 0; i < 8 * rate; i++)
            {
                double seconds = (1 + unsteady * (2 * random.NextDouble() - 1)) / rate;
                fighter.Hands.MouseMove = new V2(turn * (float)seconds, 0);
                fighter.Frame(seconds);
            }
            seen.RemoveRange(0, seen.Count - 2 * rate);
        }

        // The widest miss of the mean speed, as a share of it.
        float Unevenness(Func<int, float> way)
        {
            float[] speeds = [.. Enumerable.Range(1, seen.Count - 1).Select(i => way(i) / seen[i].Seconds)];
            return speeds.Max(s => MathF.Abs(s / speeds.Average() - 1));
        }
    }

    [Theory]
    [InlineData(-50)]
    [InlineData(0)]
    [InlineData(45)]
    public void A_raised_gun_points_at_the_aim_with_the_left_hand_on_it_and_the_elbow_below(float pitch)
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        Weapon_GunData gun = fighter.Player.weaponSystem.GetGunOnHand()!.gunD;
        fighter.Player.cameraCtrl.angleV = pitch;
        fighter.Hands.Keys.Add(Key.A);
        fighter.Hands.Buttons.Add(MouseButton.Left);
        fighter.Run(0.5f);
        fighter.Run(0.5f, () =>
        {
            Node barrel = gun.AimReference!;
            V3 At(HumanBone bone) => fighter.Animator.Bone(bone)!.Position;
            Assert.InRange(SimMath.Angle(barrel.Forward, fighter.Player.AnimatorIKPart!.AimPosition - barrel.Position), 0, 3);
            Assert.InRange(SimMath.Distance(At(HumanBone.LeftHand), gun.HandIKTarget!.Position), 0, 0.03f);
            Assert.True(SimMath.Dot(At(HumanBone.LeftLowerArm) - (At(HumanBone.LeftUpperArm) + At(HumanBone.LeftHand)) / 2, barrel.Up) < 0);
        });
    }

    [Fact]
    public void Feet_stay_where_they_stand_while_one_turns_starts_and_stops()
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        Node[] balls = [fighter.Animator.Bone(HumanBone.LeftToes)!, fighter.Animator.Bone(HumanBone.RightToes)!];
        V3[] last = [.. balls.Select(b => b.Position)];
        float standing = last[0].Y + 0.004f, slid = 0, stood = 0;
        fighter.Hands.MouseMove = new V2(0.5f, 0);
        fighter.Hands.Buttons.Add(MouseButton.Right);
        fighter.Run(2, Look);
        fighter.Hands.MouseMove = default;
        fighter.Hands.Buttons.Clear();
        foreach (Key key in (ReadOnlySpan<Key>)[Key.W, Key.D, Key.S])
        {
            fighter.Hands.Keys.Add(key);
            fighter.Run(0.7f, Look);
            fighter.Hands.Keys.Clear();
            fighter.Run(0.7f, Look);
        }
        Assert.InRange(stood, 4, 12);
        Assert.InRange(slid / stood, 0, 0.05f);

        void Look()
        {
            for (int i = 0; i < balls.Length; i++)
            {
                V3 now = balls[i].Position;
                if (now.Y < standing && last[i].Y < standing)
                    (slid, stood) = (slid + SimMath.Distance(now, last[i]), stood + Time.Delta);
                last[i] = now;
            }
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void On_a_slope_both_feet_stand_on_the_ground(bool crouches)
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        fighter.Floor.Position = fighter.Player.nodeTrans.Position - V3.UnitY;
        fighter.Floor.Euler = new V3(20, 0, 20);
        fighter.Run(1);
        if (crouches)
            fighter.Hands.Keys.Add(Key.LeftCtrl);
        fighter.Run(1);
        foreach (HumanBone foot in (ReadOnlySpan<HumanBone>)[HumanBone.LeftToes, HumanBone.RightToes])
        {
            Assert.True(Physics.Ray(fighter.Animator.Bone(foot)!.Position + V3.UnitY / 2, -V3.UnitY, out Hit ground, 1, 1 << fighter.Floor.Layer));
            Assert.InRange(ground.Distance - 0.5f, -0.02f, 0.05f);
        }
    }
}
