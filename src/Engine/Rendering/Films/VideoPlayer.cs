namespace LastCamp.Engine;

/// <summary>Plays a film into a picture. Another thread unpacks what comes next, so no frame of the game waits for it.</summary>
public sealed class VideoPlayer : Component
{
    IFilm? film;
    Task? unpacking;
    Rgba[] pixels = [];
    VideoClip? opened;
    int next;
    float due;

    public VideoClip? Clip;
    public bool Loop;

    /// <summary>What is seen now; it stays the same for the whole film.</summary>
    public Texture? Picture { get; private set; }

    public bool Playing { get; private set; }

    /// <summary>Goes on after a pause, or begins anew.</summary>
    public void Play()
    {
        if (opened != Clip || film is null)
            Open();
        Playing = film is not null;
    }

    public void Pause() => Playing = false;

    public void Stop()
    {
        Playing = false;
        Close();
    }

    protected internal override void Tick()
    {
        if (!Playing || film is null || (due -= Time.Delta) > 0 || unpacking is { IsCompleted: false })
            return;
        if (unpacking is { IsFaulted: true })
        {
            Log.Write(Level.Error, $"The film {opened} is damaged: {unpacking.Exception!.InnerException!.Message}");
            Stop();
            return;
        }
        Picture!.Write(0, 0, film.Width, film.Height, pixels);
        // A slow machine shows the film more slowly, rather than all that it missed at once.
        due = Math.Max(0, due) + film.SecondsOf(next);
        if (++next == film.Count)
        {
            next = 0;
            if (!Loop)
            {
                Stop();
                return;
            }
        }
        Unpack();
    }

    protected override void OnDispose()
    {
        Close();
        Picture?.Destroy();
    }

    void Open()
    {
        Close();
        opened = Clip;
        film = Clip is null ? null : Peer.Current.Get<Films>().Open?.Invoke(Clip.Bytes);
        if (film is null)
            return;
        if (Picture?.Width != film.Width || Picture.Height != film.Height)
        {
            Picture?.Destroy();
            Picture = Texture.Of(film.Width, film.Height);
            Picture.Sampling = Sampling.Clamped;
            pixels = new Rgba[film.Width * film.Height];
        }
        (next, due) = (0, 0);
        Unpack();
    }

    void Unpack()
    {
        (IFilm read, int picture, Rgba[] to) = (film!, next, pixels);
        unpacking = Task.Run(() => read.Read(picture, to));
    }

    void Close()
    {
        IFilm? ended = film;
        // It must not end while its next picture is being unpacked.
        (unpacking ?? Task.CompletedTask).ContinueWith(_ => ended?.Dispose(), TaskScheduler.Default);
        (film, unpacking) = (null, null);
    }
}
