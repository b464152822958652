local Choice = require "view/Choice"

-- What the fighter wears, and the finish of his gun.
local OutfitTab = { part = "outfittab" }

function OutfitTab.title() return tr "Outfit" end

local function dressOutfit(cell, outfit)
    cell:SetImagePath("picture", "UI/Card/" .. outfit)
    cell:SetText("name", tr(ExcelData.Avatar[outfit].NameKey))
end

local function dressFinish(cell, finish)
    local row = ExcelData.GunWp[finish]
    cell:SetImagePath("picture", row.Icon)
    cell:SetText("name", tr(row.NameKey))
end

function OutfitTab:show(screen)
    local fighter, gun = CharacterService:getCharacter(), WeaponService:gun()
    local row = ExcelData.Character[fighter]
    screen:write("wearer", tr(row.CharTitleKey))
    screen:write("story", tr(row.StoryKey))
    Choice.new(screen:part("outfits"), CharacterService:outfits(fighter), dressOutfit, function(outfit)
        CharacterService:wear(outfit)
        screen.fighters:redress()
        Stage.dress()
    end):mark(CharacterService:outfit(fighter))
    Choice.new(screen:part("finishes"), WeaponService:finishes(gun), dressFinish, function(finish)
        WeaponService:paint(finish)
        Stage.dress()
    end):mark(WeaponService:finish(gun))
end

return OutfitTab
