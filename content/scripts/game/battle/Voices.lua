-- Who is heard in a battle beside the mates, whose list tells it: the player himself, and rivals who are near.
local Part = require "battle/Part"
local Voices = Part.new "ownvoice rivalvoices rivalsign rivalnames"

local MARGIN, SIGN, GAP = 24, 34, 12

function Voices:start()
    self:on("VOICES_CHANGED", Voices.tell)
    self:tell()
end

function Voices:tell()
    Part.show(self.ownvoice, VoiceService.open)
    self.ownvoice.Color = VoiceService.speaking[Link.uid] and Colour.Gold or Colour.Ink
    local own, names = BattleData.Instance:GetPlayer(Link.uid or ""), {}
    for uid in pairs(VoiceService.speaking) do
        local fighter = BattleData.Instance:GetPlayer(uid)
        if fighter and own and fighter.Camp ~= own.Camp then names[#names + 1] = fighter.Nickname end
    end
    table.sort(names)
    Part.show(self.rivalvoices, #names > 0)
    self.rivalnames.Value = table.concat(names, ", ")
    Part.lineUp(self.rivalvoices, MARGIN, GAP, { { self.rivalsign, SIGN }, self.rivalnames })
end

function Voices:update() end

return Voices
