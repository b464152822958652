-- The places of an island, each with the key of its name. Other maps have none.
local Places = {}

local scene, places

function Places.all()
    if scene == BattleData.Instance.SceneID then return places end
    scene, places = BattleData.Instance.SceneID, {}
    for _, id in ipairs(Lists.keys(ExcelData.AIJumpZone, function(row) return row.SceneID == scene end)) do
        local row = ExcelData.AIJumpZone[id]
        places[#places + 1] = { name = row.Name, x = row.SignId[1], y = row.SignId[2], z = row.SignId[3] }
    end
    return places
end

-- The name of the nearest place.
function Places.near(x, z)
    local name, least = nil, math.huge
    for _, place in ipairs(Places.all()) do
        local away = (place.x - x) ^ 2 + (place.z - z) ^ 2
        if away < least then name, least = place.name, away end
    end
    return name and tr(name) or ""
end

return Places
