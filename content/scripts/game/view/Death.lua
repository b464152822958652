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
    local byRing = kill.damageType == GameEnum.DamageType.PoisonCircle
    self:write("by", killer and tr("by {0}", Names.fighter(killer.PvpId)) or byRing and tr "by the ring" or kill.victimPvpId and tr "Out by yourself" or "")
    if killer then self:showKiller(kill, killer) end
    self.returning = self.isRoyale and Return.new(self)
    self:keepUp()
    self:Update()
end

function Death:showKiller(kill, killer)
    local ending, weapon, outline = self.watch.ending, Names.weapon(kill.weaponId)
    self:write("name", Names.fighter(killer.PvpId))
    self:write("about", tr("{0}, {1} health left", tr(ExcelData.Character[killer.CharacterID].CharNameKey), ending.health))
    self.ui:SetImagePath("face", Names.face(killer.CharacterID))
    self.ui:SetImagePath("gun", outline)
    self:write("gunname", weapon ~= "" and ending.metres and tr("{0}, {1} m", weapon, ending.metres) or weapon)

    local most = math.max(ending.took, ending.gave, self.watch.me.HealthMax)
    self:part("took").Amount, self:part("gave").Amount = ending.took / most, ending.gave / most
    self:write("tooknumber", ending.took)
    self:write("gavenumber", ending.gave)
    local others = Lists.map(ending.others, function(other) return ("%s %d"):format(Names.fighter(other.id), other.harm) end)
    self:part("others"):WriteCut(#others > 0 and tr("From others: {0}", table.concat(others, ", ")) or "")
end

function Death:Update()
    if self.killerId then self.camera:TurnToKiller(self.killerId) end
    if self.returning then return self.returning:update() end
    LuaUtils.SetObjActive(self.watchButton, self.watch:canWatch())
    local wait = math.ceil(self.watch.round.ReturnWait)
    if wait ~= self.wait then self.wait, self.outlook.Value = wait, self.watch:outlook() end
end

return Death
