-- The scripts of a map that a developer opened directly: no menus, only what a battle needs.
local TestMain = {}

function TestMain.Start()
    LuaEventCenter.luaSendForNative(SystemEvent.LUA_INIT_COMPLETE)
    LocalCache.AddIgnoreHeadKey("setting_1307")
    LocalCache.SetInt("setting_1307", 0)
    require "battle/Flow"
    ViewHelper.start()
    EventManager.add(SystemEvent.OPEN_HUD_BATPANEL, TestMain, function() ViewHelper.showView("HUD", function() end) end)
end

function TestMain.Stop()
    ViewHelper.stop()
end

return TestMain
