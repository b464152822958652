-- The keys at a glance: when one comes to the training ground, and while a newcomer waits for his first round, or has just landed.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Hints = Part.new "hints"

local FIRST_BATTLES, READING = 3, 20
local CAP_MARGIN, LEAST_CAP = 24, 40
-- What the rows have in all, with the gaps between them.
local ROW, ROOM = 38, 414

function Hints:start()
    self.reading = { left = Match.isTraining() and not Match.isTeaching() and READING or nil }
    self.isNew, self.isRoyale = not Match.isTraining() and Backend.profile().battles < FIRST_BATTLES, Match.isRoyale()
    local keys = self.isRoyale and {
        { "E", tr "Pick up" }, { "B", tr "Bag" }, { "M", tr "Map" }, { "X", tr "Mark a place" }, { "Y", tr "Shop" },
        { tr "Shift", tr "Sprint" }, { tr "Ctrl", tr "Crouch, slide" }, { "R", tr "Reload" }, { tr "Tab", tr "Change weapon" },
    } or {
        { "W A S D", tr "Move" }, { tr "Shift", tr "Sprint" }, { tr "Space", tr "Jump, climb" }, { tr "Ctrl", tr "Crouch, slide" },
        { "R", tr "Reload" }, { "F", tr "Blade" }, { tr "Tab", tr "Change weapon" }, { "M", tr "Map" }, { tr "Esc", tr "Menu" },
    }
    if VoiceService.byKey() then keys[#keys + 1] = { "C", tr "Speak" } end
    Utils.AddMissingComponent(self.hud:part("keys").Node, "GridLayout").Spacing = { x = 0, y = (ROOM - #keys * ROW) / (#keys - 1) }
    for i, row in ipairs(self:cells("keys", #keys, "cap cap_text does")) do
        row.cap_text.Value, row.does.Value = table.unpack(keys[i])
        LuaMiniMapHelper.SetSizeDelta(row.cap.Rect, math.max(row.cap_text.Preferred.x + CAP_MARGIN, LEAST_CAP), row.cap.Rect.Size.y)
        row.node.Active = true
    end
end

function Hints:isNeeded()
    if self.isRoyale then
        if self.royale.Flight.Dives then self.reading.left = READING end
        return self.royale.Flight.OnGround and not self.royale.Over and Part.lasts(self.reading)
    end
    return self.round.Number == 1 and (self.round.Readying or not self.round.Running)
end

function Hints:update()
    local needed = self:isNeeded()
    Part.show(self.hints, not self.me.Out and not self.me.Down and not self.now.Scoped and (self.isNew and needed or not self.isRoyale and Part.lasts(self.reading)))
end

return Hints
