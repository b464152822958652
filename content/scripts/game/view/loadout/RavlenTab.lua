local Choice = require "view/Choice"
local Stones = require "view/Stones"

-- The plan of Ravlen stones: choose a place above, then its stone below.
local RavlenTab = { part = "ravlentab" }

function RavlenTab.title() return tr "Ravlen stones" end

local function dressPlace(cell, place)
    Stones.dress(cell, RavlenService:plan()[place])
    cell:SetText("when", Stones.when(place))
end

function RavlenTab:show(screen)
    local function offer(place)
        Choice.new(screen:part("stones"), RavlenService:stones(place), Stones.dress, function(stone)
            RavlenService:put(place, stone)
            self.places:redress()
        end):mark(RavlenService:plan()[place]):deal()
    end
    self.places = Choice.new(screen:part("places"), Stones.IN_WAKING_ORDER, dressPlace, offer):mark(1)
    offer(1)
end

return RavlenTab
