-- While the own player is out: who did it, how he comes back, and the view from fighter to fighter.
local Cursor = require "battle/Cursor"
local Match = require "battle/Match"
local Names = require "battle/Names"
local Part = require "battle/Part"
local Watch = Part.new "watching watchname watchwait"

-- Seconds for which the camera stays with the fallen.
local OWN_END, MATES_END = 6, 2
local OTHERS = 3
local KEYS, LEAST_WIDTH = 240, 700 -- the keys on both sides of the name need room, too

function Watch:start()
    self.stay, self.isRoyale = {}, Match.isRoyale()
    self:on(SystemEvent.CHARACTER_ON_NEAR_DEATH, Watch.knockedDown)
    self:on(SystemEvent.CHARACTER_ON_KILLED, Watch.killed)
    self:on(SystemEvent.CHARACTER_ON_CREATE, function(_, id)
        if id == self.now.OwnId then self:finish() end
    end)
    self:on(SystemEvent.BATTLE_ROUND_END, Watch.finish)
    self:on(SystemEvent.ON_SYNC_SNAP_SHOT_CREATE_ALL_FRAME, function() self.hasComeBack = true end)
    self:on(SystemEvent.ON_SHOW_MINIMAP_CHOOSE_POINT, function(_, id, payer)
        if id == self.now.OwnId then return ViewHelper.showView("Landing", payer) end
        if BattleData.Instance:GetPlayerByPvpId(id).Camp == self.now.OwnCamp then ViewHelper.showFlowMsg(tr("{0} is coming back", Names.fighter(id))) end
    end)
    self:on(SystemEvent.ON_DEAD_REPLAY_BEGIN, function() ViewHelper.showView("Replay") end)
    self:on(SystemEvent.ON_DEAD_REPLAY_END, Watch.replayed)
end

-- Back to who did it, for as long as it takes.
function Watch:replayed()
    ViewHelper.closeView("Replay")
    if self.isOut then self:tell(self.kill) end
end

-- What the player has dealt to a rival in this fight. Rivals recover while he lies on the ground, so that counts as it was when he went down.
function Watch:dealtTo(id)
    local rival = ObjManager.Instance:GetCharacterByPvpId(id)
    local dealt = rival and rival.charData.HurtDic[self.now.OwnId] or 0
    return math.max(dealt, id == self.downedBy and self.dealt or 0)
end

function Watch:knockedDown(id, _, attacker)
    if id ~= self.now.OwnId then return end
    self.downedBy = nil
    self.downedBy, self.dealt = attacker, self:dealtTo(attacker)
    -- They would hide that he lies on the ground.
    ViewHelper.closeView("Bag")
    ViewHelper.closeView("Shop")
end

