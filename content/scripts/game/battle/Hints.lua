-- The keys at a glance: when one comes to the training ground, and while a newcomer waits for his first round.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Hints = Part.new "hints"

local FIRST_BATTLES, READING = 3, 20
local CAP_MARGIN, LEAST_CAP = 24, 40

function Hints:start()
    self.reading = { left = Match.isTraining() and READING or nil }
    self.isNew = not Match.isTraining() and Backend.profile().battles < FIRST_BATTLES
    local keys = {
        { "W A S D", tr "Move" }, { tr "Shift", tr "Sprint" }, { tr "Space", tr "Jump, climb" }, { tr "Ctrl", tr "Crouch, slide" },
        { "R", tr "Reload" }, { "F", tr "Blade" }, { tr "Tab", tr "Change weapon" }, { "M", tr "Map" }, { tr "Esc", tr "Menu" },
    }
    for i, row in ipairs(self:cells("keys", #keys, "cap cap_text does")) do
        row.cap_text.Value, row.does.Value = table.unpack(keys[i])
        LuaMiniMapHelper.SetSizeDelta(row.cap.Rect, math.max(row.cap_text.Preferred.x + CAP_MARGIN, LEAST_CAP), row.cap.Rect.Size.y)
        row.node.Active = true
    end
end

function Hints:update()
    local waits = self.round.Number == 1 and (self.round.Readying or not self.round.Running)
    Part.show(self.hints, not self.me.Out and not self.now.Scoped and (Part.lasts(self.reading) or self.isNew and waits))
end

return Hints
