local Base = require "view/Base"
local Match = require "battle/Match"
local Names = require "battle/Names"
local Return = require "battle/royale/Return"

-- Who took the player out, with what, and how he comes back. The view behind it turns to the killer.
local Death = Base.new("Death", "panel")

function Death:shown(kill, watch)
    self.watch, self.outlook, self.watchButton, self.wait = watch, self:part("nexttext"), self:part("watch"), nil
    self.camera, self.isRoyale = CameraManager.Instance, Match.isRoyale()
    self:show("rounds", not self.isRoyale)
    self:show("royale", self.isRoyale)
    self:press("watch", function() watch:turn(1) end)
    self:press("leave", Flow.askToLeave)
    local killer = kill.killerPvpId ~= kill.victimPvpId and BattleData.Instance:GetPlayerByPvpId(kill.killerPvpId)
    self.killerId = killer and killer.PvpId
    self:show("killer", killer and true or false)
    self:write("by", killer and tr("by {0}", Names.fighter(killer.PvpId)) or tr "Out by yourself")
    if killer then self:showKiller(kill, killer) end
    self.returning = self.isRoyale and Return.new(self)
    Utils.AddMissingComponent(self.node, "LuaUpdateBehavior"):SetLuaTable(self)
    self:Update()
end

function Death:showKiller(kill, killer)
    local fighter, fell = self.watch.now:Fighter(killer.PvpId), kill.position
    self:write("name", Names.fighter(killer.PvpId))
    self:write("about", tr("{0}, {1} health left", tr(ExcelData.Character[killer.CharacterID].CharNameKey), fighter.Health))
    self.ui:SetImagePath("face", Names.face(killer.CharacterID))

    local weapon, outline = Names.weapon(kill.weaponId)
    local metres = math.floor(math.sqrt((fell.x - fighter.X) ^ 2 + (fell.z - fighter.Z) ^ 2))
    self.ui:SetImagePath("gun", outline)
    self:write("gunname", (weapon == "" or fighter.Out) and weapon or tr("{0}, {1} m", weapon, metres))

    local body = ObjManager.Instance:GetCharacterByPvpId(killer.PvpId)
    local took, gave = kill.hurtDict[killer.PvpId] or kill.damage, body and body.charData.HurtDic[kill.victimPvpId] or 0
    local most = math.max(took, gave, self.watch.me.HealthMax)
    self:part("took").Amount, self:part("gave").Amount = took / most, gave / most
    self:write("tooknumber", took)
    self:write("gavenumber", gave)
end

function Death:Update()
    if self.killerId then self.camera:TurnToKiller(self.killerId) end
    if self.returning then return self.returning:update() end
    LuaUtils.SetObjActive(self.watchButton, self.watch:canWatch())
    local wait = math.ceil(self.watch.round.ReturnWait)
    if wait ~= self.wait then self.wait, self.outlook.Value = wait, self.watch:outlook() end
end

return Death
