local Attention = require "view/Attention"
local Choice = require "view/Choice"
local GunPanel = require "view/loadout/GunPanel"

-- The fighter's skills, and his gun. While a slot of the gun is open, what fits it takes the place of the guns.
local FighterTab = { part = "fightertab" }

function FighterTab.title() return tr "Fighter" end

local function dressSkill(_, cell, skill)
    cell:SetImagePath("sign", skill.icon)
    cell:GetComm("sign").Color = skill.colour
    cell:GetComm("frame").Edge = skill.colour
    cell:SetText("title", skill.name)
    cell:SetActiveEx("key", skill.key ~= nil)
    cell:SetText("key_text", skill.key or "")
    cell:SetText("when", skill.when)
    cell:SetText("info", skill.info)
end

local function dressGun(cell, gun)
    cell:SetText("name", tr(ExcelData.GunWp[gun].NameKey))
    cell:SetImagePath("picture", ExcelData.GunWp[WeaponService:finish(gun)].Icon)
end

function FighterTab:show(screen)
    self.screen = screen
    local id = CharacterService:getCharacter()
    local row = ExcelData.Character[id]
    screen:write("name", tr(row.CharNameKey))
    screen:write("health", row.HP)
    screen:write("armour", tr("{0} %", ExcelData.CharArmor[row.ArmorType].DecReduction))
    screen:write("position", tr(row.CharTitleKey))
    screen:fill("skills", CharacterService:skills(id), dressSkill)

    self.attention = Attention.new(function(tried) GunPanel.show(screen, WeaponService:getUseWeaponId(), self.slot, tried) end)
    self.slots = Choice.new(screen:part("slots"), WeaponService.SLOTS, GunPanel.dressSlot, function(slot)
        if slot == self.slot then self:stepBack() else self:open(slot) end
    end)
    Choice.new(screen:part("guns"), WeaponService:all(), dressGun, function(gun)
        WeaponService:choose(gun)
        self:changed()
    end):mark(WeaponService:gun())
    self:open(nil)
end

function FighterTab:changed()
    Stage.dress()
    self.slots:redress()
    GunPanel.show(self.screen, WeaponService:getUseWeaponId())
end

-- No slot brings the guns back.
function FighterTab:open(slot)
    self.slot = slot
    self.slots:mark(slot)
    self.attention:forget()
    self.screen:show("guns", slot == nil)
    self.screen:show("attachments", slot ~= nil)
    GunPanel.show(self.screen, WeaponService:getUseWeaponId())
    if not slot then return end

    local gun = WeaponService:gun()
    local fitted = WeaponService:attachment(gun, slot)
    local offered = Choice.new(self.screen:part("attachments"), WeaponService:attachments(gun, slot), function(cell, id)
        GunPanel.dressAttachment(cell, slot, id)
        self.attention:watch(cell.Node, id)
    end, function(id)
        WeaponService:fit(gun, slot, id)
        self:stepBack()
        self:changed()
    end):mark(fitted):deal()
    self.screen.passFocus(offered:button(fitted))
end

function FighterTab:update() self.attention:update() end

-- Closes the open slot; false when there is none.
function FighterTab:stepBack()
    if not self.slot then return false end
    self.screen.passFocus(self.slots:button(self.slot))
    self:open(nil)
    return true
end

return FighterTab
