-- Ravlen stones as all screens show them.
local Stones = {}

local GUN_PLACE = RavlenService.GUN_PLACE
local PERCENT_A_PLACE = 25

Stones.IN_WAKING_ORDER = { GUN_PLACE, 1, 2, 3 }

function Stones.dress(cell, stone)
    local row = ExcelData.RavlenSkill[stone]
    cell:SetImagePath("sign", row.BigIcon)
    cell:GetComm("sign").Color = row.BuffLevel > 1 and Colour.Grade3 or Colour.Grade2
    cell:SetText("name", tr(row.NameKey))
    cell:SetText("info", tr(row.BuffExplanationKey))
end

-- How far the ultimate has to be charged for a place of the plan.
function Stones.when(place)
    return place == GUN_PLACE and tr "At once" or tr("At {0} %", place * PERCENT_A_PLACE)
end

return Stones
