-- What the player owns beside guns: emotes, of which one is his greeting.
WarehouseService = {}

function WarehouseService.owns(emote)
    local row = ExcelData.CharacterAction[emote]
    return row ~= nil and row.IsOpen == 1
end

function WarehouseService:emotes()
    return Lists.keys(ExcelData.CharacterAction, function(row) return self.owns(row.Id) end)
end

function WarehouseService:greeting() return Backend.profile().emote end
function WarehouseService:greetWith(emote) Backend.set("emote", emote) end

-- The greeting comes first.
function WarehouseService:getShowActionList()
    local emotes = self:emotes()
    table.insert(emotes, 1, table.remove(emotes, Lists.indexOf(emotes, self:greeting())))
    return emotes
end
