-- How a battle went, in plain values that outlast it.
local Match = require "battle/Match"
local Names = require "battle/Names"
local Result = {}

local function ownRecord() return BattleData.Instance:GetPlayerByPvpId(GameSceneManager.Instance.MypvpId) end

-- In a battle royale nobody brings a gun: it's the one that he has found. The fallen have none, and stand there with the player's own choice.
local function gunOf(player)
    local brought = player:GetWeaponMain01()
    if brought ~= 0 then return brought end
    local fighter = ObjManager.Instance:GetCharacterByPvpId(player.PvpId)
    local found = fighter and fighter.weaponSystem:getWeaponByPos(1)
    return found and found:getItemId() or WeaponService:getUseWeaponId()
end

local function describe(player)
    return {
        uid = player.UID, called = Names.lasting(player), character = player.CharacterID, gun = gunOf(player),
        outfit = player.avatarId ~= 0 and player.avatarId or nil,
        kills = player.KillTimes, damage = player.DamageCount, falls = player.DiedTimes,
    }
end

-- All who took part. The best come first, by what the result tells of them; equals follow their battle ids, so that all devices show the same.
local function ranked()
    local battle = BattleData.Instance
    local players = Lists.map(Lists.of(battle.playerScoreOrders), function(uid) return battle:GetPlayer(uid) end)
    table.sort(players, function(a, b)
        if a.KillTimes ~= b.KillTimes then return a.KillTimes > b.KillTimes end
        if a.DamageCount ~= b.DamageCount then return a.DamageCount > b.DamageCount end
        return a.PvpId < b.PvpId
    end)
    return players
end

local function longestShot(player)
    local longest, kills = 0, player.killDataList
    for i = 0, kills.Count - 1 do longest = math.max(longest, kills[i].killDistance) end
    return longest
end

-- The verdict when this camp wins the round, or with it the whole battle; 0 is nobody. "words" gives title and score in the language of then.
function Result.standing(winner, isOver)
    local battle, camp = BattleData.Instance, ownRecord().Camp
    local own, other = battle:GetCamp(camp), battle:GetCamp(3 - camp)
    local won, drawn, counted = winner == camp, winner == 0, Match.countsKills() and "KillTimes" or "WinRoundTimes"
    local score = own[counted] .. " : " .. other[counted]
    -- After drawn rounds whoever wins the last one wins the battle, also at 3 : 3.
    local decided = isOver and not drawn and counted == "WinRoundTimes" and won ~= (own[counted] > other[counted])
    return {
        won = won,
        colour = won and Colour.Gold or drawn and Colour.Ink or Colour.Red,
        words = function()
            return won and tr "Victory" or drawn and tr "Draw" or tr "Defeat", decided and score .. "  ·  " .. tr "Deciding round" or score
        end,
    }
end

local function describeAll(result, seconds)
    local me = ownRecord()
    result.mode, result.map, result.seconds = Match.row().ModeNameKey, Match.map().MapNameKey, seconds
    result.inCamp = Entry.inCamp()
    result.me = describe(me)
    result.me.longest = longestShot(me)
    result.team, result.rivals = { result.me }, {}
    return me
end

-- The standing, and both teams with their best first; the player himself leads his own.
local function gatherRounds(seconds)
    local battle = BattleData.Instance
    local result = Result.standing(battle.VictoryCampId, true)
    local me = describeAll(result, seconds)
    for _, player in ipairs(ranked()) do
        -- Whoever has left has no result, nor has a bot that made room for a player.
        if player ~= me and player.Status ~= PlayerBattleStatus.Exited then
            table.insert(player.Camp == me.Camp and result.team or result.rivals, describe(player))
        end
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
    for _, player in ipairs(result.rivals or {}) do correct(player) end
end

-- The own place among the camps, and the best of them. Those that still fight have no place yet, and come first.
local function gatherRoyale(seconds)
    local battle, result, camps = BattleData.Instance, { camps = {} }, {}
    local me = describeAll(result, seconds)
    for _, player in ipairs(ranked()) do
        local camp = camps[player.Camp]
        if not camp then
            camp = {
                place = battle:GetCamp(player.Camp).RoyaleRank, number = player.Camp, own = player.Camp == me.Camp, kills = 0, damage = 0,
            }
            camps[player.Camp] = camp
            table.insert(result.camps, camp)
        end
        -- Its first member names a camp: on all devices the same one.
        if not camp.first or player.PvpId < camp.first then camp.first, camp.called = player.PvpId, Names.lasting(player) end
        camp.kills, camp.damage = camp.kills + player.KillTimes, camp.damage + player.DamageCount
        if player ~= me and camp.own then table.insert(result.team, describe(player)) end
    end
    table.sort(result.camps, function(a, b)
        if a.place ~= b.place then return a.place < b.place end
        if a.kills ~= b.kills then return a.kills > b.kills end
        if a.damage ~= b.damage then return a.damage > b.damage end
        return a.number < b.number
    end)
    local place = math.max(battle:GetCamp(me.Camp).RoyaleRank, 1)
    result.won = place == 1
    result.colour = result.won and Colour.Gold or Colour.Ink
    function result.words()
        if result.won then return tr "Last camp", tr("Best of {0} camps", #result.camps) end
        local behind = #result.camps - place
        return tr("Place {0}", place), tr("of {0} camps", #result.camps) .. (behind > 0 and "  ·  " .. tr("{0} behind you", behind) or "")
    end
    return result
end

function Result.gather(seconds) return (Match.isRoyale() and gatherRoyale or gatherRounds)(seconds) end

-- Writes the same lines for everybody who was there, so that logs can be compared.
function Result.log(result)
    local function line(player) return ("%s %d/%d/%d"):format(player.called(), player.kills, player.falls, player.damage) end
    local all = Lists.map(result.team, line)
    for _, rival in ipairs(result.rivals or {}) do all[#all + 1] = line(rival) end
    table.sort(all)
    DebugLog.Log("Result: " .. table.concat(all, ", "))
    if not result.camps then return end
    DebugLog.Log("Camps: " .. table.concat(Lists.map(result.camps, function(camp) return ("%d %s %d/%d"):format(camp.place, camp.called(), camp.kills, camp.damage) end), ", "))
end

-- Adds the battle to the player's profile; one that he left counts as lost.
function Result.record(won)
    local me = ownRecord()
    -- Those among several people are counted by their camp.
    if not me or Match.isTraining() or not GameSettings.IsSingleMode then return end
    Backend.change(function(profile)
        profile.battles, profile.kills, profile.wins = profile.battles + 1, profile.kills + me.KillTimes, profile.wins + (won and 1 or 0)
    end)
end

return Result
