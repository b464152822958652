-- How a battle went, in plain values that outlast it.
local Match = require "battle/Match"
local Names = require "battle/Names"
local Result = {}

local function ownRecord() return BattleData.Instance:GetPlayerByPvpId(GameSceneManager.Instance.MypvpId) end

local function describe(player)
    return {
        uid = player.UID, name = Names.fighter(player.PvpId), character = player.CharacterID, gun = player:GetWeaponMain01(),
        outfit = player.avatarId ~= 0 and player.avatarId or nil,
        kills = player.KillTimes, damage = player.DamageCount, falls = player.DiedTimes,
    }
end

local function longestShot(player)
    local longest, kills = 0, player.killDataList
    for i = 0, kills.Count - 1 do longest = math.max(longest, kills[i].killDistance) end
    return longest
end

-- The verdict in words and colour, and the score, when this camp wins the battle; 0 is nobody.
function Result.standing(winner)
    local battle, camp = BattleData.Instance, ownRecord().Camp
    local own, other = battle:GetCamp(camp), battle:GetCamp(3 - camp)
    local won, drawn, counted = winner == camp, winner == 0, Match.countsKills() and "KillTimes" or "WinRoundTimes"
    return {
        won = won,
        title = won and tr "Victory" or drawn and tr "Draw" or tr "Defeat",
        colour = won and Colour.Gold or drawn and Colour.Ink or Colour.Red,
        score = own[counted] .. " : " .. other[counted],
    }
end

-- The standing, and both teams with their best first; the player himself leads his own.
function Result.gather(seconds)
    local battle, me = BattleData.Instance, ownRecord()
    local result = Result.standing(battle.VictoryCampId)
    result.mode, result.map, result.seconds = tr(Match.row().ModeNameKey), tr(Match.map().MapNameKey), seconds
    result.me = describe(me)
    result.me.longest = longestShot(me)
    result.team, result.rivals = { result.me }, {}
    local order = battle.playerScoreOrders
    for i = 0, order.Count - 1 do
        local player = battle:GetPlayer(order[i])
        if player ~= me then table.insert(player.Camp == me.Camp and result.team or result.rivals, describe(player)) end
    end
    return result
end

-- Where a server has decided, all see the same: its own count.
function Result.confirm(result, told)
    local function correct(player)
        local own = told[player.uid]
        if own then player.kills, player.damage, player.falls = own.KillCount or 0, own.DamageCount or 0, own.DeathCount or 0 end
    end
    for _, player in ipairs(result.team) do correct(player) end
    for _, player in ipairs(result.rivals) do correct(player) end
end

-- Adds the battle to the player's profile; one that he left counts as lost.
function Result.record(won)
    local me, profile = ownRecord(), Backend.profile()
    -- Those among several people are counted by their camp.
    if not me or Match.isTraining() or not GameSettings.IsSingleMode then return end
    profile.battles, profile.kills, profile.wins = profile.battles + 1, profile.kills + me.KillTimes, profile.wins + (won and 1 or 0)
    Backend.save()
end

return Result
