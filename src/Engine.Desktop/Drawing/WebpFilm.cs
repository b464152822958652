/*
 * Decodes the pictures of an animation one by one into a canvas that is kept between calls, since
 * a picture may store only what differs from the one before. Read must therefore go through them
 * in order, starting at 0.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace LastCamp.Engine.Desktop;

/// <summary>Unpacks animated WebP files.</summary>
sealed class WebpFilm : IFilm
{
    /// <summary>No film is larger than the screens that it was made for.</summary>
    const int Largest = 4096;

    readonly SKCodec codec;
    readonly SKCodecFrameInfo[] pictures;
    readonly SKImageInfo form;
    readonly byte[] canvas;

    WebpFilm(SKCodec codec)
    {
        this.codec = codec;
        pictures = codec.FrameInfo;
        form = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        canvas = new byte[form.BytesSize];
    }

    public int Width => form.Width;
    public int Height => form.Height;
    public int Count => pictures.Length;

    internal static IFilm? Open(byte[] file)
    {
        SKCodec? codec = SKCodec.Create(new MemoryStream(file));
        // The limits also bound the canvas, to at most 4096 * 4096 * 4 bytes.
        if (codec is { FrameCount: > 0, Info: { Width: > 0 and <= Largest, Height: > 0 and <= Largest } })
            return new WebpFilm(codec);
        codec?.Dispose();
        Log.Write(Level.Error, "This is no film");
        return null;
    }

    /// <summary>
    /// The codec gives milliseconds: 40 becomes 0.04.
    /// </summary>
    public float SecondsOf(int picture) => pictures[picture].Duration / 1000f;

    public unsafe void Read(int picture, Rgba[] pixels)
    {
        SKCodecResult result;
        // The second number tells the codec which picture the canvas already holds. For picture 0
        // it is -1, meaning none, so a film can start over at any time.
        fixed (byte* to = canvas)
            result = codec.GetPixels(form, (nint)to, form.RowBytes, new SKCodecOptions(picture, picture - 1));
        if (result != SKCodecResult.Success)
            throw new InvalidDataException($"{result} in picture {picture}");
        ReadOnlySpan<Rgba> rows = MemoryMarshal.Cast<byte, Rgba>(canvas);
        // Rows are turned upside down, bottom row first: with a height of 3, row 0 goes to row 2.
        // The target needs room for Width * Height pixels.
        for (int y = 0; y < Height; y++)
            rows.Slice(y * Width, Width).CopyTo(pixels.AsSpan((Height - 1 - y) * Width));
    }

    public void Dispose() => codec.Dispose();
}
