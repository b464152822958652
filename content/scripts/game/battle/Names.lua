-- What fighters are called on the screen. Bots have no names of their own, so each gets one for as long as the battle lasts.
local Names = {}

local FIRST, COUNT = 12461, 12

function Names.of(player)
    if not player then return "" end
    if not player.IsAI then return player.Nickname end
    return Localization.Instance:GetLocalizedText(FIRST + player.PvpId % COUNT)
end

function Names.byId(id) return Names.of(BattleData.Instance:GetPlayerByPvpId(id)) end

return Names
