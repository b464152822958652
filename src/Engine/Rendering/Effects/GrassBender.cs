namespace LastCamp.Engine;

/// <summary>Pushes grass aside round its node. The two newest ones that are on are drawn.</summary>
public sealed class GrassBender : Component
{
    public float Radius = 0.5f;

    /// <summary>It follows its node so many seconds late, and grass rises slowly behind a runner.</summary>
    public float Lag;

    V3 place;

    internal static void Describe(ref FrameBlock frame)
    {
        List<GrassBender> all = Peer.Current.Get<Benders>().All;
        for (int i = 0; i < FrameBlock.MostBenders; i++)
            frame.Benders[i] = i < all.Count && Quality.GrassBends ? new V4(all[^(i + 1)].place, all[^(i + 1)].Radius) : default;
    }

    protected override void OnActivate()
    {
        place = Node.Position;
        Peer.Current.Get<Benders>().All.Add(this);
    }

    protected override void OnDeactivate() => Peer.Current.Get<Benders>().All.Remove(this);

    protected internal override void LateTick() => place = Lag > 0 ? V3.Lerp(Node.Position, place, MathF.Exp(-Time.Delta / Lag)) : Node.Position;

    sealed class Benders
    {
        internal List<GrassBender> All { get; } = [];
    }
}
