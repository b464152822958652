local Choice = require "view/Choice"

-- The emote that the fighter greets with; pressing one plays it.
local EmotesTab = { part = "emotestab" }

function EmotesTab.title() return tr "Emotes" end

local function dressEmote(cell, emote)
    local row = ExcelData.CharacterAction[emote]
    cell:SetImagePath("sign", row.Icon)
    cell:SetText("name", tr(row.NameKey))
    cell:SetText("info", tr(row.DescriptionKey))
end

function EmotesTab:show(screen)
    Choice.new(screen:part("emotes"), WarehouseService:emotes(), dressEmote, function(emote)
        WarehouseService:greetWith(emote)
        Stage.greet()
    end):mark(WarehouseService:greeting())
end

return EmotesTab
