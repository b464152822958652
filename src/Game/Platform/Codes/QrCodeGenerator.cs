/*
 * Draws a text into a square texture and hands it to the node's RawImage. SetContent stores the
 * text and redraws at once; whoever writes the public field content directly must call
 * UpdateQrCode afterwards. The texture is made at the first successful draw, reused by later ones
 * and destroyed with the component.
 */
namespace LastCamp.Game.Platform;

/// <summary>Shows a text as a QR code in the picture of its own node.</summary>
[AutoRegistLua]
public sealed class QrCodeGenerator : UIComponent
{
    const int Size = 256;

    Texture? texture;

    public string content = "";
    public RawImage? img;

    public static Rgba[] Encode(string text, int width, int height) => QrCodes.Draw(text, width, height);

    public void SetContent(string text)
    {
        content = text;
        UpdateQrCode();
    }

    public void UpdateQrCode()
    {
        // An empty text ends here, so the code drawn before stays in view.
        if (content.Length == 0)
        {
            DebugLog.LogError("content is Empty");
            return;
        }
        img ??= Node.Get<RawImage>();
        if (!img)
        {
            DebugLog.LogError("img is Null !!");
            return;
        }
        if (texture is null)
        {
            texture = Texture.Of(Size, Size);
            texture.Sampling = Sampling.Pixels;
        }
        texture.Write(0, 0, Size, Size, Encode(content, Size, Size));
        img.Picture = texture;
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        texture?.Destroy();
    }
}
