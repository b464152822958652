-- The way into a battle and out of it again: Loading, HUD, Loading, then Settlement for a battle that was played to its end, else Lobby.
local Cursor = require "battle/Cursor"
local Match = require "battle/Match"
local Names = require "battle/Names"
local Result = require "battle/Result"
Flow = {}

local result, lingers

-- Drawn before the map loads, so that the loading screen can show them.
local function drawMates(profile, mode)
    local free, mates = CharacterService:all(), {}
    table.remove(free, Lists.indexOf(free, profile.character))
    for i = 1, math.min(#free, (MatchService.sides(mode))) do mates[i] = table.remove(free, Utils.GetRandom(0, #free) + 1) end
    return mates
end

local function load(playMode, mode, map, fighters, uids)
    Flow.running = true
    local settings, data, profile = GameSettings.Instance, BattleData.Instance, Backend.profile()
    settings.playMode = playMode
    settings.MyCharId = profile.character
    settings.WeaponMain01 = WeaponService:getUseWeaponId()
    data.ModeID, data.SceneID = mode, map
    settings.MapName = ExcelData.Map[map].Path
    Names.draw(playMode == GameEnum.PlayMode.SingleMode)
    ViewHelper.closeLayer("content")
    ViewHelper.closeLayer("dialog")
    -- The way back from the last battle may still end: it would take this one's picture away.
    Stage.callOff()
    ViewHelper.showView("Loading", fighters, function()
        Stage.hide()
        BattleManager.Instance:StartBattle(false, nil)
    end, uids)
end

-- Starts a mode, or what the profile says; false when it can't be played yet.
function Flow.start(wanted)
    local profile, settings = Backend.profile(), GameSettings.Instance
    local mode = wanted or profile.mode
    if not MatchService.canPlay(mode) or Flow.running then return false end
    if MatchService.lacksMap(mode) then
        -- Its card there fetches the map.
        ViewHelper.showView("Match")
        return false
    end
    settings.BotLevel, settings.BotMates = profile.bots, profile.mates
    local mates = drawMates(profile, mode)
    settings.BotCharacters, settings.MateCharacters = CharacterService:all(), mates
    load(GameEnum.PlayMode.SingleMode, mode, MatchService.map(mode), { profile.character, table.unpack(mates) })
    return true
end

-- Takes part in a battle among several people, on the server that the settings name.
function Flow.join(mode, map, fighters, uids)
    GameSettings.Instance.MyCamp = 0
    load(GameEnum.PlayMode.MultiplayerMode, mode, map, fighters or { Backend.profile().character }, uids)
end

-- Counts the battle at once: when it is left, who took part may be forgotten.
local function conclude()
    result = Result.gather(BattleManager.Instance.FightSeconds)
    Result.record(result.won)
end

-- Ends the battle for this player with the result that he has by now.
function Flow.settle()
    lingers = false
    if not result then
        -- Others still fight: the camp must know that this player can begin the next battle.
        if not Match.isDecided() then Entry.leave() end
        conclude()
    end
    BattleManager.Instance:StopBattle()
end

-- Whoever skips First Steps finds them again in the choice of matches.
function Flow.skipLesson() BattleManager.Instance:StopBattle() end

-- A decided battle counts as it was decided, also for whoever doesn't wait for the end of its celebration.
local function hasNothingToLose() return result or Match.isDecided() or HudValues.Read().Royale.CampOut end

function Flow.askToLeave()
    if hasNothingToLose() then return Flow.settle() end
    local loss = Match.isTraining() and tr "The targets will wait for you."
        or ViewHelper.isOpen("Lost") and tr "If the battle still goes on, it counts as lost."
        or tr "This battle counts as lost."
    ViewHelper.ask(tr "Leave the battle?", loss, tr "Leave", function()
        -- It may have ended while he thought about it.
        if hasNothingToLose() then return Flow.settle() end
        Result.record(false)
        Entry.leave()
        BattleManager.Instance:StopBattle()
    end, tr "Stay")
end

-- Whoever closes the window leaves his battle like anybody else.
function Flow.quit()
    if not ViewHelper.isOpen("HUD") or result then return end
    if hasNothingToLose() then conclude() else Result.record(false) end
end

-- The battle goes on without this player, who can come back as long as it lasts.
function Flow.cutOff(why)
    if not Flow.running then return end
    -- The server leaves first when a battle is over, and nobody returns to one that he has lost.
    if ViewHelper.isOpen("HUD") and hasNothingToLose() then return Flow.settle() end
    -- A camp that has been silent as long won't tell what became of it either.
    if why == Door.GIVEN_UP and Link.state == "lost" then Link.close "silent" end
    BattleManager.Instance:StopBattle()
    Flow.lost = why
end

-- The battle has its result, though the last shot may still be shown.
function Flow.isOver() return result ~= nil end

local function on(event, heard)
    EventManager.add(event, Flow, function(_, ...)
        if Flow.running then heard(...) end
    end)
end

-- The rules start once the HUD listens, so that it misses nothing.
on(SystemEvent.BATTLE_ON_LOADING_END, function()
    ViewHelper.showView("HUD", function()
        BattleManager.Instance:StartLogic()
        GameHelper.SendReady()
        local loading = require "view/Loading"
        if Match.isTraining() then loading:awaitClothes() else loading:awaitOthers() end
    end)
end)

on(SystemEvent.BATTLE_ON_OPEN_ROLE_SELECTION_VIEW, function() ViewHelper.showView("Fighters") end)
on(SystemEvent.BATTLE_ON_CLOSE_ROLE_SELECTION_VIEW, function() ViewHelper.closeView("Fighters") end)

-- Whoever was asked whether he wants to leave would read that a battle which he has won counts as lost.
local function takeQuestionBack() ViewHelper.closeView("Dialog") end

on(SystemEvent.BATTLE_ROUND_END, function(winner)
    if Match.isOver(HudValues.Read().Round.Number, winner) then takeQuestionBack() end
end)

-- The winners of a battle royale stay a while in the world that they have won. Elsewhere the deciding shot is shown first.
on(SystemEvent.BATTLELOGIC_ON_STOP, function()
    conclude()
    takeQuestionBack()
    lingers = Match.isRoyale() or SyncDeadReplay.instance.replayType == ReplayType.LastKillReplay
    if not lingers then Flow.settle() end
end)

local function leaveAtLast()
    if lingers then Flow.settle() end
end

on(SystemEvent.ON_DEAD_REPLAY_END, leaveAtLast)
on(SystemEvent.BATTLELOGIC_ON_END, leaveAtLast)

on(SystemEvent.BATTLE_ON_UNLOADING_START, function()
    Cursor.closeMenus()
    -- Before the HUD goes, which holds its picture.
    ViewHelper.showView("Loading")
    ViewHelper.closeLayer("panel")
    ViewHelper.closeLayer("content")
    ViewHelper.closeView("Lost")
    Cursor.hold(false)
end)

on(SystemEvent.BATTLE_ON_UNLOADING_END, function()
    local ended, told = result, Entry.results()
    Flow.running, result, lingers = false, nil, false
    if ended and told then Result.confirm(ended, told) end
    if ended then Result.log(ended) end
    Stage.whenReady(function()
        local isCamps = Entry.inCamp()
        if ended then ViewHelper.showView("Settlement", ended) else Entry.home() end
        require("view/Loading"):awaitClothes()
        -- Why the camp has gone stands on the title.
        if Flow.lost and (Link.state ~= "off" or not isCamps) and not Entry.offerAgain(Flow.lost) then
            if isCamps then ViewHelper.showFlowMsg(Door.reason(Flow.lost)) else Door.explain(Flow.lost) end
        end
        Flow.lost = nil
        if BattleManager.Instance.MapFailed then ViewHelper.showFlowMsg(tr "This map can't be loaded: its files are missing or damaged") end
    end)
end)
