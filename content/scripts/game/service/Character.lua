-- The chosen fighter and what he wears.
CharacterService = {}

function CharacterService.isOpen(id)
    local row = ExcelData.Character[id]
    return row ~= nil and row.IsOpen == 1
end

function CharacterService:all()
    return Lists.keys(ExcelData.Character, function(row) return self.isOpen(row.CharId) end)
end

function CharacterService:getCharacter() return Backend.profile().character end
function CharacterService:choose(id) Backend.set("character", id) end

function CharacterService:outfits(id)
    return Lists.keys(ExcelData.Avatar, function(row) return row.CharID == id end)
end

function CharacterService:outfit(id)
    return Lists.pick(self:outfits(id), Backend.choice("outfits", id), ExcelData.Character[id].AvatarID)
end

function CharacterService:wear(outfit) Backend.choose("outfits", ExcelData.Avatar[outfit].CharID, outfit) end
function CharacterService:getCurAvatarId() return self:outfit(self:getCharacter()) end

-- Three extra passive skills and an extra active one; nobody has any yet.
function CharacterService:getSkillList() return { 0, 0, 0, 0 } end

-- Active skill, ultimate and passive, as menus tell of them.
function CharacterService:skills(id)
    local row = ExcelData.Character[id]
    local active, ultimate = ExcelData.Skill[row.ActiveSkillId], ExcelData.Skill[row.UltimateSkillId]
    local passive = ExcelData.PassiveSkill[row.PassiveSkillId]
    -- A skill with charges waits for the next charge, not for its short pause.
    local seconds = math.max(active.SkillCD, active.CostSkillCreateTime) // 1000
    local function skill(from, icon, colour, when, key)
        return { name = tr(from.SkillNameKey), info = tr(from.SkillInfoKey), icon = icon, colour = colour, when = when, key = key }
    end
    return {
        skill(active, active.ShowIcon, Colour.Ink, tr("{0} s", seconds), Keys.name(PlayerKey.Skill)),
        skill(ultimate, ultimate.ShowIcon, Colour.Gold, tr "Ultimate", Keys.name(PlayerKey.Ultimate)),
        skill(passive, passive.SkillShowIcon, Colour.Orange, tr "Passive"),
    }
end
