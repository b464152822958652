local Base = require "view/Base"

-- Tells that nothing is heard of the battle, and how long it keeps the player's place, as long as the game looks for the way back.
local Lost = Base.new("Lost", "news")

function Lost:shown()
    self.seconds = nil
    self:keepUp()
    self:Update()
end

function Lost:Update()
    local seconds = math.max(math.ceil(BattleManager.Instance.KeepsPlaceFor), 0)
    if seconds == self.seconds then return end
    self.seconds = seconds
    self:write("words", tr("The battle is silent. Your place is kept for {0}.", ("%d:%02d"):format(seconds // 60, seconds % 60)))
end

return Lost
