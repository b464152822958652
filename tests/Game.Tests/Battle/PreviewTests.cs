namespace LastCamp.Game.Tests.Battle;

public class PreviewTests
{
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void The_camera_shows_the_map_then_the_own_side_then_the_other_but_for_the_rules_nobody_moves(bool brokenOff, bool comesLate)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        GameSceneManager map = GameSceneManager.Instance!;
        map.SetPreviewCameraFreeAnimator(Flight(100));
        map.SetPreviewCameraRedAnimator(Flight(200));
        map.SetPreviewCameraBlueAnimator(Flight(300));
        map.PreviewBluePoints.Add(M4.Place(new V3(50, 0, 50), Q.Identity, V3.One));
        map.PreviewRedPoints.Add(M4.Place(new V3(60, 0, 60), Q.Identity, V3.One));
        Player own = Join(11, 20), enemy = Join(21, 30);
        CameraManager.Instance!.cam = new Node("Eye").Add<Camera>();
        var rules = new Rules();
        rules.Init();
        if (!comesLate)
            Create();
        GameLooper.AddLogicUpdate(_ => Assert.Equal((20, 30), (At(own), At(enemy))));

        rules.Begin();
        List<string> seen = [];
        for (int i = 0; i < 80; i++)
        {
            arena.Run();
            if (comesLate && i == 5)
                Create();
            string now = $"{MathF.Round(CameraManager.Instance.mainCameraTrans!.Position.Y / 100)} {At(own)} {At(enemy)}";
            if (rules.Runs && (seen.Count == 0 || seen[^1] != now))
                seen.Add(now);
            if (brokenOff && i == 20)
                rules.End();
        }
        Assert.Equal(brokenOff ? ["1 20 30", "3 50 30"] : ["1 20 30", "3 50 30", "2 20 60"], seen);
        Assert.Equal((20, 30, own), (At(own), At(enemy), CameraManager.Instance.target));
        Assert.Empty(arena.Problems);

        Player Join(int pvpId, int x)
        {
            BattleData.Instance.AddPlayer($"p{pvpId}", pvpId / 10, pvpId / 10, "", false, 101010000, 0, 0, 0, 0).PvpId = pvpId;
            return arena.Join(new V3(x, 0, x), pvpId / 10, id: pvpId);
        }

        void Create()
        {
            CameraManager.Instance!.FocusPlayer(own);
            EventCenter.sendForNative(SystemEvent.CHARACTER_ON_CREATE, own.charData.PvpId);
        }

        static int At(Player player) => (int)MathF.Round(player.nodeTrans.Position.X);
    }

    static PathMover Flight(int height)
    {
        PathMover mover = new Node("Flight").Add<PathMover>();
        mover.Points = [new Node("a") { Position = new V3(0, height, 0) }, new Node("b") { Position = new V3(9, height, 0) }];
        return mover;
    }

    sealed class Rules : BattleLogicBase
    {
        public bool Runs => CameraManager.Instance!.target is null;
        public void Begin() => StartPreview();
        public void End() => StopPreview();
    }
}
