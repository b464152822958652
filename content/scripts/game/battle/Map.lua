-- The small map with mates and rivals who were heard: by their shots, or by keen ears. Its key enlarges it and shows all of it; in a battle
-- royale it opens the screen of the island, and from the air the small map shows all at once.
local Chart = require "battle/Chart"
local Match = require "battle/Match"
local Part = require "battle/Part"
local Map = Part.new "map"

local FRAME, WIDE_MAP = 5, 500
local NEAR, WIDE, LARGE = { side = 280, metres = 56 }, { side = 280, metres = 150 }, { side = 700, named = true }
local ROYALE, FROM_AIR = { side = 320, metres = 240 }, { side = 520, named = true }
local EARSHOT = 120

function Map:start()
    self.hud.isMapLarge = false
    self.chart = Chart:make(self.hud, self.now)
    self.usual = Match.isRoyale() and ROYALE or self.chart.metres > WIDE_MAP and WIDE or NEAR
    self:on(SystemEvent.ON_OPEN_MINI_MAP, Map.open)
    self:on(SystemEvent.CHARACTER_GUN_FIRE, function(_, id, camp)
        if camp ~= self.now.OwnCamp and self:isNear(id) and HudValues.IsLoud(id) then self.chart:hear(id) end
    end)
    self:on(SystemEvent.ON_WOLF_SKILL_REACTION, function(_, id) self.chart:hear(id) end)
end

-- On an island only shots that one hears betray somebody, and none from the air.
function Map:isNear(id)
    if not Match.isRoyale() then return true end
    local rival = self.now:Fighter(id)
    return self.royale.Flight.OnGround and (rival.X - self.me.X) ^ 2 + (rival.Z - self.me.Z) ^ 2 < EARSHOT ^ 2
end

function Map:open()
    if Match.isRoyale() then ViewHelper.showView("Map") else self.hud.isMapLarge = not self.hud.isMapLarge end
end

function Map:speak() self.chart:translate() end

function Map:update()
    local look = self.hud.isMapLarge and LARGE or self.royale.Flight.OnGround and self.usual or FROM_AIR
    if self:changed("look", look) then
        LuaMiniMapHelper.SetSizeDelta(self.map.Rect, look.side, look.side)
        self.chart:fit(look.side - 2 * FRAME, look.metres or math.huge, look.named)
    end
    self.chart:centre(self.me.X, self.me.Z)
    self.chart:update()
end

return Map
