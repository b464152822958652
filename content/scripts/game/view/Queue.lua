local Base = require "view/Base"

-- Tells that a battle is being looked for, over whatever the player does meanwhile.
local Queue = Base.new("Queue", "news")

function Queue:shown()
    self:keepUp()
end

function Queue:Update()
    local since = TeamService.lookingSince
    if not since then return self:close() end
    local seconds = math.floor(Time.RealSeconds - since)
    if seconds == self.seconds then return end
    self.seconds = seconds
    self:write("time", ("%d:%02d"):format(seconds // 60, seconds % 60))
end

return Queue
