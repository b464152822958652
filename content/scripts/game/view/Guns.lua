local Base = require "view/Base"
local Choice = require "view/Choice"
local Match = require "battle/Match"

-- Another gun of one's own, in a battle. Only who can't be hurt yet gets it at once.
local Guns = Base.new("Guns", "top")

-- In a battle royale guns are found, and First Steps gives them.
function Guns.offered() return not Match.isRoyale() and not Match.isTeaching() end

function Guns:shown()
    self:press("back", Guns.onBack)
    local now = HudValues.Read()
    self:show("later", not (Match.isTraining() or now:Fighter(now.OwnId).Protected))
    local own = BattleData.Instance:GetPlayerByPvpId(GameSceneManager.Instance.MypvpId)
    local guns = Lists.map(Lists.of(own.GunList), function(gun) return gun.WeaponId end)
    local choice = Choice.new(self:part("guns"), guns, function(cell, id)
        local row = ExcelData.GunWp[id]
        cell:SetText("name", tr(row.NameKey))
        cell:SetImagePath("picture", row.Icon)
    end, function(id)
        -- Whoever only tries guns keeps his own for the next battle.
        if not Match.isTraining() then WeaponService:choose(ExcelData.GunWp[id].WeaponLink) end
        -- The attachments stay as they are.
        LuaEventCenter.luaSendForNative(SystemEvent.CHARACTER_ON_USEREQUIP_WEAPONSLOT, id, {})
        self:close()
    end):mark(own:GetWeaponMain01()):deal()
    self.passFocus(choice:button(choice.chosen))
end

function Guns:onBack() self:close() end

return Guns
