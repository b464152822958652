-- How far the battle is for somebody whose link was broken; it runs on quickly to where all others are.
local Part = require "battle/Part"
local Chase = Part.new "chase chased chasedpercent"

function Chase:update()
    local share = SyncClientGameFrame.CaughtUp
    Part.show(self.chase, share < 1)
    if share == 1 then return end
    self.chased.Amount = share
    self.chasedpercent.Value = tr("{0} %", math.floor(share * 100))
end

return Chase
