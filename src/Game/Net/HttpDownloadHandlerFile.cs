namespace LastCamp.Game.Net;

/// <summary>Writes what is received into a file: a new one, or behind what is there.</summary>
public sealed class HttpDownloadHandlerFile(string filepath, bool append = false) : HttpDownloadHandler
{
    readonly FileStream file = new(filepath, append ? FileMode.Append : FileMode.Create, FileAccess.Write, FileShare.Read);

    public override void ReceiveData(byte[] data, int length) => file.Write(data, 0, length);
    public override void OnCompeleted() => file.Dispose();
    public override void Dispose() => file.Dispose();
}
