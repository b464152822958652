local Base = require "view/Base"
local Choice = require "view/Choice"
local Names = require "battle/Names"

-- Who meets in a battle that is being prepared. Until it is, fighters can still be changed; for the Island they are chosen in the squad, right before the flight.
local Found = Base.new("Found")

local FULL, SMALL = 100, 26
local CELL = 216

local function face(character, outfit)
    return ExcelData.Avatar[outfit or ExcelData.Character[character].AvatarID].Head
end

-- People come before bots.
local function comesFirst(a, b)
    if a.IsAi ~= b.IsAi then return not a.IsAi end
    return (a.Index or 0) < (b.Index or 0)
end

local function sides(match)
    local own, both = match.UserInfoMap[Link.uid].CampId, { {}, {} }
    for _, user in pairs(match.UserInfoMap) do table.insert(both[user.CampId == own and 1 or 2], user) end
    for _, side in ipairs(both) do table.sort(side, comesFirst) end
    return table.unpack(both)
end

function Found:shown(match)
    local mode, map = ExcelData.Match[match.ModeId], ExcelData.Map[match.SceneId]
    local mates, rivals = sides(match)
    self.ui:SetImagePath("picture", "UI/Picture/" .. map.MapName)
    self:write("mode", tr(mode.ModeNameKey))
    self:write("place", tr("{0}, {1} against {2}", tr(map.MapNameKey), #mates, #rivals))
    self.cells = {}
    local function dress(_, cell, user)
        self.cells[user.UID] = cell
        cell:SetImagePath("picture", face(user.CharacterId, user.CharacterModelId))
        cell:GetComm("name"):WriteCut(user.IsAi and Names.announced(match.ModeId, user) or user.NickName)
        cell:SetActiveEx("bot", user.IsAi == true)
        if user.UID == Link.uid then cell:GetComm("name").Color = Colour.Gold end
    end
    self:fill("mates", mates, dress)
    -- Those of a whole island would cover the screen.
    local isIsland = mode.ModeType == GameEnum.BattleModeType.BattleRoyale
    self:fill("rivals", isIsland and {} or rivals, dress)
    for _, part in ipairs { "sides", "choice", "fighters" } do self:show(part, not isIsland) end
    if isIsland then self:centre(self:part("squad"), #mates) end
    Choice.new(self:part("fighters"), CharacterService:all(), function(cell, id)
        cell:SetImagePath("picture", face(id, CharacterService:outfit(id)))
        cell:SetText("name", tr(ExcelData.Character[id].CharNameKey))
        cell:GetComm("name").Size = SMALL
    end, function(id)
        Link.ask("Casting", { CharacterId = id, IsDetermine = true })
    end):mark(match.UserInfoMap[Link.uid].CharacterId)
    self:write("state", tr "The battle begins in a moment")
    local bar = self:part("progress")
    ScriptTween.To(self.node, 0, FULL, mode.SelectRoleTime, function(share) bar.Amount = share / FULL end)
end

function Found:centre(box, count) box.Offset = { x = (box.Size.x - count * CELL) / 2, y = box.Offset.y } end

function Found:_AddListener()
    self:on("FIGHTER_CHOSEN", function(_, uid, character)
        local cell = self.cells[uid]
        if cell then cell:SetImagePath("picture", face(character, uid == Link.uid and CharacterService:outfit(character) or nil)) end
    end)
end

-- There is no way back, only one through the battle.
function Found:onBack() end

return Found
