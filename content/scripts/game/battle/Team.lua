-- How the mates are doing. The screen of one's own death needs their corner, so they take that of the map meanwhile.
local Names = require "battle/Names"
local Part = require "battle/Part"
local Team = Part.new "teamcorner mapcorner"

local MATES, MARGIN = 4, 12
local PALE_NAME, PALE_FACE = 0.74, 0.42
local show, fade = Part.show, LuaMiniMapHelper.SetImageAlpha

function Team:start()
    self.rows = self:cells("team", MATES, "label name face frame alive life worn armour state statetext speaks")
    for i, row in ipairs(self.rows) do row.fighter = self.now:Mate(i - 1) end
    self.margin = self.teamcorner.Offset
end

function Team:update()
    local aside = ViewHelper.isOpen("Death")
    if self:changed("aside", aside) then self:stand(aside) end
    for i, row in ipairs(self.rows) do
        local taken = (self.round.Running or self.royale.Running) and i <= self.now.MateCount
        show(row.node, taken)
        if taken then self:showMate(row, row.fighter) end
    end
end

function Team:stand(right)
    local rect, corner = self.teamcorner, { x = right and 1 or 0, y = 1 }
    rect.AnchorMin, rect.AnchorMax = corner, corner
    rect.Offset = { x = right and -self.margin.x or self.margin.x, y = self.margin.y }
    show(self.mapcorner, not right)
end

function Team:showMate(row, mate)
    if self:tells(row.name, mate.PvpId) then
        row.name.Value = Names.fighter(mate.PvpId)
        Part.lineUp(row.label, MARGIN, 0, { row.name })
        row.face:SetImagePath(Names.face(mate.CharacterId))
        row.uid = BattleData.Instance:GetPlayerByPvpId(mate.PvpId).UID
    end
    show(row.speaks, VoiceService.speaking[row.uid] == true)
    row.life.Amount = mate.Health / math.max(mate.HealthMax, 1)
    row.armour.Amount = mate.Armour / math.max(mate.ArmourMax, 1)
    show(row.worn, mate.ArmourMax > 0)
    if not self:tells(row, mate.Out and "out" or mate.Down) then return end
    show(row.alive, not mate.Out and not mate.Down)
    show(row.state, mate.Out or mate.Down)
    row.statetext.Value = mate.Out and tr "Out" or tr "Down"
    row.state.Color = mate.Out and Colour.Night or Colour.Blood
    row.frame.Edge = mate.Out and Colour.Rise or Colour.Teal
    fade(row.name, mate.Out and PALE_NAME or 1)
    fade(row.face, mate.Out and PALE_FACE or 1)
end

return Team
