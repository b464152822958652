-- The plan of Ravlen stones: three that wake one after another while the ultimate charges, and one for the gun.
RavlenService = { GUN_PLACE = 4 }

local GUN_PLACE = RavlenService.GUN_PLACE
local GUN_GROUP = 6
local EDGE_II, STRIDE_II, MERCY_II, KEEN_BARREL_II = 2, 4, 6, 8
local FIRST_PLAN = { EDGE_II, STRIDE_II, MERCY_II, KEEN_BARREL_II }

local function group(stone) return ExcelData.RavlenSkill[stone].GroupType end

-- The stones that fit a place of the plan.
function RavlenService:stones(place)
    return Lists.keys(ExcelData.RavlenSkill, function(row)
        return row.IsOpen and (row.GroupType == GUN_GROUP) == (place == GUN_PLACE)
    end)
end

-- A stone for each place, no two of one group.
function RavlenService:plan()
    local plan, taken = {}, {}
    for place in ipairs(FIRST_PLAN) do
        local stone = Lists.pick(self:stones(place), Backend.choice("ravlen", place))
        if not stone or taken[group(stone)] then return { table.unpack(FIRST_PLAN) } end
        plan[place], taken[group(stone)] = stone, true
    end
    return plan
end

-- A stone of the same group elsewhere in the plan makes way: its place gets the one that is replaced.
function RavlenService:put(place, stone)
    local plan = self:plan()
    for other, held in ipairs(plan) do
        if group(held) == group(stone) then plan[other] = plan[place] end
    end
    plan[place] = stone
    for at, held in ipairs(plan) do Backend.choose("ravlen", at, held) end
end

-- The fighter's ultimate, then the plan.
function RavlenService:getCurPlanSkills()
    return { ExcelData.Character[CharacterService:getCharacter()].UltimateSkillId, table.unpack(self:plan()) }
end
