-- The ring that closes: under the small map when it does, above the middle the way into the next one.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Ring = Part.new "ring ringsign ringwords ringclock outside outsidesign outsidewords"

local SOON = 20
-- Between rounds nothing stands under the smaller map but this.
local HIGHER = 130
local MARGIN, SIGN, GAP = 30, 44, 16
local show = Part.show

function Ring:start()
    if Match.isRoyale() then return end
    local at = self.ring.Rect.Offset
    self.ring.Rect.Offset = { x = at.x, y = at.y + HIGHER }
end

function Ring:counts()
    local royale, round = self.royale, self.round
    -- The screen of one's own death puts the team here.
    return (royale.Running and royale.Flight.OnGround and not royale.Over or round.Running and not round.Over) and self.now.Ring.Known and not ViewHelper.isOpen("Death")
end

function Ring:update()
    local ring, counts = self.now.Ring, self:counts()
    show(self.ring, counts and not ring.Over and not self.hud.isMapLarge)
    self:guide(ring, counts and not self.me.Out and (ring.Away > 0 or ring.Outside))
    if not counts then return end
    if self:tells("closing", ring.Closing) then
        self.ringwords.Value = ring.Closing and tr "Closing" or tr "Closes in"
        self.ringsign.Color = ring.Closing and Colour.Orange or Colour.Zone
    end
    HudValues.WriteClock(self.ringclock, ring.Rest)
    local soon = ring.Closing or ring.Rest < SOON
    if self:changed("soon", soon) then self.ringclock.Color = soon and Colour.Orange or Colour.Ink end
end

-- Outside the wall it also tells how long one lives there.
function Ring:guide(ring, needed)
    show(self.outside, needed)
    if not needed then return end
    LuaUtils.SetLocalEulerAngles(self.outsidesign, 0, 0, self.now.Heading - ring.Bearing)
    local life = ring.Outside and ring.Harm > 0 and self.me.Health // ring.Harm
    local metres, seconds = self:tells("away", ring.Away), self:tells("life", life)
    if not metres and not seconds then return end
    self.outsidewords.Value = life and tr("Safe in {0} m  ·  {1} s to live", ring.Away, life) or tr("Next ring: {0} m", ring.Away)
    Part.lineUp(self.outside, MARGIN, GAP, { { self.outsidesign, SIGN }, self.outsidewords })
    self.outside.Color, self.outsidesign.Color = life and Colour.Blood or Colour.Night, life and Colour.Red or Colour.Zone
end

return Ring
