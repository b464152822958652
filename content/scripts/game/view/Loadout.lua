local Base = require "view/Base"
local Choice = require "view/Choice"

-- The fighter and all he takes along. The fighters stay on the left; each tab is a module in "loadout" with a part of the screen.
local Loadout = Base.new("Loadout")

local FIGHTER_AT = -350
local TURNING = 0.12

local TABS = {
    require "view/loadout/FighterTab",
    require "view/loadout/OutfitTab",
    require "view/loadout/RavlenTab",
    require "view/loadout/EmotesTab",
}

local function dressFighter(cell, id)
    cell:SetImagePath("picture", "UI/Card/" .. CharacterService:outfit(id))
    cell:SetText("name", tr(ExcelData.Character[id].CharNameKey))
end

function Loadout:shown()
    Stage.show(FIGHTER_AT)
    Stage.turnBy(self:part("turnarea"))
    self:press("back", Loadout.leave)
    self.fighters = Choice.new(self:part("fighters"), CharacterService:all(), dressFighter, function(id)
        CharacterService:choose(id)
        Stage.dress()
        self.tab:show(self)
    end):mark(CharacterService:getCharacter()):deal()
    self.tabs = Choice.new(self:part("tabs"), TABS, function(cell, tab) cell:SetText("choose_text", tab.title()) end, function(tab) self:turnTo(tab) end)
    self:turnTo(TABS[1])
end

function Loadout:turnTo(tab)
    self.tab = tab
    self.tabs:mark(tab)
    for _, other in ipairs(TABS) do self:show(other.part, other == tab) end
    Base.fade(self:part(tab.part).Node, 0, 1, TURNING)
    tab:show(self)
end

function Loadout:onKeys()
    self.tabs:turnByKeys()
    if self.tab.update then self.tab:update() end
end

function Loadout:onBack()
    if not (self.tab.stepBack and self.tab:stepBack()) then self:leave() end
end

function Loadout:leave() ViewHelper.showView("Lobby") end

return Loadout
