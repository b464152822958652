namespace LastCamp.Game.Ui;

/// <summary>Fits loaded pictures into boxes.</summary>
public static class ImageHelper
{
    /// <summary>A wide picture takes the box's width, any other its height.</summary>
    public static void MakeImageLimitSize(AsyncImage? image, float width, float height)
    {
        if (!image)
            Log.Write(Level.Info, "MakeImageLimitSize  img is null");
        else if (image.Picture is not { Width: > 0, Height: > 0 } picture)
            Log.Write(Level.Info, "MakeImageLimitSize  img sprite is null");
        else
            image.Rect.Size = picture.Width > picture.Height
                ? new V2(width, width / picture.Width * picture.Height)
                : new V2(picture.Width * height / picture.Height, height);
    }
}
