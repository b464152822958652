local Base = require "view/Base"

-- Short messages at the upper edge, in a battle below score and compass; a new one replaces the one before.
local Tips = Base.new("Tips", "tips")

local SHOWN = 2.4
local MARGINS, WIDEST, HEIGHT = 150, 1400, 76
local LOWER = 178

function Tips:shown(text)
    self:write("words", text)
    local tip = self:part("tip").Rect
    tip.Size = { x = math.min(self:part("words").Preferred.x + MARGINS, WIDEST), y = HEIGHT }
    self.top = self.top or tip.Offset.y
    tip.Offset = { x = tip.Offset.x, y = self.top - (ViewHelper.isOpen("HUD") and LOWER or 0) }
    if self.waiting then self.waiting:Kill(false) end
    self.waiting = ScriptTween.NoneTo(self.node, SHOWN):OnComplete(function() self:close() end)
end

function Tips:hidden() self.waiting = nil end

return Tips
