local Attention = require "view/Attention"
local Base = require "view/Base"
local Choice = require "view/Choice"
local GunPanel = require "view/loadout/GunPanel"
local Match = require "battle/Match"

-- Another gun of one's own, in a battle, with what it can do. Only who can't be hurt yet gets it at once.
local Guns = Base.new("Guns", "top")

-- In a battle royale guns are found, and First Steps gives them.
function Guns.offered() return not Match.isRoyale() and not Match.isTeaching() end

function Guns:shown()
    self:press("back", Guns.onBack)
    local now = HudValues.Read()
    self:show("later", not (Match.isTraining() or now:Fighter(now.OwnId).Protected))
    local own = BattleData.Instance:GetPlayerByPvpId(GameSceneManager.Instance.MypvpId)
    local guns = Lists.map(Lists.of(own.GunList), function(gun) return gun.WeaponId end)
    local held = own:GetWeaponMain01()
    self.attention = Attention.new(function(id) GunPanel.show(self, id or held) end)
    local choice = Choice.new(self:part("guns"), guns, function(cell, id)
        local row = ExcelData.GunWp[id]
        cell:SetText("name", tr(row.NameKey))
        cell:SetImagePath("picture", row.Icon)
        self.attention:watch(cell.Node, id)
    end, function(id)
        -- Whoever only tries guns keeps his own for the next battle.
        if not Match.isTraining() then WeaponService:choose(ExcelData.GunWp[id].WeaponLink) end
        -- The attachments stay as they are.
        LuaEventCenter.luaSendForNative(SystemEvent.CHARACTER_ON_USEREQUIP_WEAPONSLOT, id, {})
        self:close()
    end):mark(held):deal()
    self.passFocus(choice:button(held))
    GunPanel.show(self, held)
end

function Guns:onKeys() self.attention:update() end

function Guns:onBack() self:close() end

return Guns
