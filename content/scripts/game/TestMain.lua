-- The scripts of a map that a developer opened directly: no menus, only what a battle needs.
local Global = require "Global"
local TestMain = {}

function TestMain.Start()
    Global.begin()
    require "battle/Flow"
    ViewHelper.start()
    EventManager.add(SystemEvent.OPEN_HUD_BATPANEL, TestMain, function() ViewHelper.showView("HUD", function() end) end)
end

function TestMain.Stop()
    ViewHelper.stop()
end

return TestMain
