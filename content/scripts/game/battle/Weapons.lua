-- The weapon in the hand with its rounds, and those on the back.
local Names = require "battle/Names"
local Part = require "battle/Part"
local Weapons = Part.new "gun gunkey gunname gunpicture rounds magazine reserve first firstpicture second secondpicture melee meleepicture"

local show, write = Part.show, HudValues.Write

function Weapons:update()
    local now = self.now
    self:showWeapon(self.gun, self.gunpicture, now.WeaponId)
    self:showWeapon(self.first, self.firstpicture, now.FirstGunId)
    self:showWeapon(self.second, self.secondpicture, now.SecondGunId)
    self:showWeapon(self.melee, self.meleepicture, now.MeleeId)
    if self:tells("held", now.WeaponId) then self.gunname.Value = Names.weapon(now.WeaponId) end
    show(self.gunkey, now.Slot > 0)
    write(self.gunkey, now.Slot)

    show(self.rounds, now.HoldsGun)
    write(self.magazine, now.Magazine)
    if self:changed("reserve", now.Reserve) then self.reserve.Value = now.Reserve < 0 and "∞" or tostring(now.Reserve) end
    if self:changed("short", now.ShortOfRounds) then self.magazine.Color = now.ShortOfRounds and Colour.Red or Colour.Ink end
end

function Weapons:showWeapon(plate, picture, id)
    if not self:changed(plate, id) then return end
    show(plate, id ~= 0)
    picture:SetImagePath((select(2, Names.weapon(id))))
end

return Weapons
