using LastCamp.Game.Tests.Battle;
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Animation;

/// <summary>The own player with its real body and a rifle, on an empty floor high above the training ground.</summary>
sealed class ShownFighter : IDisposable
{
    const int Training = 20001, TrainingGround = 9, Rifle = 201101000, Rate = 60;

    readonly BattleProgram program = new(Tables.Packaged, Rate / 15, windowed: true);

    public ShownFighter()
    {
        using Peer.Scope _ = Enter();
        DebugLog.setLogSwitcher(false, true, true);
        new BotBattle { ModeId = Training, SceneId = TrainingGround, Seed = 1 }.Start();
        RunUntil(() => CameraManager.Instance!.target is { avatar.inited: true });
        Player = CameraManager.Instance!.target!;
        Player.charData.Is_AI = false;
        Player.ctrlType = GameEnum.CtrlType.keyBordCtrl;
        Floor = new Node("Floor") { Layer = (int)ELayer.Terrain, Position = new V3(0, 149.5f, 0) };
        Floor.Add<BoxCollider>().Size = new V3(400, 1, 400);
        Player.nodeTrans!.Position = Floor.Position + V3.UnitY;
        Player.EquipGunWeapon(Rifle, GameSceneManager.Instance!.getItemPvpId(), 1);
        RunUntil(() => Player.weaponSystem.GetGunOnHand()?.gunD.AimReference is not null);
        // The first step takes the mouse.
        Hands.Keys.Add(Key.W);
        Run(0.2f);
        Hands.Keys.Clear();
        Run(1.5f);
    }

    public Player Player { get; }
    public Node Floor { get; }
    public InputFrame Hands { get; } = new();
    public Animator Animator => Player.GetAniBasePart().GetAnimator()!;

    public Peer.Scope Enter() => program.Enter();

    public void Frame(double seconds = 1.0 / Rate)
    {
        Input.Feed(Hands);
        program.RunFor(seconds);
    }

    public void Run(float seconds, Action? afterFrame = null)
    {
        for (int i = 0; i < seconds * Rate; i++)
        {
            Frame();
            afterFrame?.Invoke();
        }
    }

    /// <summary>For what waits on files.</summary>
    public void RunUntil(Func<bool> happened) =>
        Assert.True(SpinWait.SpinUntil(() => { Frame(); return happened(); }, TimeSpan.FromMinutes(2)));

    public void Dispose() => program.Dispose();
}
