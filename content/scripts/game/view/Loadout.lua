local Base = require "view/Base"

-- The choice of fighter and gun.
local Loadout = Base.new("Loadout")

-- How long a full bar is for each value of a gun.
local FULL = 100

-- The fighter stands left of the panels.
local ASIDE = 0.42

function Loadout:shown()
    Stage.show(ASIDE)
    Stage.turnBy(self:part("turnarea"))
    self.profile = Backend.profile()
    self:press("back", Loadout.onBack)
    self:fill("fighters", CharacterService:all(), Loadout.fighterCell)
    self:fill("guns", WeaponService:all(), Loadout.gunCell)
    self:showFighter()
    self:showGun()
end

function Loadout:fighterCell(cell, id)
    local colour = CharacterService:colour(id)
    cell:SetText("name", self.text(ExcelData.Character[id].CharNameKey))
    cell:SetColor("face", colour[1], colour[2], colour[3], 1)
    local button = cell:GetComm("choose")
    button.IsChosen = id == self.profile.character
    button:Bind(function()
        CharacterService:choose(id)
        self:mark("fighters", button)
        self:showFighter()
        Stage.show(ASIDE)
    end)
end

function Loadout:gunCell(cell, id)
    local gun = ExcelData.GunWp[id]
    cell:SetText("name", self.text(gun.NameKey))
    cell:SetImagePath("picture", gun.Icon)
    local button = cell:GetComm("choose")
    button.IsChosen = id == self.profile.gun
    button:Bind(function()
        WeaponService:choose(id)
        self:mark("guns", button)
        self:showGun()
        Stage.show(ASIDE)
    end)
end

function Loadout:showFighter()
    local row = ExcelData.Character[self.profile.character]
    self:write("name", self.text(row.CharNameKey))
    self:write("health", row.HP)
    self:write("armour", self.text(12111, ExcelData.CharArmor[row.ArmorType].DecReduction))
    self:write("position", self.text(row.CharTitleKey))
    self:fill("skilllist", CharacterService:skills(self.profile.character), function(_, cell, skill)
        cell:SetImagePath("sign", skill.icon)
        cell:SetText("title", self.text(skill.name))
        cell:SetText("kind", self.text(skill.kind))
        cell:SetText("info", self.text(skill.info))
    end)
end

function Loadout:showGun()
    local gun = ExcelData.GunWp[self.profile.gun]
    self:write("gunname", self.text(gun.NameKey))
    self:write("gunkind", self.text(12130 + gun.WeaponType - 2010, gun.WeaponMagazine[1]))
    self.ui:SetImagePath("gunpicture", gun.Icon)
    local values = {
        { 12141, gun.DamageDisplay }, { 12142, gun.RangeDisplay }, { 12143, gun.FireSpeedDisplay }, { 12144, gun.StabilityDisplay },
    }
    self:fill("values", values, function(_, cell, value)
        cell:SetText("label", self.text(value[1]))
        cell:GetComm("amount").Amount = value[2] / FULL
    end)
    self:fill("slots", WeaponService:slots(self.profile.gun), function(_, cell, slot)
        cell:SetImagePath("sign", slot.icon)
    end)
end

function Loadout:onBack() ViewHelper.showView("Lobby") end

return Loadout
