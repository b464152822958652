-- Under the small map: who is left, the own kills and coins.
local Part = require "battle/Part"
local Counts = Part.new "counts alivecount campcount killcount coincount"

local write = HudValues.Write

function Counts:update()
    local royale = self.royale
    -- The screen of one's own death puts the team here.
    local seen = royale.Running and royale.Flight.OnGround and not ViewHelper.isOpen("Death")
    Part.show(self.counts, seen)
    if not seen then return end
    write(self.alivecount, royale.Alive)
    write(self.campcount, royale.Camps)
    write(self.killcount, royale.Kills)
    write(self.coincount, royale.Coins)
end

return Counts
