namespace LastCamp.Engine;

/// <summary>Draws a peer's cameras in the rendering phase. Without a graphics device it does nothing.</summary>
public sealed class Drawing
{
    /// <summary>Passes that every camera gets, in the order of this list.</summary>
    public List<Feature> Features { get; } = [];

    /// <summary>Draws over the finished picture, at window size: widgets and texts.</summary>
    public event Action<PassContext>? Overlay;

    internal Texture Copy(RenderTexture picture) => Texture.Of(picture.Width, picture.Height);

    internal void TellOverlay(PassContext x) => Overlay?.Invoke(x);
}