-- Who else has hit him since he last had time to breathe: one shot of his killer may have been enough then.
local function othersOf(kill)
    local others = {}
    for _, uid in ipairs(Lists.of(BattleData.Instance.playerScoreOrders)) do
        local id = BattleData.Instance:GetPlayer(uid).PvpId
        local harm = id ~= kill.killerPvpId and id ~= kill.victimPvpId and kill.hurtDict[id] or 0
        if harm > 0 then others[#others + 1] = { id = id, harm = harm } end
    end
    table.sort(others, function(a, b) return a.harm > b.harm end)
    return Lists.first(others, OTHERS)
end

-- How the player's fight with his killer went. Records and places change while he lies there and watches others.
function Watch:endingOf(kill)
    local id, fell = kill.killerPvpId, kill.position
    local killer, own = self.now:Fighter(id), BattleData.Instance:GetPlayerByPvpId(self.now.OwnId)
    -- Whoever bled to death wants to know of the shot that brought him down.
    local metres = own.atkDownPvpId == id and own.atkDownWeaponId == kill.weaponId and own.atkDownDistance or not killer.Out and math.floor(killer:Away(fell.x, fell.z))
    return { health = killer.Health, metres = metres, took = kill.hurtDict[id] or kill.damage, gave = self:dealtTo(id), others = othersOf(kill) }
end

function Watch:killed(kill)
    local victim = kill.victimPvpId
    if victim == self.now.OwnId then
        -- The last kill of a round has ended it already.
        if HudValues.Read().Round.Over then return end
        self.isOut, self.stay.left = true, not self.isRoyale and not Match.revives() and OWN_END or nil
        self.ending = self:endingOf(kill)
        self:tell(kill)
    elseif self.isOut and victim == self.me.PvpId then
        self.stay.left = MATES_END
    end
end

-- Shows who did it, and the ways on; to whoever fell with a menu open, once he has closed it.
function Watch:tell(kill)
    self.kill, self.waits = kill, Cursor.inMenu()
    if not self.waits and not SyncDeadReplay.isDeadRePlay and not ViewHelper.isOpen("Winner") then ViewHelper.showView("Death", kill, self) end
end

-- Whoever comes back into the battle runs through its past so fast that these screens may still be loading.
function Watch:finish()
    self.isOut, self.stay.left, self.downedBy = false, nil, nil
    ViewHelper.closeView("Death")
    ViewHelper.closeView("Landing")
end

function Watch:canWatch() return (self.round.Running or self.royale.Running) and (self.now.OwnAlive > 0 or self.royale.CampOut) end

-- The next mate who still fights, or the one before, and those who lie only when nobody stands; once the whole camp is out, anybody. 0 for nobody.
function Watch:next(step)
    local now = self.now
    if self.royale.CampOut then return self.royale:NextAlive(self.me.PvpId, step) end
    local count, lying = self:canWatch() and now.MateCount or 0, nil
    for i = 1, count do
        local place = ((self.place or -1) + i * step) % count
        local mate = now:Mate(place)
        if not mate.Out and not mate.Down then
            self.place = place
            return mate.PvpId
        end
        lying = lying or not mate.Out and place or nil
    end
    self.place = lying or self.place
    return lying and now:Mate(lying).PvpId or 0
end

function Watch:turn(step)
    local id = self:next(step)
    if id == 0 then return end
    self.stay.left, self.waits = nil, false
    ViewHelper.closeView("Death")
    CameraManager.Instance:FocusPlayer(ObjManager.Instance:GetCharacterByPvpId(id))
end

-- When the player comes back, in words.
function Watch:outlook()
    if self.isRoyale then return self.royale.CampOut and tr "Space: your result" or self.royale.ReturnChance > 0 and tr "Space: your way back" or tr "Your team fights on" end
    if not Match.revives() then
        return Match.decides(self.round.Number) and tr "This round decides the battle" or tr "You return in the next round"
    end
    local wait = math.ceil(self.round.ReturnWait)
    return wait > 0 and tr("You return in {0}", wait) or tr "You will be back"
end

-- Whoever comes back into the battle while he is out has not heard how he fell.
function Watch:comeBack()
    self.hasComeBack, self.kill = false, {}
    self.isOut = (self.round.Running or self.royale.Running) and self.now:Fighter(self.now.OwnId).Out
end

function Watch:update()
    if self.hasComeBack then self:comeBack() end
    Part.show(self.watching, self.isOut == true and not ViewHelper.isOpen("Death"))
    if not self.isOut or SyncDeadReplay.isDeadRePlay or ViewHelper.isOpen("Winner") then return end
    local turned = self:changed("who", self.me.PvpId)
    if turned and ViewHelper.isOpen("Death") and self.me.PvpId ~= self.now.OwnId then
        -- The rules of some modes go on to a mate by themselves.
        self.stay.left = nil
        ViewHelper.closeView("Death")
    end
    if self.stay.left and not Part.lasts(self.stay) then self:turn(1) end
    if self.waits and not Cursor.inMenu() then self:tell(self.kill) end
    -- The last of the camp has fallen while the player watched him, or chose where to come back.
    if self.isRoyale and not Cursor.inMenu() and self:changed("campOut", self.royale.CampOut) and self.royale.CampOut then
        self.stay.left = nil
        self:tell(self.kill)
    end
    -- Whoever fell while dodging still has his fingers on these keys: they must not wipe away who did it.
    -- Nor must the key that has just closed a menu open it again.
    local reads = not Cursor.inMenu() and not ViewHelper.isOpen("Death")
    if reads and self.read then self:readKeys() end
    self.read = reads
    if self:tells("name", self.me.PvpId) then
        self.watchname.Value = self.me.PvpId == self.now.OwnId and tr "Taken out" or tr("Watching {0}", Names.fighter(self.me.PvpId))
        self.watching.Rect.Size = { x = math.max(self.watchname.Preferred.x + KEYS, LEAST_WIDTH), y = self.watching.Rect.Size.y }
    end
    local chance, wait = self:tells("chance", self.royale.ReturnChance > 0), self:tells("wait", math.ceil(self.round.ReturnWait))
    local round = self:tells("round", self.round.Number)
    if chance or wait or round then self.watchwait.Value = self:outlook() end
end

function Watch:readKeys()
    if Input.Pressed(Key.D) then self:turn(1) elseif Input.Pressed(Key.A) then self:turn(-1) end
    if not self.isRoyale then return end
    if Input.Pressed(Key.Space) then self:tell(self.kill) elseif Input.Pressed(Key.M) then ViewHelper.showView("Map") end
end

return Watch
