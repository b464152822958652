-- Said once: who has the most kills now; large: two camps are left; others have won. The last camp itself has a screen for that.
local Names = require "battle/Names"
local Part = require "battle/Part"
local Calls = Part.new "call callwords calltext"

local LASTS, FADE, END_ROW = 4, 0.3, 39
local MANY = 99

function Calls:start()
    self.said, self.fewest = {}, MANY
    local pause = ExcelData.BattleConfig[END_ROW].Para
    self.pause = pause[1] + pause[2]
    self:hear(SystemEvent.ON_KILL_KING_CHANGE, Calls.crown)
end

function Calls:crown()
    if self.royale.Over then return end
    -- In the middle of a fight: it must not cover whom he aims at.
    local battle = BattleData.Instance
    ViewHelper.showFlowMsg(("%s: %s · %d"):format(tr "Most kills", Names.fighter(battle.KillKingPvpId), battle.KingKillsNum))
end

function Calls:say(words, colour, seconds)
    self.callwords.Value, self.callwords.Color, self.calltext.Value = words, colour, ""
    self.said.left = seconds
end

function Calls:update()
    local royale = self.royale
    if royale.Running and royale.Flight.OnGround and royale.Camps > 0 and royale.Camps < self.fewest then
        if royale.Camps == 2 and not royale.CampOut then self:say(tr "Two camps left", Colour.Gold, LASTS) end
        self.fewest = royale.Camps
    end
    if self:changed("over", royale.Over) and royale.Over then
        if BattleData.Instance.VictoryCampId == self.now.OwnCamp then
            ViewHelper.showView("Winner", self.pause)
        else
            self:say(tr "The battle is over", Colour.Ink, self.pause)
        end
    end
    -- Whoever fell in the last fight reads that first.
    Part.show(self.call, Part.lasts(self.said) and not ViewHelper.isOpen("Death"))
    if not self.said.left then return end
    self:makeRoom(self.call)
    self.call.Alpha = math.min(self.said.left / FADE, 1)
    local wait = royale.Over and math.ceil(self.said.left)
    if self:tells("wait", wait) and wait then self.calltext.Value = tr("Results in {0}", wait) end
end

return Calls
