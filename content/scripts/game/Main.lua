-- The first and the last of the scripts.
local Global = require "Global"
local Main = {}

local function showFirst()
    local settings = GameSettings.Instance
    local camp = settings.campAtStart
    settings.campAtStart = ""
    if settings.joinsAtStart then
        Door.knock()
    elseif camp ~= "" then
        Backend.enter(Backend.profile().name)
        ViewHelper.showView("Connect", camp)
    else
        ViewHelper.showView("Login")
    end
end

function Main.Start()
    Global.begin()
    require "battle/Flow"
    require "battle/Entry"
    require "battle/Door"
    Link.start()
    TeamService.start()
    PeopleService.start()
    VoiceService.start()
    Sound.start()
    ViewHelper.start()
    showFirst()
end

function Main.Stop()
    ViewHelper.stop()
    TeamService.sayGoodbye()
    Link.close()
end

function Main.OnApplicationFocus(focused)
    if Flow then Flow.isLeft = not focused end
end

function Main.OnApplicationQuit()
    if Flow then Flow.quit() end
end

return Main
