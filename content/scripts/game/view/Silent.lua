local Base = require "view/Base"

-- Tells why the battle stands still before the link to it counts as lost.
local Silent = Base.new("Silent", "news")

-- A gap may be over before anybody could have read that.
local READING = 1.2

function Silent:shown()
    self.isOver, self.isRead = false, false
    ScriptTween.NoneTo(self.node, READING):OnComplete(function()
        self.isRead = true
        if self.isOver then self:close() end
    end)
end

-- The battle goes on.
function Silent:finish()
    self.isOver = true
    if self.isRead or not self.node then self:close() end
end

return Silent
