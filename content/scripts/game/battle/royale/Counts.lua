-- Under the small map: who is left, the own kills and coins, and when the ring closes. Above the middle: the way into the next ring.
local Part = require "battle/Part"
local Counts = Part.new "counts alivecount campcount killcount coincount ring ringsign ringwords ringclock outside outsidesign outsidewords"

local SOON = 20
local show, write = Part.show, HudValues.Write

function Counts:update()
    local royale, ring = self.royale, self.now.Ring
    -- The screen of one's own death puts the team here.
    local seen = royale.Running and royale.Flight.OnGround and not ViewHelper.isOpen("Death")
    show(self.counts, seen)
    show(self.ring, seen and ring.Known and not royale.Over)
    self:guide(ring, seen and not self.me.Out and not royale.Over and (ring.Away > 0 or ring.Outside))
    if not seen then return end
    write(self.alivecount, royale.Alive)
    write(self.campcount, royale.Camps)
    write(self.killcount, royale.Kills)
    write(self.coincount, royale.Coins)
    if self:changed("closing", ring.Closing) then
        self.ringwords.Value = ring.Closing and tr "Closing" or tr "Closes in"
        self.ringsign.Color = ring.Closing and Colour.Orange or Colour.Zone
    end
    HudValues.WriteClock(self.ringclock, ring.Rest)
    local soon = ring.Closing or ring.Rest < SOON
    if self:changed("soon", soon) then self.ringclock.Color = soon and Colour.Orange or Colour.Ink end
end

-- Outside the wall it also tells how long one lives there.
function Counts:guide(ring, needed)
    show(self.outside, needed)
    if not needed then return end
    LuaUtils.SetLocalEulerAngles(self.outsidesign, 0, 0, self.now.Heading - ring.Bearing)
    local life = ring.Outside and ring.Harm > 0 and self.me.Health // ring.Harm
    local metres, seconds = self:changed("away", ring.Away), self:changed("life", life)
    if not metres and not seconds then return end
    self.outsidewords.Value = life and tr("Safe in {0} m  ·  {1} s to live", ring.Away, life) or tr("Next ring in {0} m", ring.Away)
    self.outside.Color, self.outsidesign.Color = life and Colour.Blood or Colour.Night, life and Colour.Red or Colour.Zone
end

return Counts
