namespace LastCamp.Game.Net;

/// <summary>Takes what an <see cref="HttpWebDownloader"/> receives.</summary>
public abstract class HttpDownloadHandler : IDisposable
{
    public virtual void ReceiveData(byte[] data, int length) { }
    public virtual void OnCompeleted() { }
    public virtual void Dispose() { }
}
