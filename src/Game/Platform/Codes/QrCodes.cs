/*
 * Converts between texts and pixels by way of ZXing. Both directions turn the rows over, because
 * ZXing counts them from the top and the engine from the bottom: Draw does it while copying the
 * finished matrix, Read while gathering bytes for the reader. Neither keeps anything between
 * calls.
 */
using System.Runtime.InteropServices;
using ZXing;
using ZXing.Common;
using ZXing.QrCode;
using ZXing.QrCode.Internal;

namespace LastCamp.Game.Platform;

/// <summary>Turns texts into QR codes and back. Rows run from the bottom, as in all pictures of the engine.</summary>
static class QrCodes
{
    static readonly Rgba Dark = new(0, 0, 0, 255);

    internal static Rgba[] Draw(string text, int width, int height)
    {
        var options = new QrCodeEncodingOptions
        {
            ErrorCorrection = ErrorCorrectionLevel.Q,
            DisableECI = true,
            CharacterSet = "UTF-8",
            Margin = 1,
            PureBarcode = true,
        };
        // The writer throws on an empty text, so callers must check for one first.
        BitMatrix code = new QRCodeWriter().encode(text, BarcodeFormat.QR_CODE, width, height, options.Hints);
        var pixels = new Rgba[width * height];
        for (int y = 0; y < height; y++)
        {
            // Matrix row 0 goes to the last row of pixels: with a height of 256, y = 0 fills the
            // pixels from 255 * width on.
            for (int x = 0; x < width; x++)
                pixels[(height - 1 - y) * width + x] = code[x, y] ? Dark : Rgba.White;
        }
        return pixels;
    }

    /// <summary>The text of an upright code, or null where none is seen.</summary>
    internal static string? Read(Texture picture)
    {
        var bytes = new byte[picture.Width * picture.Height * 4];
        for (int y = 0; y < picture.Height; y++)
        {
            MemoryMarshal.AsBytes(picture.Pixels.AsSpan((picture.Height - 1 - y) * picture.Width, picture.Width))
                .CopyTo(bytes.AsSpan(y * picture.Width * 4));
        }
        var reader = new BarcodeReaderGeneric { AutoRotate = false };
        reader.Options.TryHarder = false;
        reader.Options.PossibleFormats = [BarcodeFormat.QR_CODE];
        return reader.Decode(new RGBLuminanceSource(bytes, picture.Width, picture.Height, RGBLuminanceSource.BitmapFormat.RGBA32))?.Text;
    }
}
