-- The way to a battle server by its address, and what a player reads when it is barred.
Door = { OTHER_VERSION = 3, ELSEWHERE = 7, GIVEN_UP = 8 }

-- By the numbers that the link gives.
local CLOSED = 1
local REASONS = {
    [CLOSED] = function() return tr "The server has closed the battle." end,
    [2] = function() return tr "The battle is full." end,
    [Door.OTHER_VERSION] = function() return tr "The server plays another version of the game. Both need the same." end,
    [4] = function(address) return tr("No battle server answers at {0}.", address) end,
    [5] = function() return tr "The game and the server did not understand each other." end,
    [6] = function() return tr "The server does not let you in." end,
    [Door.ELSEWHERE] = function() return tr "You have logged in on another device." end,
    [Door.GIVEN_UP] = function() return tr "The battle has been silent for too long. If it has broken off, nobody has lost." end,
}

local function address()
    return GameSettings.Instance.serverAddress .. ":" .. GameSettings.Instance.serverPort
end

-- Asks which battle the server hosts, and goes there.
function Door.knock()
    local settings = GameSettings.Instance
    -- The device's id for this server has to stay.
    local id = settings.UID
    local name = settings.Nickname ~= "" and settings.Nickname or Backend.profile().name
    Backend.enter(name ~= "" and name or tr "Camper")
    settings.UID = id
    ViewHelper.showView("Lobby")
    ViewHelper.showFlowMsg(tr("Looking for {0}", address()))
    BattleDoor.Ask()
end

-- Why there is no way back into a battle of a camp.
function Door.reason(why) return (why == Door.OTHER_VERSION or why == Door.GIVEN_UP) and REASONS[why]() or tr "Your battle is over" end

-- Only one device can play. Whoever has gone on with another one may want to come back to this one.
local function offerBack()
    ViewHelper.ask(tr "You play elsewhere now", tr "You have gone on with this battle on another device. If you come back here, it has to leave.", tr "Go on here", function()
        if Link.host then ViewHelper.showView("Connect", Link.host .. ":" .. Link.port) else Door.knock() end
    end, tr "Stay out")
end

function Door.explain(why)
    if why == Door.ELSEWHERE then return offerBack() end
    ViewHelper.ask(tr "No way into the battle", REASONS[why](address()), tr "Try again", Door.knock, tr "Cancel")
end

EventManager.add(SystemEvent.BATTLE_ON_SERVER_ANSWER, Door, function(_, why, mode, map)
    if why == 0 then Flow.join(mode, map) else Door.explain(why) end
end)
EventManager.add(SystemEvent.BATTLE_ON_SERVER_DISCONNECT, Door, function(_, _, why) Flow.cutOff(why) end)
EventManager.add(SystemEvent.BATTLE_NET_DISCONNECTED, Door, function(_, why)
    ViewHelper.closeView("Lost")
    Flow.cutOff(why)
end)
EventManager.add(SystemEvent.BATTLE_NET_SILENT, Door, function(_, isSilent)
    if isSilent and not Flow.isOver() then ViewHelper.showView("Silent") else require("view/Silent"):finish() end
end)
EventManager.add(SystemEvent.BATTLE_NET_RECONNECTING, Door, function()
    ViewHelper.closeView("Silent")
    -- The server of a battle that is over leaves before the players.
    if Flow.isOver() then return end
    -- The camp has counted it meanwhile.
    if Link.state == "on" and not Entry.hasMatch() then return Flow.cutOff(CLOSED) end
    if not ViewHelper.isOpen("Lost") then ViewHelper.showView("Lost") end
end)
EventManager.add(SystemEvent.BATTLE_NET_CONNECTED, Door, function() ViewHelper.closeView("Lost") end)

return Door
