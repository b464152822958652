-- The chosen fighter.
CharacterService = {}

function CharacterService:getCharacter() return Backend.profile().character end

function CharacterService:choose(id)
    Backend.profile().character = id
    Backend.save()
end

function CharacterService:getCurAvatarId()
    local row = ExcelData.Character[self:getCharacter()]
    return row and row.AvatarID or 0
end

-- Three extra passive skills and an extra active one; nobody has any yet.
function CharacterService:getSkillList(id) return { 0, 0, 0, 0 } end

-- All fighters that can be chosen, in the order of their ids.
function CharacterService:all()
    local ids = {}
    for id, row in pairs(ExcelData.Character) do
        if type(id) == "number" and row.IsOpen == 1 then ids[#ids + 1] = id end
    end
    table.sort(ids)
    return ids
end

local colours = {
    [101010000] = { 0.45, 0.70, 0.86 }, [101020000] = { 0.93, 0.74, 0.36 }, [101030000] = { 0.60, 0.78, 0.42 },
    [101040000] = { 0.78, 0.50, 0.74 }, [101050000] = { 0.78, 0.62, 0.48 }, [101060000] = { 0.40, 0.80, 0.76 },
}

-- The colour that tells a fighter from the others.
function CharacterService:colour(id) return colours[id] or { 1, 1, 1 } end

-- Active skill, ultimate and passive: sign and keys of their texts.
function CharacterService:skills(id)
    local row = ExcelData.Character[id]
    local active, ultimate, passive = ExcelData.Skill[row.ActiveSkillId], ExcelData.Skill[row.UltimateSkillId], ExcelData.PassiveSkill[row.PassiveSkillId]
    return {
        { icon = active.ShowIcon, name = active.SkillNameKey, info = active.SkillInfoKey, kind = 12191 },
        { icon = ultimate.ShowIcon, name = ultimate.SkillNameKey, info = ultimate.SkillInfoKey, kind = 12192 },
        { icon = passive.SkillShowIcon, name = passive.SkillNameKey, info = passive.SkillInfoKey, kind = 12193 },
    }
end
