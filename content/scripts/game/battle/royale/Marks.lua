-- What the squad has marked, one place for each, and the crates that came down: heard all the time, shown by compass and maps.
local Marks = { list = {} }

local LIFETIME = 180

local function remove(unwanted)
    for i = #Marks.list, 1, -1 do
        if unwanted(Marks.list[i]) then table.remove(Marks.list, i) end
    end
end

local function add(mark)
    table.insert(Marks.list, mark)
    ScriptTween.NoneTo(GameMain.Instance.Node, LIFETIME):OnComplete(function()
        remove(function(other) return other == mark end)
    end)
end

-- The own mark, or nil.
function Marks.own()
    for _, mark in ipairs(Marks.list) do
        if mark.owner == GameSceneManager.Instance.MypvpId then return mark end
    end
end

-- Marks a place of the map for the squad.
function Marks.set(x, z)
    local own = GameSceneManager.Instance.MypvpId
    local player = ObjManager.Instance:GetCharacterByPvpId(own)
    if player then player:GetCmdPart():On_Sign({ x = x, y = 0, z = z }, own, 2, -1, 0) end
end

EventManager.add(SystemEvent.ON_SIGN_TIPS, Marks, function(_, at, id)
    local player = BattleData.Instance:GetPlayerByPvpId(id)
    if not player or player.Camp ~= GameSceneManager.Instance.MyCamp then return end
    remove(function(mark) return mark.owner == id end)
    add { sign = "UI/Sign/pin", owner = id, x = at.x, z = at.z, colour = id == GameSceneManager.Instance.MypvpId and Colour.Gold or Colour.Teal }
end)
EventManager.add(SystemEvent.ON_AIR_DROP_CREATE, Marks, function(_, at)
    add { sign = "UI/Sign/drop", crate = true, x = at.x, z = at.z, colour = Colour.Orange }
end)
EventManager.add(SystemEvent.BATTLE_ON_UNLOADING_START, Marks, function() Marks.list = {} end)

return Marks
