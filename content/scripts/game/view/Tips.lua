local Base = require "view/Base"

-- Short messages at the upper edge, in a battle below score and compass, elsewhere and in its shop beside the title; a new one replaces the one before.
local Tips = Base.new("Tips", "tips")

local SHOWN, A_LETTER = 1.8, 0.03 -- seconds
local MARGINS, WIDEST, HEIGHT = 150, 1400, 76
local SCORE_AND_COMPASS = 178
-- So far they may reach to the left.
local FREE = 420

function Tips:shown(text)
    self:write("words", text)
    local tip = self:part("tip").Rect
    self.width = math.min(self:part("words").Preferred.x + MARGINS, WIDEST)
    self.top = self.top or tip.Offset.y
    tip.Size = { x = self.width, y = HEIGHT }
    self.isLow = nil
    self:keepUp()
    self:Update()
    if self.waiting then self.waiting:Kill(false) end
    self.waiting = ScriptTween.NoneTo(self.node, SHOWN + utf8.len(text) * A_LETTER):OnComplete(function() self:close() end)
end

-- The shop opens and closes below a message.
function Tips:Update()
    local isLow = ViewHelper.isOpen("HUD") and not ViewHelper.isOpen("Shop")
    if self.isLow == isLow then return end
    self.isLow = isLow
    self:part("tip").Rect.Offset = { x = isLow and 0 or math.max(self.width / 2 - FREE, 0), y = self.top - (isLow and SCORE_AND_COMPASS or 0) }
end

function Tips:hidden() self.waiting = nil end

return Tips
