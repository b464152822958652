namespace LastCamp.Game.Platform;

/// <summary>Messages in this program's memory. Whoever is logged in hears what is sent to him, and only while he is.</summary>
sealed class SpokenMessages(IMSDKManager listener)
{
    readonly Dictionary<ulong, ChatMessage> sent = [];
    string? user;
    ChatMessage? recording;
    ulong last;

    internal void Login(string userId)
    {
        user = userId;
        listener.OnLogin(0, userId);
    }

    internal void Logout()
    {
        (user, recording) = (null, null);
        listener.OnLogout();
    }

    /// <summary>Begins a spoken message, and gives its number.</summary>
    internal ulong Record(string receiver)
    {
        if (user is null)
            return 0;
        recording = new ChatMessage(ChatMessage.Voice, ++last, user, receiver, "", Seconds: 0);
        return last;
    }

    internal void Cancel() => recording = null;

    internal void Send()
    {
        if (recording is not { } message)
            return;
        recording = null;
        sent[message.RequestId] = message;
        if (message.Receiver == user)
            listener.OnRecvMessage(message);
    }

    internal void Download(ulong requestId, string path)
    {
        if (sent.TryGetValue(requestId, out ChatMessage message))
            listener.OnDownload(0, message, path);
    }
}
