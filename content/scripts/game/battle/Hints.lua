-- The keys at a glance: when one comes to the training ground, and while a newcomer waits for his first round, or has just landed.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Hints = Part.new "hints"

local FIRST_BATTLES, READING = 3, 20
local CAP_MARGIN, LEAST_CAP = 24, 40
-- What the rows have in all, with the gaps between them.
local ROW, ROOM = 38, 414
local LANDED = {
    PlayerKey.PickUp, PlayerKey.Bag, PlayerKey.Map, PlayerKey.Mark, PlayerKey.Shop,
    PlayerKey.Sprint, PlayerKey.Crouch, PlayerKey.Reload, PlayerKey.OtherWeapon,
}
local FIGHTING = {
    PlayerKey.Forward, PlayerKey.Sprint, PlayerKey.Jump, PlayerKey.Crouch, PlayerKey.Reload,
    PlayerKey.Strike, PlayerKey.OtherWeapon, PlayerKey.Map, PlayerKey.Menu,
}

function Hints:start()
    self.reading = { left = Match.isTraining() and not Match.isTeaching() and READING or nil }
    self.isNew, self.isRoyale = not Match.isTraining() and Backend.profile().battles < FIRST_BATTLES, Match.isRoyale()
    local keys = self.isRoyale and LANDED or FIGHTING
    local count = #keys + (VoiceService.byKey() and 1 or 0)
    Utils.AddMissingComponent(self.hud:part("keys").Node, "GridLayout").Spacing = { x = 0, y = (ROOM - count * ROW) / (count - 1) }
    self.rows = self:cells("keys", count, "cap cap_text does")
    for i, row in ipairs(self.rows) do
        row.key, row.node.Active = keys[i] or PlayerKey.Speak, true
    end
end

function Hints:speak()
    for _, row in ipairs(self.rows) do
        local key = Keys.row(row.key)
        row.cap_text.Value, row.does.Value = key.name, row.key == PlayerKey.Speak and tr "Speak" or key.does
        LuaMiniMapHelper.SetSizeDelta(row.cap.Rect, math.max(row.cap_text.Preferred.x + CAP_MARGIN, LEAST_CAP), row.cap.Rect.Size.y)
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
    local needed, isPlaying = self:isNeeded(), self.me.PvpId == self.now.OwnId and not self.me.Out
    Part.show(self.hints, isPlaying and not self.me.Down and not self.now.Scoped and (self.isNew and needed or not self.isRoyale and Part.lasts(self.reading)))
end

return Hints
