local Base = require "view/Base"
local Names = require "battle/Names"

-- The end of a battle: its result, own numbers, both teams, and the way on.
local Settlement = Base.new("Settlement", "panel")

local RED, INK = { r = 1, g = 0.48, b = 0.35, a = 1 }, { r = 1, g = 0.98, b = 0.94, a = 1 }
local GOLD = { r = 1, g = 0.77, b = 0.36, a = 1 }

local function byScore(a, b) return a.ScoreOrder < b.ScoreOrder end

function Settlement:shown()
    LuaEventCenter.luaSendForNative(SystemEvent.ON_UNLOCK_MOUSE)
    self.again = false
    local battle = BattleData.Instance
    local me = battle:GetPlayer(GameSettings.Instance.UID)
    local own, rivals = {}, {}
    for _, uid in pairs(self.list(battle.playerScoreOrders)) do
        local player = battle:GetPlayer(uid)
        local team = me and player.Camp == me.Camp and own or rivals
        team[#team + 1] = player
    end
    table.sort(own, byScore)
    table.sort(rivals, byScore)
    self:showResult(battle, me)
    self:fill("own", own, function(_, cell, player) self:showPlayer(cell, player, player == me) end)
    self:fill("rivals", rivals, function(_, cell, player) self:showPlayer(cell, player, false) end)
    self:press("lobby", Settlement.onBack)
    self:press("again", Settlement.playAgain)
end

function Settlement.list(items)
    local all = {}
    for i = 0, items.Count - 1 do all[i + 1] = items[i] end
    return all
end

function Settlement:showResult(battle, me)
    local scores = { own = 0, other = 0 }
    for camp = 1, 2 do
        local side = battle:GetCamp(camp)
        if side then
            local key = me and camp == me.Camp and "own" or "other"
            scores[key] = scores[key] + side.WinRoundTimes
        end
    end
    local won, drawn = scores.own > scores.other, scores.own == scores.other
    self:write("result", self.text(drawn and 12447 or won and 12445 or 12446))
    self:part("result").Color = won and GOLD or drawn and INK or RED
    local mode, map = ExcelData.Match[battle.ModeID], ExcelData.Map[battle.SceneID]
    if mode and map then self:write("about", self.text(12448, self.text(mode.ModeNameKey), self.text(map.MapNameKey), me and me.ScoreOrder or 0, battle.players.Count)) end

    local longest = 0
    if me then
        for _, kill in ipairs(self.list(me.killDataList)) do longest = math.max(longest, kill.killDistance) end
        local profile = Backend.profile()
        profile.kills, profile.battles = profile.kills + me.KillTimes, profile.battles + 1
        if won then profile.wins = profile.wins + 1 end
        Backend.save()
    end
    local values = {
        { me and me.KillTimes or 0, 12451, "" }, { me and me.DamageCount or 0, 12452, "" },
        { me and me.DiedTimes or 0, 12453, "" }, { longest, 12454, " m" },
    }
    self:fill("values", values, function(_, cell, value)
        cell:SetText("label", self.text(value[2]))
        local number = cell:GetComm("number")
        number.Value = "0" .. value[3]
        ScriptTween.To(self.node, 0, value[1], 0.4, function(n) number.Value = n .. value[3] end)
    end)
end

function Settlement:showPlayer(cell, player, isMe)
    cell:SetText("name", Names.of(player))
    cell:SetText("kills", self.text(12455, player.KillTimes))
    cell:SetText("harm", tostring(player.DamageCount))
    if isMe then
        cell:SetActiveEx("line", true)
        cell:GetComm("name").Color = GOLD
    end
end

function Settlement:_AddListener()
    self:on(SystemEvent.BATTLE_ON_UNLOADING_END, function()
        if not self.again then
            Stage.show()
            return
        end
        self:close()
        Flow.start()
    end)
end

function Settlement:playAgain()
    if Flow.running then
        self.again = true
        Flow.leave()
        return
    end
    self:close()
    Flow.start()
end

-- The lobby opens by itself once the map is put away.
function Settlement:onBack()
    self:close()
    if Flow.running then Flow.leave() else ViewHelper.showView("Lobby") end
end

return Settlement
