-- Health, armour and stamina of whoever is watched, and the red that creeps in when little is left.
local Part = require "battle/Part"
local Life = Part.new "fighting worn armour armournumber health healthnumber lifesign lost stamina protected blood"

local LOW = 35
local LOSS_WAIT, LOSS_RATE = 0.4, 0.5
local show, write = Part.show, HudValues.Write

function Life:start()
    self.loss = { share = 0 }
    self.beat = 0
end

function Life:update()
    local me = self.me
    local low = not me.Out and me.Health < LOW
    -- Who comes back to the screen of his own death has watched a mate until then.
    show(self.fighting, not me.Out and not me.Down and self.royale.Flight.OnGround and not ViewHelper.isOpen("Death"))
    -- Nobody needs that any more once the last camp has won.
    show(self.protected, me.Protected and not self.royale.Over)
    show(self.worn, me.ArmourMax > 0)
    show(self.blood, low or me.Down)
    self.armour.Amount = me.Armour / math.max(me.ArmourMax, 1)
    self.stamina.Amount = self.now.Stamina
    write(self.armournumber, me.Armour)
    write(self.healthnumber, me.Health)
    self:showHealth(me.Health / math.max(me.HealthMax, 1))
    self:pulse(low)
end

-- What was lost stays red for a moment.
function Life:showHealth(share)
    local loss = self.loss
    if self:changed("fighter", self.me.PvpId) then loss.share = share end
    if share < self.health.Amount - 0.001 then loss.left = LOSS_WAIT end
    if not Part.lasts(loss) then loss.share = loss.share - LOSS_RATE * Time.Delta end
    loss.share = math.max(loss.share, share)
    self.health.Amount, self.lost.Amount = share, loss.share
end

function Life:pulse(low)
    if self:changed("low", low) then
        local colour = low and Colour.Red or Colour.Ink
        self.health.Color, self.healthnumber.Color, self.lifesign.Color = colour, colour, colour
    end
    self.beat = low and (self.beat + Time.Delta) % 1 or 0
    local swell = math.sin(self.beat * math.pi)
    LuaUtils.SetLocalScale(self.lifesign, 1 + 0.2 * swell, 1 + 0.2 * swell, 1)
    self.blood.Alpha = self.me.Down and 1 or 0.35 + 0.2 * swell
end

return Life
