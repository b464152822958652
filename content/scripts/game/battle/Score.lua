-- Both teams' score, who still fights, and the clock.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Score = Part.new "score clock goal ownscore otherscore"

local SIDE, LAST_SECONDS = 5, 20
local show, write = Part.show, HudValues.Write

function Score:start()
    self.own, self.others = self:cells("ownsigns", SIDE, "sign"), self:cells("othersigns", SIDE, "sign")
    for _, cell in ipairs(self.own) do cell.node.Active = true end
    for _, cell in ipairs(self.others) do cell.node.Active = true end
end

function Score:update()
    local now, round = self.now, self.round
    show(self.score, round.Running)
    if not round.Running then return end
    HudValues.WriteClock(self.clock, round.Clock)
    write(self.ownscore, round.OwnScore)
    write(self.otherscore, round.OtherScore)
    local ends = not round.Readying and round.Clock <= LAST_SECONDS
    if self:changed("ends", ends) then self.clock.Color = ends and Colour.Red or Colour.Ink end
    if self:tells("round", round.Number) then self.goal.Value = Match.standing(round.Number) end
    for i = 1, SIDE do
        self:showSign(self.own[SIDE + 1 - i].sign, i <= now.MateCount + 1, i <= now.OwnAlive)
        self:showSign(self.others[i].sign, i <= now.OtherCount, i <= now.OtherAlive)
    end
end

-- A player's place: clear while he fights, pale when he is out.
function Score:showSign(sign, taken, fights)
    local alpha = fights and 1 or taken and 0.25 or 0
    if self:changed(sign, alpha) then LuaMiniMapHelper.SetImageAlpha(sign, alpha) end
end

return Score
