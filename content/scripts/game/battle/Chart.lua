-- A map with all that lies on it: ring, next ring, the air ship's course, names, marks, crates, fighters. The small map makes one, and so do the
-- screens that show the whole island. North is up.
local Marks = require "battle/royale/Marks"
local Match = require "battle/Match"
local Names = require "battle/Names"
local Part = require "battle/Part"
local Places = require "battle/royale/Places"
local Chart = Part.new "chart_land chart_outside chart_wall chart_next chart_course chart_arrow"

local MATES, FOES, MARKS, HEARD = 4, 5, 9, 1.6
local BORDER = 12
local WIDE, SIDES, LINE = 4000, 120, 4
local DOT, DOT_SIDES, STEP = 3.4, 6, 17
local NAME_ABOVE, MATE_NAME_BELOW = 24, 26
local NAME_WIDE, NAME_HIGH = 110, 28
-- A chosen place has a mark that points down at it.
local CHOSEN_UP, CHOSEN_HIGH, BELOW_CHOSEN = 20, 44, 18
local show = Part.show

function Chart:start()
    local row = Match.map()
    local left, low, metres = table.unpack(row.MiniMapData)
    self.metres, self.middleX, self.middleZ = metres, left + metres / 2, low + metres / 2
    self.chart_land:SetImagePath(row.MiniMap)
    self.chart_outside:Add({ x = 0, y = 0 }, 0, 0, 0)
    self.chart_wall:Add({ x = 0, y = 0 }, 0, 0, 0)
    self.places, self.marks = self:cells("chart_places", #Places.all(), "word"), self:cells("chart_marks", MARKS, "rim sign")
    self.mates, self.foes = self:cells("chart_mates", MATES, "dot matename"), self:cells("chart_foes", FOES, "dot")
    for i, mate in ipairs(self.mates) do mate.fighter = self.now:Mate(i - 1) end
end

function Chart:speak()
    for i, cell in ipairs(self.places) do cell.word.Value = tr(Places.all()[i].name) end
end

-- Shows so many metres in a frame of this width. Names stand only where there is room.
function Chart:fit(side, metres, named)
    metres = math.min(metres, self.metres)
    local scale = side / metres
    self.most, self.room, self.named = side / 2 - BORDER, (self.metres - metres) / 2, named
    if not self:changed("scale", scale) then return end
    self.scale = scale
    self.seen.wall, self.seen.next, self.seen.course = nil, nil, nil
    LuaMiniMapHelper.SetSizeDelta(self.chart_land.Rect, self.metres * scale, self.metres * scale)
    -- At the end of the frame it would take back the places that all signs get now.
    Utils.RebuildLayout(self.chart_land.Rect)
end

local function within(value, most) return math.min(math.max(value, -most), most) end

-- Brings a place into the middle, as far as the land's edges allow.
function Chart:centre(x, z)
    self.x, self.z = self.middleX + within(x - self.middleX, self.room), self.middleZ + within(z - self.middleZ, self.room)
    LuaUtils.SetLocalPosition(self.chart_land, (self.middleX - self.x) * self.scale, (self.middleZ - self.z) * self.scale, 0)
end

-- Who or what is further away stays at the border.
function Chart:put(sign, x, z, above)
    LuaUtils.SetLocalPosition(sign, within((x - self.x) * self.scale, self.most), within((z - self.z) * self.scale, self.most) + (above or 0), 0)
end

-- The place in the world that a point of the frame shows.
function Chart:placeAt(right, up) return self.x + right / self.scale, self.z + up / self.scale end

-- A rival who has just made a noise.
function Chart:hear(id) Part.cellFor(self.foes, id).left = HEARD end

function Chart:update()
    local me, ring = self.me, self.now.Ring
    self:drawRing(ring)
    self:drawCourse(self.royale.Flight)
    for i, cell in ipairs(self.marks) do self:showMark(cell, Marks.list[i]) end
    for i, mate in ipairs(self.mates) do self:showMate(mate, i <= self.now.MateCount and mate.fighter.PvpId ~= me.PvpId) end
    for i, cell in ipairs(self.places) do self:showPlace(cell, Places.all()[i]) end
    for _, foe in ipairs(self.foes) do self:showFoe(foe, Part.lasts(foe) and self.now:Fighter(foe.id)) end
    local chosen = self.chosen
    if chosen then self:put(self.chart_arrow, chosen.x, chosen.z, CHOSEN_UP) else self:put(self.chart_arrow, me.X, me.Z) end
    LuaUtils.SetLocalEulerAngles(self.chart_arrow, 0, 0, chosen and 180 or -self.now.Heading)
end

function Chart:onLand(x, z) return (x - self.middleX) * self.scale, (z - self.middleZ) * self.scale end

-- Drawn anew only when the wall has moved by a pixel.
function Chart:drawRing(ring)
    local radius = ring.Known and ring.WallRadius * self.scale or 0
    if self:changed("wall", radius > 0 and math.floor(radius + ring.WallX * self.scale)) then
        local x, y = self:onLand(ring.WallX, ring.WallZ)
        local at, sides = { x = x, y = y }, radius > 0 and SIDES or 0
        self.chart_outside:Set(0, at, radius, WIDE, sides)
        self.chart_wall:Set(0, at, radius - LINE / 2, LINE, sides)
    end
    local next = ring.Known and ring.SafeRadius < ring.WallRadius - 1 and ring.SafeRadius
    if not self:changed("next", next) then return end
    self.chart_next:Clear()
    if not next then return end
    local x, y = self:onLand(ring.SafeX, ring.SafeZ)
    local dots = math.floor(2 * math.pi * next * self.scale / STEP)
    for i = 1, dots do
        local turn = 2 * math.pi * i / dots
        self.chart_next:Add({ x = x + next * self.scale * math.sin(turn), y = y + next * self.scale * math.cos(turn) }, DOT, DOT_SIDES)
    end
end

-- Whoever has landed needs it no more.
function Chart:drawCourse(flight)
    local shown = flight.HasShip and not flight.OnGround
    if not self:changed("course", shown and flight.FromX) then return end
    self.chart_course:Clear()
    if not shown then return end
    local x1, y1 = self:onLand(flight.FromX, flight.FromZ)
    local x2, y2 = self:onLand(flight.ToX, flight.ToZ)
    local dots = math.floor(math.sqrt((x2 - x1) ^ 2 + (y2 - y1) ^ 2) / STEP)
    for i = 0, dots do
        self.chart_course:Add({ x = x1 + (x2 - x1) * i / dots, y = y1 + (y2 - y1) * i / dots }, DOT, DOT_SIDES)
    end
end

-- Names stand a little above the middle of their place, and none at the border. They make room for the mark of a chosen place, and for mates' names.
function Chart:showPlace(cell, place)
    local x, y = (place.x - self.x) * self.scale, (place.z - self.z) * self.scale + NAME_ABOVE
    local chosen = self.chosen
    if chosen and math.abs(chosen.x - place.x) * self.scale < NAME_WIDE / 2 then
        local tip = (chosen.z - self.z) * self.scale
        if y > tip - NAME_HIGH / 2 and y < tip + CHOSEN_HIGH + NAME_HIGH / 2 then y = tip - BELOW_CHOSEN end
    end
    local seen = self.named == true and math.abs(x) < self.most and math.abs(y) < self.most and self:isClearOfMates(x, y)
    show(cell.node, seen)
    if seen then LuaUtils.SetLocalPosition(cell.word, x, y, 0) end
end

function Chart:isClearOfMates(x, y)
    for _, mate in ipairs(self.mates) do
        if mate.named and math.abs(mate.right - x) < NAME_WIDE and math.abs(mate.up - y) < NAME_HIGH then return false end
    end
    return true
end

function Chart:showMark(cell, mark)
    show(cell.node, mark ~= nil)
    if not mark then return end
    if self:changed(cell, mark) then
        cell.rim:SetImagePath(mark.sign)
        cell.sign:SetImagePath(mark.sign)
        cell.sign.Color = mark.colour
    end
    self:put(cell.rim, mark.x, mark.z)
end

-- Of mates side by side only the first is named.
function Chart:standsAlone(mate)
    for i = 0, self.now.MateCount - 1 do
        local other = self.now:Mate(i)
        if other.PvpId == mate.PvpId then return true end
        if not other.Out and math.abs(other.X - mate.X) * self.scale < NAME_WIDE and math.abs(other.Z - mate.Z) * self.scale < NAME_HIGH then return false end
    end
    return true
end

function Chart:showMate(cell, taken)
    local mate = cell.fighter
    cell.named = taken and not mate.Out and self.namesMates == true and self:standsAlone(mate)
    show(cell.node, taken and not mate.Out)
    if not taken or mate.Out then return end
    self:put(cell.dot, mate.X, mate.Z)
    show(cell.matename, cell.named)
    if not cell.named then return end
    cell.right, cell.up = (mate.X - self.x) * self.scale, (mate.Z - self.z) * self.scale - MATE_NAME_BELOW
    self:put(cell.matename, mate.X, mate.Z, -MATE_NAME_BELOW)
    if self:tells(cell, mate.PvpId) then cell.matename.Value = Names.fighter(mate.PvpId) end
end

function Chart:showFoe(cell, foe)
    show(cell.node, foe and not foe.Out)
    if foe then self:put(cell.dot, foe.X, foe.Z) end
end

return Chart
