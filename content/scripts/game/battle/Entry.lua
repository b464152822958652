-- The way into a battle that the camp has found, and back into one that goes on without the player.
Entry = {}

-- The battle that the player belongs to, and how to get there.
local match, address, key
local settlement

-- Why the camp has gone, while a battle or its result still keeps the player.
local farewell

local function belongTo(battle)
    match = battle
    EventManager.dispatchEvent("MATCH_CHANGED")
end

function Entry.hasMatch() return match ~= nil end

-- Also when the camp has gone meanwhile: that must stand beside the result.
function Entry.inCamp() return Link.state ~= "off" or farewell ~= nil end

-- What the golden button does: begin alone, look for a battle as the leader of a team, or be ready for it.
function Entry.play()
    -- Whoever looks already wants something else by now. The camp refuses when it has just found a battle.
    if TeamService.lookingSince and TeamService.leads() then return TeamService.stopLooking(Entry.play) end
    if not MatchService.hasBots(TeamService.mode()) then
        Flow.start()
    elseif farewell then
        -- With the same people as before, not alone.
        farewell = nil
        ViewHelper.showView("Connect", Link.host .. ":" .. Link.port)
    elseif Link.state == "off" then
        Flow.start()
    elseif Link.state ~= "on" then
        -- Nobody wants to find himself alone in a battle that he meant for his team.
        ViewHelper.showFlowMsg(tr "Looking for the camp again")
    elseif MatchService.lacksMap(TeamService.mode()) then
        ViewHelper.showView("Match")
    elseif TeamService.leads() then
        TeamService.look()
    else
        TeamService.ready(true)
    end
end

-- What it says, when "play" is the word for whoever leads.
function Entry.word(play) return TeamService.leads() and play or tr "Ready" end

-- Takes that back.
function Entry.stop()
    if TeamService.lookingSince then TeamService.stopLooking() else TeamService.ready(false) end
end

-- The word for that; nil while there is nothing to take back.
function Entry.stopWord() return TeamService.lookingSince and tr "Cancel" or TeamService.waits() and tr "Not ready" or nil end

function Entry.found(push)
    settlement = nil
    belongTo(push)
    ViewHelper.closeLayer("dialog")
    ViewHelper.closeView("Settings")
    ViewHelper.closeView("Invitation")
    ViewHelper.showView("Found", push)
end

-- The player first, then his mates.
local function team()
    local own, others = match.UserInfoMap[Link.uid], {}
    for _, user in pairs(match.UserInfoMap) do
        if user.CampId == own.CampId and user ~= own then others[#others + 1] = user end
    end
    table.sort(others, function(a, b) return (a.Index or 0) < (b.Index or 0) end)
    return { own, table.unpack(others) }
end

-- Whoever has changed his fighter meanwhile.
function Entry.chosen(uid, character)
    if match then match.UserInfoMap[uid].CharacterId = character end
    EventManager.dispatchEvent("FIGHTER_CHOSEN", uid, character)
end

local function go()
    -- A battle beside the camp has only a port: its host is the one that the player knows.
    local host, port = address:match("^(.*):(%d+)$")
    BattleDoor.Aim(host ~= "" and host or Link.host, math.tointeger(tonumber(port)), Link.uid, key)
    local all = team()
    Flow.join(match.ModeId, match.SceneId, Lists.map(all, function(user) return user.CharacterId end), Lists.map(all, function(user) return user.UID end))
end

function Entry.go(to, with)
    address, key = to, with
    go()
end

function Entry.leave()
    if match then Link.ask("QuitBattle", nil, TeamService.gather) end
    belongTo(nil)
end

-- The way back for whoever was cut off; false when there is none. A server of another version would refuse him each time, and nobody plays twice.
function Entry.offerAgain(why)
    if why == Door.OTHER_VERSION then Entry.leave() end
    if not match or not address or why == Door.ELSEWHERE or why == Door.GIVEN_UP then return false end
    ViewHelper.showView("Return", match.ModeId, match.SceneId, go, Entry.leave)
    return true
end

-- The camp tells everybody who logs in of his battle; whoever is in it doesn't need to hear that.
function Entry.offerReturn(push)
    address, key = push.BattleAddr, push.BattleKey
    belongTo(push)
    if not Flow.running then Entry.offerAgain() end
end

-- What everybody has done, by the count of the battle server; only once.
function Entry.results()
    local told = settlement
    settlement = nil
    return told
end

-- Where a battle leads in the end. Without a camp only the title is left.
function Entry.home()
    local why = farewell
    farewell = nil
    if why then ViewHelper.showView("Login", Link.reason(why)) else ViewHelper.showView("Lobby") end
end

-- After each login the camp tells of the battle that goes on, if there is one.
local function forget()
    address = nil
    belongTo(nil)
    ViewHelper.closeView("Return")
end

-- When the camp goes, a battle is played to its end first, the way back gone, and its result read.
EventManager.add("LINK_CHANGED", Entry, function(_, state, why)
    if state == "on" then
        farewell = nil
        return forget()
    end
    if state ~= "off" or not why or ViewHelper.isOpen("Connect") then return end
    if why == Link.DISMISSED then
        forget()
        if Flow.running and not GameSettings.IsSingleMode then BattleManager.Instance:StopBattle() end
    end
    if Flow.running or ViewHelper.isOpen "Loading" or ViewHelper.isOpen "Settlement" then
        farewell = why
        ViewHelper.showFlowMsg(Link.reason(why))
    else
        ViewHelper.showView("Login", Link.reason(why))
    end
end)

-- A battle tells its result itself. One that breaks off has none.
function Entry.settled(push)
    -- Whoever has left it, and maybe plays alone by now, must not find it in his next result.
    local told, isHere = push.SettlementMap, Flow.running and not GameSettings.IsSingleMode
    settlement = isHere and told or nil
    -- Whoever still loads the map would find the door closed. Whoever has seen the end leaves by himself.
    local link = SyncClientGameFrame.Instance
    local tooLate = isHere and not Flow.isOver() and not (link and link.isReady)
    if tooLate or ViewHelper.isOpen "Return" then ViewHelper.showFlowMsg(tr "Your battle is over") end
    forget()
    if next(told or {}) then
        if tooLate then BattleManager.Instance:StopBattle() end
        return
    end
    ViewHelper.showFlowMsg(tr "The battle has broken off. Nobody has won or lost.")
    if isHere then
        BattleManager.Instance:StopBattle()
    elseif ViewHelper.isOpen("Found") then
        ViewHelper.showView("Lobby")
    end
end
