local Base = require "view/Base"

-- Short messages at the upper edge; a new one replaces the one before.
local Tips = Base.new("Tips", "tips")

local SHOWN = 2.4

function Tips:shown()
    self.count = 0
    if self.waiting then self:tell(self.waiting) end
end

function Tips:_AddListener()
    self:on(SystemEvent.ON_SHOW_TIPS, Tips.tell)
end

function Tips:tell(text)
    if not self.count then
        self.waiting = text
        return
    end
    self.count = self.count + 1
    local mine = self.count
    self:show("tip", true)
    self:write("words", text)
    ScriptTween.NoneTo(self.node, SHOWN):OnComplete(function()
        if mine == self.count then self:show("tip", false) end
    end)
end

return Tips
