-- Where north is, and in which direction mates, marks, crates and the first gun lie: a strip above the middle.
local Items = require "battle/royale/Items"
local Marks = require "battle/royale/Marks"
local Part = require "battle/Part"
local Compass = Part.new "compass"

local DEGREE, STEP, SIGNS = 5.6, 15, 9
-- Seen so far to both sides; from PALE on things fade.
local EDGE, PALE, RIM = 60, 36, 56
-- Of signs that stand closer together than this only the first tells how far it is.
local APART = 14
local WORDS_UP, SIGNS_DOWN, ROUND_TO = 14, -24, 5
-- Metres. A mate so near, but so much higher or lower, is on another floor.
local SAME_HOUSE, STOREY = 20, 2
local show, fade = Part.show, LuaMiniMapHelper.SetImageAlpha

function Compass:start()
    self.ticks = self:cells("ticks", 360 // STEP, "word")
    self.signs = self:cells("compasssigns", SIGNS, "sign away")
    self:on(SystemEvent.NEAR_ITEM_RECOMMEND, Compass.advise)
end

-- The rules tell every few seconds what is worth the way. Whoever has no gun needs one before all else.
function Compass:advise(item)
    local isGun = item and not Items.gun(1) and not Items.gun(2) and Items.isGun(item:getItemId())
    self.gun = isGun and item.trans.Position or nil
end

function Compass:speak()
    self.above, self.below = tr "Above", tr "Below"
    local words = { [0] = tr "N", [45] = tr "NE", [90] = tr "E", [135] = tr "SE", [180] = tr "S", [225] = tr "SW", [270] = tr "W", [315] = tr "NW" }
    for i, tick in ipairs(self.ticks) do
        tick.angle = (i - 1) * STEP
        tick.word.Value, tick.word.Size = words[tick.angle] or tostring(tick.angle), words[tick.angle] and 34 or 26
        if tick.angle == 0 then tick.word.Color = Colour.Gold end
    end
end

-- Degrees to the right of where one looks.
function Compass:aside(angle) return (angle - self.now.Heading + 180) % 360 - 180 end

function Compass:update()
    local shown = self.royale.Running and not self.royale.Flight.Aboard and not self.me.Out and not self.royale.Over
    show(self.compass, shown)
    if not shown then return end
    for _, tick in ipairs(self.ticks) do
        local aside = self:aside(tick.angle)
        local off = math.abs(aside)
        show(tick.node, off < EDGE)
        if off < EDGE then
            LuaUtils.SetLocalPosition(tick.word, aside * DEGREE, WORDS_UP, 0)
            fade(tick.word, math.min((EDGE - off) / (EDGE - PALE), 1))
        end
    end
    self.used = 0
    if self.gun and not self.now.HoldsGun and self.me.PvpId == self.now.OwnId then self:point(self.gun.x, self.gun.z, "UI/Sign/gun", Colour.Gold, true) end
    for place = 0, self.now.MateCount - 1 do
        local mate = self.now:Mate(place)
        if not mate.Out and mate.PvpId ~= self.me.PvpId then
            self:point(mate.X, mate.Z, mate.Down and "UI/Sign/life" or "UI/Sign/user", mate.Down and Colour.Red or Colour.Teal, false, mate.Y - self.me.Y)
        end
    end
    for _, mark in ipairs(Marks.list) do self:point(mark.x, mark.z, mark.sign, mark.colour) end
    for i = self.used + 1, SIGNS do show(self.signs[i].node, false) end
end

-- What "stays" is shown at the rim while it lies elsewhere; "up" is how much higher it is.
function Compass:point(x, z, picture, colour, stays, up)
    local cell, right, ahead = self.signs[self.used + 1], x - self.me.X, z - self.me.Z
    local aside = self:aside(math.deg(math.atan(right, ahead)))
    if stays then aside = math.max(-RIM, math.min(aside, RIM)) end
    if not cell or math.abs(aside) >= EDGE then return end
    local free = true
    for i = 1, self.used do free = free and math.abs(self.signs[i].aside - aside) > APART end
    self.used, cell.aside = self.used + 1, aside
    show(cell.node, true)
    show(cell.away, free)
    LuaUtils.SetLocalPosition(cell.sign, aside * DEGREE, SIGNS_DOWN, 0)
    if cell.picture ~= picture or cell.colour ~= colour then
        cell.picture, cell.colour, cell.sign.Color = picture, colour, colour
        cell.sign:SetImagePath(picture)
    end
    local away = math.sqrt(right * right + ahead * ahead)
    local metres = math.tointeger(away // ROUND_TO * ROUND_TO)
    local floor = up and away < SAME_HOUSE and (up > STOREY and self.above or up < -STOREY and self.below)
    if self:tells(cell, floor or metres) then cell.away.Value = floor or metres > 0 and tr("{0} m", metres) or "" end
end

return Compass
