namespace LastCamp.Engine;

/// <summary>What is packaged with the program and can be had at once.</summary>
public static class Resources
{
    /// <summary>Loads an asset by its path without extension, or gives null.</summary>
    public static T? Load<T>(string path) where T : Asset => (T?)Peer.Current.Get<AssetFinder>().LoadPackaged(path, typeof(T));

    /// <summary>Lets go of packaged assets that nobody holds any more.</summary>
    public static AsyncOp Sweep() => new SweepOp();

    sealed class SweepOp : AsyncOp
    {
        internal SweepOp() => FinishSoon();

        protected override void BeforeEnd() => Peer.Current.Get<AssetFinder>().Sweep();
    }
}
