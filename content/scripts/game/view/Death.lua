local Base = require "view/Base"
local Names = require "battle/Names"

-- Who took the player out, with what, and when he comes back.
local Death = Base.new("Death", "panel")

local FULL = 200

function Death:shown(kill)
    LuaEventCenter.luaSendForNative(SystemEvent.ON_UNLOCK_MOUSE)
    self:press("watch", function()
        if HudValues.Read().MateCount > 0 and require("view/HUD").watch(1) then self:close() end
    end)
    self:press("leave", function()
        ViewHelper.ask(self.text(12442), self.text(12443), self.text(12105), function()
            self:close()
            Flow.leave()
        end)
    end)
    require("view/HUD").covered = true
    self.wait = self:part("nexttext")
    self:showKiller(kill)
    Utils.AddMissingComponent(self.node, "LuaUpdateBehavior"):SetLuaTable(self)
end

function Death:showKiller(kill)
    local killer = BattleData.Instance:GetPlayerByPvpId(kill.killerPvpId)
    local alone = not killer or kill.killerPvpId == kill.victimPvpId
    self:show("killer", not alone)
    self:write("by", alone and self.text(12457) or self.text(12437, Names.of(killer)))
    if alone then return end
    local row = ExcelData.Character[killer.CharacterID]
    local player = ObjManager.Instance:GetCharacterByPvpId(kill.killerPvpId)
    local health = player and math.max(player.charData.HPCur, 0) or 0
    self:write("name", Names.of(killer))
    self:write("about", row and self.text(12438, self.text(row.CharNameKey), health) or "")
    local c = CharacterService:colour(killer.CharacterID)
    self.ui:SetColor("face", c[1], c[2], c[3], 1)

    local gun = ExcelData.GunWp[kill.weaponId] or ExcelData.GunWp[kill.weaponId // 1000 * 1000]
    self.ui:SetImagePath("gun", gun and gun.Icon or "UI/Sign/skull")
    local there, x, z = HudValues.Place(kill.killerPvpId)
    local metres = there and math.floor(math.sqrt((kill.position.x - x) ^ 2 + (kill.position.z - z) ^ 2)) or 0
    self:write("gunname", gun and self.text(12439, self.text(gun.NameKey), metres) or "")

    local took = kill.hurtDict and kill.hurtDict[kill.killerPvpId] or kill.damage
    local gave = player and player.charData.HurtDic[kill.victimPvpId] or 0
    self:part("took").Amount, self:part("gave").Amount = took / FULL, gave / FULL
    self:write("tooknumber", took)
    self:write("gavenumber", gave)
end

function Death:hidden() require("view/HUD").covered = false end

function Death:Update()
    local wait = math.ceil(HudValues.Read().ReturnWait)
    if wait == self.last then return end
    self.last = wait
    self.wait.Value = wait > 0 and self.text(12440, wait) or self.text(12441)
end

return Death
