-- Whoever came back has some time to take revenge on his killer, which pays extra.
local Names = require "battle/Names"
local Part = require "battle/Part"
local Revenge = Part.new "revenge revengename revengeclock"

local TOLD = 3
local show = Part.show

function Revenge:start()
    self.told = {}
    self:hear(SystemEvent.ON_REVENGE_SUCCESS, function() self:tell(tr "Revenge taken", Colour.Leaf) end)
    self:hear(SystemEvent.ON_REVENGE_FAIL, function(_, byAnother) self:tell(byAnother and tr "Another was faster" or tr "Revenge failed", Colour.Faint) end)
end

function Revenge:tell(words, colour)
    self.told.left = TOLD
    self.revengename.Value, self.revengename.Color = words, colour
    self.said.target = nil
end

function Revenge:update()
    local royale = self.royale
    local tells = Part.lasts(self.told)
    local hunts = not tells and royale.RevengeId > 0 and not self.me.Out and self.me.PvpId == self.now.OwnId and royale.Flight.OnGround and not royale.Over
    show(self.revenge, tells or hunts)
    show(self.revengeclock, hunts)
    if not hunts then return end
    if self:tells("target", royale.RevengeId) then
        self.revengename.Value, self.revengename.Color = tr("Revenge on {0}", Names.fighter(royale.RevengeId)), Colour.Ink
    end
    HudValues.WriteClock(self.revengeclock, royale.RevengeRest)
end

return Revenge
