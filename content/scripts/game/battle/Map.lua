-- The small map, north up: the own place, mates, and rivals who have just fired. Its key enlarges it and shows all of it.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Map = Part.new "map chart arrow"

local SMALL, LARGE, NEAR_METRES, WIDE_NEAR_METRES, WIDE = 280, 760, 56, 150, 500
local FRAME, BORDER = 5, 12
local MATES, FOES, HEARD = 4, 5, 1.6
local show = Part.show

function Map:start()
    local row = Match.map()
    local left, low, metres = table.unpack(row.MiniMapData)
    self.metres, self.middleX, self.middleZ = metres, left + metres / 2, low + metres / 2
    self.chart:SetImagePath(row.MiniMap)
    self:namePlaces()
    self.mates, self.foes = self:cells("matedots", MATES, "dot"), self:cells("foedots", FOES, "dot")
    for i, mate in ipairs(self.mates) do mate.fighter = self.now:Mate(i - 1) end
    self:resize(SMALL)
    self:on(SystemEvent.ON_OPEN_MINI_MAP, function() self:resize(self.size == SMALL and LARGE or SMALL) end)
    self:on(SystemEvent.CHARACTER_GUN_FIRE, function(_, id, camp)
        if camp ~= self.now.OwnCamp then Part.cellFor(self.foes, id).left = HEARD end
    end)
end

-- Only the whole map has room for names.
function Map:namePlaces()
    local places = {}
    for _, row in pairs(ExcelData.AIJumpZone) do
        if row.SceneID == BattleData.Instance.SceneID then places[#places + 1] = row end
    end
    self.names = self:cells("placenames", #places, "word")
    for i, row in ipairs(places) do
        self.names[i].X, self.names[i].Z = row.SignId[1], row.SignId[3]
        self.names[i].word.Value = tr(row.Name)
    end
end

function Map:resize(size)
    local near = self.metres > WIDE and WIDE_NEAR_METRES or math.min(NEAR_METRES, self.metres)
    local shown = size == SMALL and near or self.metres
    self.size, self.scale, self.room = size, (size - 2 * FRAME) / shown, (self.metres - shown) / 2
    LuaMiniMapHelper.SetSizeDelta(self.map.Rect, size, size)
    LuaMiniMapHelper.SetSizeDelta(self.chart.Rect, self.metres * self.scale, self.metres * self.scale)
    for _, name in ipairs(self.names) do
        show(name.node, size == LARGE)
        name.word.Rect.Offset = { x = (name.X - self.middleX) * self.scale, y = (name.Z - self.middleZ) * self.scale }
    end
end

local function within(value, most) return math.min(math.max(value, -most), most) end

function Map:update()
    local now, me = self.now, self.me
    -- The window stops at the picture's edge.
    self.x, self.z = self.middleX + within(me.X - self.middleX, self.room), self.middleZ + within(me.Z - self.middleZ, self.room)
    LuaUtils.SetLocalPosition(self.chart, (self.middleX - self.x) * self.scale, (self.middleZ - self.z) * self.scale, 0)
    self:put(self.arrow, me)
    LuaUtils.SetLocalEulerAngles(self.arrow, 0, 0, -now.Heading)
    for i, mate in ipairs(self.mates) do
        self:showDot(mate, i <= now.MateCount and mate.fighter.PvpId ~= me.PvpId and mate.fighter)
    end
    for _, foe in ipairs(self.foes) do self:showDot(foe, Part.lasts(foe) and now:Fighter(foe.id)) end
end

function Map:showDot(cell, fighter)
    show(cell.node, fighter and not fighter.Out)
    if fighter then self:put(cell.dot, fighter) end
end

-- Who is further away stays at the border.
function Map:put(sign, fighter)
    local most = self.size / 2 - FRAME - BORDER
    LuaUtils.SetLocalPosition(sign, within((fighter.X - self.x) * self.scale, most), within((fighter.Z - self.z) * self.scale, most), 0)
end

return Map
