local Base = require "view/Base"

-- Short messages at the upper edge; a new one replaces the one before.
local Tips = Base.new("Tips", "tips")

local SHOWN = 2.4
local MARGINS, WIDEST, HEIGHT = 150, 1400, 76

function Tips:shown(text)
    self:write("words", text)
    self:part("tip").Rect.Size = { x = math.min(self:part("words").Preferred.x + MARGINS, WIDEST), y = HEIGHT }
    if self.waiting then self.waiting:Kill(false) end
    self.waiting = ScriptTween.NoneTo(self.node, SHOWN):OnComplete(function() self:close() end)
end

function Tips:hidden() self.waiting = nil end

return Tips
