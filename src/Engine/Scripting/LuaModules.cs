namespace LastCamp.Engine;

/// <summary>The modules that scripts can require without a file.</summary>
static class LuaModules
{
    internal static LuaClass? Find(string name) => name switch
    {
        "cjson" => LuaJson.Module,
        "cjson.safe" => LuaJson.SafeModule,
        "pb" => LuaProto.Module,
        "socket.core" => LuaSocket.Module,
        _ => null,
    };
}
