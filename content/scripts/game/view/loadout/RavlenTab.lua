local Choice = require "view/Choice"

-- The plan of Ravlen stones: choose a place above, then its stone below.
local RavlenTab = { part = "ravlentab" }

local GUN_PLACE = RavlenService.GUN_PLACE
local IN_WAKING_ORDER = { GUN_PLACE, 1, 2, 3 }
local PERCENT_A_PLACE = 25

function RavlenTab.title() return tr "Ravlen" end

local function dressStone(cell, stone)
    local row = ExcelData.RavlenSkill[stone]
    cell:SetImagePath("sign", row.BigIcon)
    cell:GetComm("sign").Color = row.BuffLevel > 1 and Colour.Grade3 or Colour.Grade2
    cell:SetText("name", tr(row.NameKey))
    cell:SetText("info", tr(row.BuffExplanationKey))
end

local function dressPlace(cell, place)
    dressStone(cell, RavlenService:plan()[place])
    cell:SetText("when", place == GUN_PLACE and tr "At once" or tr("At {0} %", place * PERCENT_A_PLACE))
end

function RavlenTab:show(screen)
    local function offer(place)
        Choice.new(screen:part("stones"), RavlenService:stones(place), dressStone, function(stone)
            RavlenService:put(place, stone)
            self.places:redress()
        end):mark(RavlenService:plan()[place]):deal()
    end
    self.places = Choice.new(screen:part("places"), IN_WAKING_ORDER, dressPlace, offer):mark(1)
    offer(1)
end

return RavlenTab
