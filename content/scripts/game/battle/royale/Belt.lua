-- Beside the weapons: what heals, what mends armour, grenades and the bag, each with its key. A key is dark while it would do nothing.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Belt = Part.new "heal healcount mend mendcount throw throwsign throwcount bagtile"

local PALE = 0.4
local show = Part.show

-- The least that helps: a scratch isn't worth the first aid case. Whoever presses a key again while he bandages himself doesn't want to begin anew.
function Belt:use(heals)
    local player = GameLuaManager.MyPlayer
    if not player or player.charData.currentUpLayerAction == GameEnum.ActionLabel.UseItem then return end
    -- The first aid case mends armour, too, but who asks for health has that in mind.
    local data = player.charData
    if heals and data.HPCur >= data.HpMax or not heals and data.ShieldCur >= data.ShieldMax then return Sound.refuse() end
    local bag = player:GetBagPart()
    local item = bag:GetItemById(heals and bag:GetHpPriorityRecommend() or bag:GetShieldPriorityRecommend())
    if item then
        player:GetCmdPart():On_KeyStateClientFirst(GameEnum.KeyInput.UseItem, item:getItemPvpId(), item:getItemId())
    elseif (heals and self.royale.Healing or self.royale.Mending) > 0 then
        bag:UseDrug(heals and GameEnum.ItemType.Drug_Healing or GameEnum.ItemType.Drug_Armoring)
    else
        Sound.refuse()
    end
end

function Belt:start()
    self:on(SystemEvent.ON_PRESS_USE_ITEM, Belt.use)
    self:on(SystemEvent.ON_OPEN_BAG, function() ViewHelper.showView("Bag") end)
    self:on(SystemEvent.ON_OPEN_STERY_STORE, function() ViewHelper.showView("Shop") end)
    show(self.bagtile, Match.isRoyale())
end

function Belt:update()
    local me, royale = self.me, self.royale
    self:tile(self.heal, self.healcount, royale.Healing, me.Health < me.HealthMax)
    self:tile(self.mend, self.mendcount, royale.Mending, me.Armour < me.ArmourMax)
    self:tile(self.throw, self.throwcount, royale.Grenades, true)
    local has = royale.Grenades > 0
    if has and self:changed("grenade", royale.GrenadeId) then self.throwsign:SetImagePath("UI/Sign/" .. royale.GrenadeId) end
    if me.PvpId == self.now.OwnId and not me.Out and Input.CursorLocked and PlayerKeys.IsPressed(PlayerKey.Throw) then
        if has then GameLuaManager.MyPlayer:GetBagPart():TurnGrenades() else Sound.refuse() end
    end
end

function Belt:tile(plate, number, count, helps)
    show(plate, count > 0)
    HudValues.Write(number, count)
    if self:changed(plate, helps) then plate.Alpha = helps and 1 or PALE end
end

return Belt
