-- What holds for the whole program.
local Global = {}

-- Before anything else of the scripts.
function Global.begin()
    LuaEventCenter.luaSendForNative(SystemEvent.LUA_INIT_COMPLETE)
    -- Keyboard and mouse belong to this device, not to whoever logs in.
    LocalCache.AddIgnoreHeadKey("setting_1307")
    LocalCache.SetInt("setting_1307", 0)
end

function Global.InitQuality() SettingService.restore() end

return Global
