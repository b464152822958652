using LastCamp.Game.Render;

namespace LastCamp.Game.Tests.Render;

/// <summary>An arena with the shipped content and a main camera.</summary>
sealed class Viewer : IDisposable
{
    public Viewer(int pictures = 1)
    {
        Arena = new Arena(pictures: pictures, windowed: true);
        using Peer.Scope _ = Arena.Enter();
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        Arena.LoadData();
        Cameras.cam = new Node("eye").Add<Camera>();
    }

    public Arena Arena { get; }
    public Node Eye => Cameras.cam!.Node;
    public static CameraManager Cameras => CameraManager.Instance!;

    public static EffectBase Show(int id, GameEnum.EffectType type = GameEnum.EffectType.Effect) => ObjManager.Instance.CreatEffectById(id, null, type, true);

    /// <summary>Waits for all that was asked for, while the battle's time stands still.</summary>
    public static void FinishLoading() => Until(static () => !GameAssetManager.Instance!.IsLoading);

    public static void Until(Func<bool> reached) =>
        Assert.True(SpinWait.SpinUntil(() => { Peer.Current.RunFrame(0); return reached(); }, TimeSpan.FromSeconds(60)));

    public void Dispose() => Arena.Dispose();
}
