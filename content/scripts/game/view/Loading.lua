local Base = require "view/Base"
local Match = require "battle/Match"
local Names = require "battle/Names"

-- What a player sees on the way into a battle, with the characters of his team, his own first, and without them on the way back.
local Loading = Base.new("Loading", "top")

local FIRST_TIP, TIPS, TIP_SECONDS = 12170, 6, 6

-- What lies behind is being taken apart: nothing of it may shine through.
function Loading:rise() end

-- The picture comes first: once a map loads, it would have to wait its turn.
function Loading:shown(team, pictured)
    local map = team and Match.map()
    self:write("map", map and tr(map.MapNameKey) or tr "The camp")
    self:write("mode", map and tr(Match.row().ModeNameKey) or "")
    self:write("state", map and tr "Loading the map" or tr "On the way back")
    self:fill("players", team or {}, function(_, cell, character, place)
        cell:SetImagePath("face", Names.face(character))
        cell:GetComm("frame").Edge = place == 1 and Colour.Gold or Colour.Teal
    end)
    self:progress(0)
    self:nextTip(Utils.GetRandom(0, TIPS))
    self:part("picture"):SetImagePathLuaCallback("UI/Picture/" .. (map and map.MapName or "Lobby"), pictured)
end

function Loading:_AddListener()
    self:on(SystemEvent.BATTLE_ON_LOADING, Loading.progress)
    self:on(SystemEvent.BATTLE_ON_UNLOADING, Loading.progress)
end

function Loading:progress(share)
    self:part("progress").Amount = share
    self:write("percent", tr("{0} %", math.floor(share * 100)))
end

function Loading:nextTip(number)
    self:write("tip", tr(FIRST_TIP + number))
    ScriptTween.NoneTo(self.node, TIP_SECONDS):OnComplete(function() self:nextTip((number + 1) % TIPS) end)
end

return Loading
