using LastCamp.Game.Tests.Animation;

namespace LastCamp.Game.Tests.Combat;

/// <summary>Rules run 15 times a second; whoever plays must not feel it.</summary>
public class OwnShotTests
{
    [Fact]
    public void A_shot_is_felt_in_the_picture_of_the_press_and_once_only()
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        Gun gun = Raise(fighter);
        int rounds = gun.gunD.CurrentMagzine;
        WaitForLogicFrame(fighter);
        int flashes = Flashes();

        fighter.Hands.Buttons.Add(MouseButton.Left);
        fighter.Frame();
        Assert.Equal((rounds, flashes + 1), (gun.gunD.CurrentMagzine, Flashes()));
        fighter.Hands.Buttons.Remove(MouseButton.Left);
        WaitForLogicFrame(fighter);
        Assert.Equal((rounds - 1, flashes + 1), (gun.gunD.CurrentMagzine, Flashes()));

        static int Flashes() => ObjManager.Instance.EffectPool.getOnList().Count(e => e.poolname.Contains("Muzzle", StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void Who_is_frozen_behind_his_sight_sees_no_shots_and_fires_on_when_he_thaws()
    {
        const int Frost = 108106002;
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        Gun gun = Raise(fighter);
        fighter.Hands.Buttons.Add(MouseButton.Left);
        fighter.Run(0.3f);
        Buff frost = fighter.Player.GetBuffPart().addBuff(Frost, fighter.Player.charData.PvpId, 0)!;
        WaitForLogicFrame(fighter);
        int rounds = gun.gunD.CurrentMagzine;
        for (int i = 0; i < 30; i++)
        {
            fighter.Frame();
            Assert.False(gun.ShownAhead);
        }
        Assert.Equal(rounds, gun.gunD.CurrentMagzine);
        frost.Finish();
        fighter.Run(0.5f);
        Assert.True(gun.gunD.CurrentMagzine < rounds);
    }

    [Fact]
    public void The_view_turns_in_the_picture_of_the_mouse()
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        Node eye = CameraManager.Instance!.mainCameraTrans!;
        for (int i = 0; i < 8; i++)
        {
            float before = eye.Euler.Y;
            fighter.Hands.MouseMove = new V2(10, 0);
            fighter.Frame();
            Assert.Equal(fighter.Player.cameraCtrl.GetH(), SimMath.DeltaAngle(0, eye.Euler.Y), 0.01f);
            Assert.True(MathF.Abs(SimMath.DeltaAngle(before, eye.Euler.Y)) > 1);
        }
    }

    [Fact]
    public void Whoever_runs_is_hit_where_he_is_seen()
    {
        using var fighter = new ShownFighter();
        using Peer.Scope _ = fighter.Enter();
        Player enemy = ObjManager.Instance.CreatPlayerByCharId(101010000, null, GameEnum.CtrlType.NetCtrl, -1, true)!;
        enemy.charData.camp = fighter.Player.charData.camp + 1;
        enemy.nodeTrans!.Position = fighter.Player.nodeTrans!.Position + new V3(-12, 0, 15);
        enemy.initAvatarByCharId();
        fighter.RunUntil(() => enemy.avatar is { inited: true });
        Raise(fighter);
        enemy.GetCmdPart().On_Joy_Move(V3.UnitX, true, false, 360, false);
        Node chest = enemy.GetAniBasePart().GetAnimator()!.Bone(HumanBone.Chest)!;
        for (int shot = 0; shot < 5; shot++)
        {
            // Each press falls at another moment between two logic frames.
            for (int i = 0; i < 30 + shot; i++)
                Follow();
            int life = enemy.charData.HPCur;
            fighter.Hands.Buttons.Add(MouseButton.Left);
            Follow();
            fighter.Hands.Buttons.Remove(MouseButton.Left);
            for (int i = 0; i < 8; i++)
                Follow();
            Assert.True(enemy.charData.HPCur < life, $"Shot {shot} missed");
        }

        void Follow()
        {
            Node eye = CameraManager.Instance!.mainCameraTrans!;
            V3 way = chest.Position - eye.Position;
            V3 turn = SimMath.ReadEuler(SimMath.Look(way));
            fighter.Player.cameraCtrl.SetHV(turn.Y, SimMath.DeltaAngle(turn.X, 0));
            fighter.Frame();
        }
    }

    static Gun Raise(ShownFighter fighter)
    {
        fighter.Hands.Buttons.Add(MouseButton.Right);
        fighter.RunUntil(() => fighter.Player.charData.aimState == GameEnum.AimState.AimingFinish);
        fighter.Run(0.5f);
        return fighter.Player.weaponSystem.GetGunOnHand()!;
    }

    static void WaitForLogicFrame(ShownFighter fighter)
    {
        int last = ObjManager.CurrRenderFrameId;
        while (ObjManager.CurrRenderFrameId == last)
            fighter.Frame();
    }
}
