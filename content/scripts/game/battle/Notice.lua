-- The line below the middle: an own kill and what it was worth; else what a key would do here.
local Names = require "battle/Names"
local Part = require "battle/Part"
local Notice = Part.new "notice noticesign noticekey noticekey_text noticewords noticename noticescore feats"

local TOLD = 1.6
local SIGN, MARGIN, GAP = 42, 40, 16
local MOST_FEATS = 2
local show = Part.show

-- The feats worth telling, each from one to another, the rarest first.
local function feats()
    return {
        { Feat.FiveAtOnce, Feat.NineAtOnce, tr "Rampage" }, { Feat.FourAtOnce, Feat.FourAtOnce, tr "Four at once" },
        { Feat.TripleKill, Feat.TripleKill, tr "Triple kill" }, { Feat.DoubleKill, Feat.DoubleKill, tr "Double kill" },
        { Feat.TenInRow, Feat.Unstoppable, tr "Unstoppable" }, { Feat.FiveInRow, Feat.FiveInRow, tr "Five in a row" }, { Feat.ThreeInRow, Feat.ThreeInRow, tr "Three in a row" },
        { Feat.FirstBlood, Feat.FirstBlood, tr "First blood" }, { Feat.Revenge, Feat.Revenge, tr "Revenge" }, { Feat.FromBehind, Feat.FromBehind, tr "From behind" },
        { Feat.HeadShot, Feat.HeadShot, tr "Head shot" }, { Feat.LongShot, Feat.LongShot, tr "Long shot" },
    }
end

function Notice:start()
    self.told = {}
    self:hear(SystemEvent.ON_KILL_ENEMY, function(_, score, _, part) self.score, self.helped = score, part == nil end)
    self:hear(SystemEvent.CHARACTER_ON_KILLED, Notice.killed)
    self:hear(SystemEvent.ON_KILLACHIEVEMENT, Notice.praise)
    self:on(SystemEvent.ITEM_ON_CANPICKUP_WEAPON, function(_, can, item) self.item = can and item:getItemId() end)
    self:on(SystemEvent.ON_NEARDEATH_TEAMMATE_AROUND, function(_, near)
        -- Whoever has come back while he was out has no body, and only watches. Some can help themselves.
        local player = near and GameLuaManager.MyPlayer
        local id = player and player.RescuePvpId
        self.downId = id == 0 and self.now.OwnId or id
    end)
    self:on(SystemEvent.UI_CAMERA_FOCUS_TARGET, function() self.item, self.downId = nil, nil end)
end

function Notice:speak() self.known = feats() end

-- The score comes first, then who fell, then the feats.
function Notice:killed(kill)
    local score = self.score
    self.score = nil
    if not score or self.me.PvpId ~= self.now.OwnId then return end
    -- Whoever has only knocked somebody down hears of a score, too, and then of anybody's end.
    if not self.helped and kill.killerPvpId ~= self.now.OwnId then return end
    self:say(nil, self.helped and tr "You helped against" or tr "You took out", Names.fighter(kill.victimPvpId), tr("+{0}", score))
    self.told.left = TOLD
end

function Notice:praise(ids)
    local words = {}
    for _, feat in ipairs(self.known) do
        for i = 0, ids.Count - 1 do
            if ids[i] >= feat[1] and ids[i] <= feat[2] and #words < MOST_FEATS then words[#words + 1] = feat[3] end
        end
    end
    self.feats.Value = table.concat(words, "  ·  ")
end

function Notice:say(key, words, name, score)
    show(self.noticekey, key ~= nil)
    show(self.noticesign, key == nil)
    self.noticekey_text.Value, self.noticewords.Value, self.noticename.Value, self.noticescore.Value = key or "", words, name, score
    self.noticename.Color, self.feats.Value = key and Colour.Ink or Colour.Red, ""
    Part.lineUp(self.notice, MARGIN, GAP, { { key and self.noticekey or self.noticesign, SIGN }, self.noticewords, self.noticename, self.noticescore })
end

-- A fallen mate who asks for what he lacks, if the player has it, and stands.
function Notice:asking()
    local royale = self.royale
    return not self.me.Down and royale.AskingId > 0 and royale.Coins >= royale.AskedCoins and royale.AskingId
end

function Notice:update()
    local tells, asking = Part.lasts(self.told), self:asking()
    local prompt = not tells and not self.me.Out and self.me.PvpId == self.now.OwnId and (self.downId and -self.downId or asking or self.item) or false
    show(self.notice, (tells or prompt ~= false) and not ViewHelper.isOpen("Death"))
    if asking and not self.downId and Input.CursorLocked and PlayerKeys.IsPressed(PlayerKey.BringBack) then GameLuaManager.SelectRevenge(asking, self.now.OwnId) end
    if not self:tells("prompt", prompt) or not prompt then return end
    if self.downId then
        self:say(Keys.name(PlayerKey.LiftUp), tr "Lift up", Names.fighter(self.downId), "")
    elseif asking then
        self:say(Keys.name(PlayerKey.BringBack), tr "Bring back", Names.fighter(asking), tr("{0} coins", self.royale.AskedCoins))
    else
        self:say(Keys.name(PlayerKey.PickUp), tr "Pick up", (Names.weapon(self.item)), "")
    end
end

return Notice
