namespace LastCamp.Game.Platform;

/// <summary>Stands in for a camera: it sees the newest picture that the player has put into the folder "Camera".</summary>
sealed class PictureCamera(int width, int height)
{
    static readonly Rgba Dark = new(0, 0, 0, 255);

    DateTime seen;

    internal Texture Picture { get; } = Texture.Of(width, height);
    internal bool IsPlaying { get; private set; }

    /// <summary>How many cameras there are.</summary>
    internal static int Count => Newest() is null ? 0 : 1;

    static string Folder => Path.Combine(Paths.Writable, "Camera");

    internal void Play()
    {
        IsPlaying = true;
        Look();
    }

    internal void Stop() => IsPlaying = false;

    /// <summary>Takes over a picture that has changed, in the size of the camera's own.</summary>
    internal void Look()
    {
        if (Newest() is not { } file || file.LastWriteTimeUtc == seen)
            return;
        seen = file.LastWriteTimeUtc;
        Texture found = Texture.Decode(File.ReadAllBytes(file.FullName));
        float scale = Math.Max((float)found.Width / width, (float)found.Height / height);
        var pixels = new Rgba[width * height];
        for (int y = 0; y < height; y++)
        {
            int row = (int)((y + 0.5f - height / 2f) * scale + found.Height / 2f);
            for (int x = 0; x < width; x++)
            {
                int column = (int)((x + 0.5f - width / 2f) * scale + found.Width / 2f);
                bool inside = (uint)row < found.Height && (uint)column < found.Width;
                pixels[y * width + x] = inside ? found.Pixels[row * found.Width + column] : Dark;
            }
        }
        Picture.Write(0, 0, width, height, pixels);
        found.Destroy();
    }

    static FileInfo? Newest()
    {
        var folder = new DirectoryInfo(Folder);
        return folder.Exists ? folder.EnumerateFiles().Where(static f => f.Extension.ToLowerInvariant() is ".png" or ".jpg" or ".jpeg").MaxBy(static f => f.LastWriteTimeUtc) : null;
    }
}
