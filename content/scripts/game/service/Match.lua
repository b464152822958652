-- The modes, as the menu shows them.
MatchService = {}

local signs = { [10001] = "cup", [10003] = "skull", [10004] = "aim", [10005] = "zone", [20001] = "star", [20002] = "hat" }
local about = { [10001] = 10707, [10003] = 10708, [10004] = 10709, [10005] = 10710, [20001] = 10711, [20002] = 10712 }

function MatchService.sign(id) return "UI/Sign/" .. (signs[id] or "cup") end
function MatchService.about(id) return about[id] or 0 end

-- All modes in the order of their rows' "Sort".
function MatchService.all()
    local ids = {}
    for id, row in pairs(ExcelData.Match) do
        if signs[id] then ids[#ids + 1] = id end
    end
    table.sort(ids, function(a, b) return ExcelData.Match[a].Sort < ExcelData.Match[b].Sort end)
    return ids
end
