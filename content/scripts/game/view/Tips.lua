local Base = require "view/Base"

-- Short messages at the upper edge, below whatever stands there already; a new one replaces the one before.
local Tips = Base.new("Tips", "tips")

local SHOWN = 2.4
local MARGINS, WIDEST, HEIGHT = 150, 1400, 76
local SCORE_AND_COMPASS, SEARCH = 178, 120

local function taken()
    return ViewHelper.isOpen("HUD") and SCORE_AND_COMPASS or ViewHelper.isOpen("Queue") and SEARCH or 0
end

function Tips:shown(text)
    self:write("words", text)
    local tip = self:part("tip").Rect
    tip.Size = { x = math.min(self:part("words").Preferred.x + MARGINS, WIDEST), y = HEIGHT }
    self.top = self.top or tip.Offset.y
    self:place()
    if self.waiting then self.waiting:Kill(false) end
    self.waiting = ScriptTween.NoneTo(self.node, SHOWN):OnComplete(function() self:close() end)
end

function Tips:place()
    local tip = self:part("tip").Rect
    tip.Offset = { x = tip.Offset.x, y = self.top - taken() }
end

function Tips:_AddListener() self:on("TEAM_CHANGED", Tips.place) end

function Tips:hidden() self.waiting = nil end

return Tips
