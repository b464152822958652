local Base = require "view/Base"
local Match = require "battle/Match"
local Names = require "battle/Names"

-- What a player sees on the way into a battle, with the characters of his team, his own first, and without them on the way back.
local Loading = Base.new("Loading", "top")

local TIP_SECONDS = 6
-- What helps everywhere, and what only one map teaches.
local TIPS, QUARRYS, ISLANDS = { 12170, 12171, 12172, 12173, 12175 }, { 12174 }, { 12176, 12177, 12178, 12179 }
local GLANCE, ABSENT = 0.25, 0.35
local BRIEFLY = 0.02
-- On a busy machine whoever comes late would look at a place without himself.
local LONGEST_DRESSING, LONGEST_REST = 3, 10
-- The share that leaving a map has of the way back; the rest takes the camp.
local LEAVING = 0.2

-- On the way in it appears with its pictures. On the way back what lies behind is being taken apart: nothing of it may shine through.
function Loading:rise()
    self.group = Utils.AddMissingComponent(self.node, "CanvasGroup")
    self.group.Alpha = self.arguments[1] and 0 or 1
end

local function tipsFor(map)
    local own = not map and {} or Match.isRoyale() and ISLANDS or map.MapName == "Quarry" and QUARRYS or {}
    return table.move(TIPS, 1, #TIPS, #own + 1, { table.unpack(own) })
end

-- The picture comes first: once a map loads, it would have to wait its turn.
function Loading:shown(team, pictured, uids)
    -- Whoever has gone on to a battle at once doesn't wait for the end of the way back.
    if self.waiting then self.waiting:Kill(false) end
    self.waiting = nil
    self.uids, self.latest = uids or {}, nil
    local map = team and Match.map()
    self:write("map", map and tr(map.MapNameKey) or tr "The camp")
    self:write("mode", map and tr(Match.row().ModeNameKey) or "")
    self:write("state", map and tr "Loading the map" or tr "On the way back")
    self.cells = {}
    self:fill("players", team or {}, function(_, cell, character, place)
        self.cells[place] = cell
        cell:SetImagePath("face", Names.face(character))
        cell:GetComm("frame").Edge = place == 1 and Colour.Gold or Colour.Teal
    end)
    self:progress(0)
    self.tips = tipsFor(map)
    self:nextTip(Utils.GetRandom(0, #self.tips))
    self:part("picture"):SetImagePathLuaCallback("UI/Picture/" .. (map and map.MapName or "Lobby"), function()
        self.group.Alpha = 1
        if pictured then pictured() end
    end)
end

function Loading:_AddListener()
    self:on(SystemEvent.BATTLE_ON_LOADING, Loading.progress)
    self:on(SystemEvent.BATTLE_ON_UNLOADING, function(_, share) self:progress(share * LEAVING) end)
    self:on("CAMP_LOADING", function(_, share) self:progress(LEAVING + share * (1 - LEAVING)) end)
end

local function isThere(player) return player ~= nil and (player.IsAI or player.Status ~= PlayerBattleStatus.None) end

function Loading:lookAgain(seconds, look)
    self.waiting = ScriptTween.NoneTo(self.node, seconds):OnComplete(function()
        self.waiting = nil
        look(self)
    end)
end

-- Stays until the battle begins, and for who comes late until he has caught up with it; whoever is still on his way is dark.
function Loading:awaitOthers()
    local share = SyncClientGameFrame.CaughtUp
    self:progress(share)
    if share < 1 then
        self:write("state", tr "Catching up with the battle")
        self:lookAgain(BRIEFLY, Loading.awaitOthers)
        return
    end
    local phase = BattleManager.Instance.BattlePhase
    if phase > BattlePhase.Waiting then
        self.latest = self.latest or Time.RealSeconds + LONGEST_DRESSING
        local isReady = (phase ~= BattlePhase.Battle or SyncClientGameFrame.HasBody) and not ViewHelper.isAnyComing()
        if isReady or Time.RealSeconds > self.latest then return self:close() end
        self:lookAgain(BRIEFLY, Loading.awaitOthers)
        return
    end
    local battle, missing = BattleData.Instance, 0
    for _, uid in ipairs(Lists.of(battle.playerScoreOrders)) do
        if not isThere(battle:GetPlayer(uid)) then missing = missing + 1 end
    end
    for place, uid in ipairs(self.uids) do
        Utils.AddMissingComponent(self.cells[place].Node, "CanvasGroup").Alpha = isThere(battle:GetPlayer(uid)) and 1 or ABSENT
    end
    self:write("state", missing == 1 and tr "Waiting for 1 player" or missing > 1 and tr("Waiting for {0} players", missing) or tr "Everybody is here")
    self:lookAgain(GLANCE, Loading.awaitOthers)
end

-- Where no flight over the map comes first, one would see how the fighters dress.
function Loading:awaitClothes()
    self.latest = self.latest or Time.RealSeconds + LONGEST_REST
    local fighters = Lists.of(ObjManager.Instance:GetCharOnList())
    local dressed = Lists.map(fighters, function(fighter) return not fighter.avatar.IsDressing end)
    if #fighters > 0 and not Lists.indexOf(dressed, false) or Time.RealSeconds > self.latest then return self:close() end
    self:lookAgain(BRIEFLY, Loading.awaitClothes)
end

function Loading:progress(share)
    self:part("progress").Amount = share
    self:write("percent", tr("{0} %", math.floor(share * 100)))
end

function Loading:nextTip(number)
    self:write("tip", tr(self.tips[number + 1]))
    ScriptTween.NoneTo(self.node, TIP_SECONDS):OnComplete(function() self:nextTip((number + 1) % #self.tips) end)
end

return Loading
