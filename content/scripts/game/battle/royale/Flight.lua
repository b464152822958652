-- From the air ship to the ground: the names of the places below, when to jump, and the height in the dive.
local Marks = require "battle/royale/Marks"
local Part = require "battle/Part"
local Places = require "battle/royale/Places"
local Flight = Part.new "flight placenames jump jumpplate jumpkey jumpwords jumpwait jumptime dive height diveline teamcorner map"

-- Metres from which names are read, from the ship and in the dive.
local FROM_SHIP, FROM_DIVE = 620, 360
local NAME_HEIGHT = 14
-- Names keep off the edges and one another. So far they reach to both sides.
local WIDE, HIGH, APART_X, APART_Y, HALF = 640, 460, 230, 80, 100
local MARGIN, GAP, KEY, WAIT = 44, 20, 56, 90
local show, write = Part.show, HudValues.Write

function Flight:start()
    self.corners = { self.teamcorner, self.map.Rect }
    self.names = self:cells("nameslist", #Places.all(), "place placeword placeaway")
end

function Flight:speak()
    for i, cell in ipairs(self.names) do cell.placeword.Value = tr(Places.all()[i].name) end
end

function Flight:update()
    local flight = self.royale.Flight
    local flies = not flight.OnGround
    show(self.flight, flies)
    -- The view comes aboard in the first frame, and names would stand where it was.
    show(self.placenames, flies and self.flew)
    self.flew = flies
    if not flies then return end
    for i, cell in ipairs(self.names) do self:showName(i, cell, Places.all()[i]) end
    show(self.jump, flight.Aboard)
    show(self.dive, flight.Dives)
    if flight.Aboard then self:showJump(flight) else self:showDive(flight) end
end

function Flight:showName(number, cell, place)
    local metres = self.me:Away(place.x, place.z)
    cell.x, cell.y = HudValues.PlaceOver(self.placenames, cell.place, place.x, place.y + NAME_HEIGHT, place.z)
    cell.seen = metres < (self.royale.Flight.Aboard and FROM_SHIP or FROM_DIVE) and math.abs(cell.x) < WIDE and math.abs(cell.y) < HIGH
        and self:isFree(cell.place, HALF) and self:standsApart(number, cell)
    show(cell.node, cell.seen)
    metres = metres // 10 * 10
    if cell.seen and self:tells(cell, metres) then cell.placeaway.Value = tr("{0} m", math.tointeger(metres)) end
end

function Flight:standsApart(number, cell)
    for i = 1, number - 1 do
        local other = self.names[i]
        if other.seen and math.abs(other.x - cell.x) < APART_X and math.abs(other.y - cell.y) < APART_Y then return false end
    end
    return true
end

function Flight:showJump(flight)
    local open = flight.DoorsWait <= 0
    local wait = math.ceil(open and flight.Rest or flight.DoorsWait)
    local opened, may = self:tells("open", open), self:tells("may", flight.MayJump) or self:tells("follows", flight.Follows)
    if opened or may then
        show(self.jumpkey, flight.MayJump)
        show(self.jumpwait, not open)
        self.jumpwords.Value = not open and tr "Doors open in" or flight.MayJump and tr "Jump" or tr "Your leader jumps for you"
    end
    if not self:tells("wait", wait) and not opened and not may then return end
    write(self.jumpwait, wait)
    self.jumptime.Value = flight.Follows and tr "K: on your own" or open and tr("Everybody leaves in {0}", wait) or ""
    Part.lineUp(self.jumpplate, MARGIN, GAP, { { self.jumpkey, flight.MayJump and KEY or 0 }, self.jumpwords, { self.jumpwait, open and 0 or WAIT } })
end

function Flight:showDive(flight)
    write(self.height, flight.Height)
    local mark = Marks.own()
    local metres = mark and self.me:Away(mark.x, mark.z) // 5 * 5
    local news = flight.Follows or metres
    if self:tells("mark", news) then
        self.diveline.Value = flight.Follows and tr "K: on your own" or metres and tr("Your mark: {0} m", math.tointeger(metres)) or ""
    end
end

return Flight
