-- Beside the weapons: what heals, what mends armour, grenades and the bag, each with its key. A key is dark while it would do nothing.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Belt = Part.new "heal healcount mend mendcount throw throwsign throwcount bagtile"

local PALE = 0.4
local show = Part.show

-- Whoever presses a key again while he bandages himself doesn't want to begin anew.
local function use(kind)
    local player = GameLuaManager.MyPlayer
    if player and player.charData.currentUpLayerAction ~= GameEnum.ActionLabel.UseItem then player:GetBagPart():UseDrug(kind) end
end

function Belt:start()
    self:on(SystemEvent.ON_PRESS_USE_ITEM, function(_, heals) use(heals and GameEnum.ItemType.Drug_Healing or GameEnum.ItemType.Drug_Armoring) end)
    self:on(SystemEvent.ON_OPEN_BAG, function() ViewHelper.showView("Bag") end)
    self:on(SystemEvent.ON_OPEN_STERY_STORE, function() ViewHelper.showView("Shop") end)
    show(self.bagtile, Match.isRoyale())
end

function Belt:update()
    local me, royale = self.me, self.royale
    self:tile(self.heal, self.healcount, royale.Healing, me.Health < me.HealthMax)
    self:tile(self.mend, self.mendcount, royale.Mending, me.Armour < me.ArmourMax)
    self:tile(self.throw, self.throwcount, royale.Grenades, true)
    if royale.Grenades == 0 then return end
    if self:changed("grenade", royale.GrenadeId) then self.throwsign:SetImagePath("UI/Sign/" .. royale.GrenadeId) end
    if self.me.PvpId == self.now.OwnId and Input.CursorLocked and PlayerKeys.IsPressed(PlayerKey.Throw) then
        GameLuaManager.MyPlayer:GetBagPart():TurnGrenades()
    end
end

function Belt:tile(plate, number, count, helps)
    show(plate, count > 0)
    HudValues.Write(number, count)
    if self:changed(plate, helps) then plate.Alpha = helps and 1 or PALE end
end

return Belt
