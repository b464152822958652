namespace LastCamp.Engine;

/// <summary>The modules that scripts can require without a file.</summary>
static class LuaModules
{
    internal static LuaClass? Find(string name) => name switch
    {
        "cjson" => LuaJson.Module,
        "cjson.safe" => LuaJson.SafeModule,
        "pb" => LuaProto.Module,
        "pb.io" => LuaProto.Files,
        "socket.core" => LuaSocket.Module,
        _ => null,
    };

    /// <summary>The text of one that is written in the scripts' own language, or null.</summary>
    internal static byte[]? Text(string name)
    {
        using Stream? text = typeof(LuaModules).Assembly.GetManifestResourceStream($"modules/{name}.lua");
        if (text is null)
            return null;
        var bytes = new byte[text.Length];
        text.ReadExactly(bytes);
        return bytes;
    }
}
