-- Life, armour, stamina, skills and weapons of whoever is watched; another picture while he is down.
local Names = require "battle/Names"
local Body = {}

local LOW = 35
local RED, INK, EDGE, GOLD = { r = 1, g = 0.48, b = 0.35, a = 1 }, { r = 1, g = 0.98, b = 0.94, a = 1 },
    { r = 1, g = 0.98, b = 0.94, a = 0.28 }, { r = 1, g = 0.77, b = 0.36, a = 1 }
local LOSS_RATE, LOSS_WAIT = 0.5, 0.4

local widgets = {
    "worn", "armour", "armournumber", "health", "healthnumber", "lifesign", "lost", "stamina", "skill", "skillload", "skillsign", "skillwait",
    "ultimate", "ultimateload", "ultimatesign", "ultimatewait", "gun", "gunkey", "gunname", "gunpicture", "magazine", "reserve", "gunsign",
    "other", "otherkey", "otherpicture", "melee", "meleepicture", "fighting", "blood", "down", "downnumber", "downlife", "helper", "helping", "helped", "helpwait",
}
local show, write = LuaMiniMapHelper.SetNodeActive, HudValues.Write

function Body:start()
    for _, name in ipairs(widgets) do self[name] = self.hud:part(name) end
    self.lostShare, self.lostWait, self.pulse = 1, 0, 0
    self.hud:on(SystemEvent.ON_BERESCUED_STATE, function(_, helped) self.help = helped and 0 or nil end)
end

function Body:update(now)
    local me = now.Me
    local up = now.Present and not me.Out
    show(self.fighting.Node, up and not me.Down)
    show(self.down.Node, up and me.Down)
    show(self.blood.Node, up and me.Down)
    if not up then return end
    if me.Down then
        self:showDown(now, me)
        return
    end
    self:showLife(now, me)
    self:showSkills(now)
    self:showWeapons(now)
end

function Body:showLife(now, me)
    local share = me.Health / math.max(me.HealthMax, 1)
    self.health.Amount = share
    write(self.healthnumber, me.Health)
    show(self.worn.Node, me.ArmourMax > 0)
    self.armour.Amount = me.Armour / math.max(me.ArmourMax, 1)
    write(self.armournumber, me.Armour)
    self.stamina.Amount = now.Stamina

    -- What was lost stays red for a moment.
    if share ~= self.share then
        if share < (self.share or 1) then self.lostWait = LOSS_WAIT end
        self.share = share
    end
    if self.lostWait > 0 then
        self.lostWait = self.lostWait - Time.Delta
    elseif self.lostShare ~= share then
        self.lostShare = math.max(self.lostShare - LOSS_RATE * Time.Delta, share)
    end
    self.lost.Amount = math.max(self.lostShare, share)

    local low = me.Health < LOW
    if low ~= self.low then
        self.low = low
        local colour = low and RED or INK
        self.health.Color, self.healthnumber.Color, self.lifesign.Color = colour, colour, colour
    end
    if low then
        self.pulse = (self.pulse + Time.Delta) % 1
        LuaUtils.SetLocalScale(self.lifesign, 1 + 0.15 * math.abs(self.pulse * 2 - 1), 1 + 0.15 * math.abs(self.pulse * 2 - 1), 1)
    end
end

local function skillSign(id)
    local row = ExcelData.Skill[id]
    if row then return row.ShowIcon end
    row = ExcelData.PassiveSkill[id]
    return row and row.SkillShowIcon
end

function Body:showSkills(now)
    if now.SkillId ~= self.skillId then
        self.skillId = now.SkillId
        self.skillsign:SetImagePath(skillSign(now.SkillId))
    end
    if now.UltimateId ~= self.ultimateId then
        self.ultimateId = now.UltimateId
        self.ultimatesign:SetImagePath(skillSign(now.UltimateId))
    end
    local waits = now.SkillWait > 0 and not now.SkillWorks
    show(self.skillwait.Node, waits)
    show(self.skillsign.Node, not waits)
    if waits then write(self.skillwait, math.ceil(now.SkillWait)) end
    self.skillload.Amount = now.SkillShare
    if waits ~= self.skillWaits then
        self.skillWaits = waits
        self.skill.Edge = waits and EDGE or INK
    end

    local charges = now.Charge < 1
    show(self.ultimatewait.Node, charges)
    show(self.ultimatesign.Node, not charges)
    if charges then write(self.ultimatewait, math.floor(now.Charge * 100)) end
    self.ultimateload.Amount = now.Charge
    if charges ~= self.ultimateCharges then
        self.ultimateCharges = charges
        self.ultimate.Edge = charges and EDGE or GOLD
        self.ultimatesign.Color = charges and INK or GOLD
    end
end

local function weaponRow(id) return ExcelData.GunWp[id] or ExcelData.GunWp[id // 1000 * 1000] end
local function weaponSign(id)
    local row = weaponRow(id)
    return row and row.Icon or "UI/Icon/" .. id
end

function Body:showWeapons(now)
    show(self.gun.Node, now.WeaponId ~= 0)
    if now.WeaponId ~= self.weaponId or now.Slot ~= self.slot then
        self.weaponId, self.slot = now.WeaponId, now.Slot
        if now.WeaponId ~= 0 then
            local row = weaponRow(now.WeaponId)
            self.gunname.Value = row and self.hud.text(row.NameKey) or ""
            self.gunkey.Value = now.Slot > 0 and tostring(now.Slot) or ""
            self.gunpicture:SetImagePath(weaponSign(now.WeaponId))
        end
    end
    show(self.magazine.Node, now.HoldsGun)
    show(self.reserve.Node, now.HoldsGun)
    show(self.gunsign.Node, now.HoldsGun)
    if now.HoldsGun then
        write(self.magazine, now.Magazine)
        write(self.reserve, now.Reserve)
        local short = now.Magazine * 4 <= now.MagazineSize
        if short ~= self.short then
            self.short = short
            self.magazine.Color = short and RED or INK
        end
    end
    show(self.other.Node, now.OtherGunId ~= 0)
    if now.OtherGunId ~= self.otherId then
        self.otherId = now.OtherGunId
        if now.OtherGunId ~= 0 then
            self.otherpicture:SetImagePath(weaponSign(now.OtherGunId))
            write(self.otherkey, now.OtherGunSlot)
        end
    end
    show(self.melee.Node, now.MeleeId ~= 0)
    if now.MeleeId ~= self.meleeId then
        self.meleeId = now.MeleeId
        if now.MeleeId ~= 0 then self.meleepicture:SetImagePath("UI/Icon/" .. now.MeleeId) end
    end
end

-- Seconds that lifting somebody up takes.
local LIFT = 5

function Body:showDown(now, me)
    write(self.downnumber, me.Health)
    self.downlife.Amount = me.Health / math.max(me.HealthMax, 1)
    show(self.helping.Node, self.help ~= nil)
    if self.help then
        self.help = math.min(self.help + Time.Delta, LIFT)
        self.helped.Sweep = 360 * self.help / LIFT
        write(self.helpwait, math.ceil(LIFT - self.help))
    end
    local nearest, away
    for i = 0, now.MateCount - 1 do
        local mate = now:Mate(i)
        if not mate.Out and not mate.Down then
            local d = (mate.X - me.X) ^ 2 + (mate.Z - me.Z) ^ 2
            if not away or d < away then nearest, away = mate, d end
        end
    end
    local metres = nearest and math.floor(math.sqrt(away)) or -1
    local who = nearest and nearest.PvpId or 0
    if metres ~= self.metres or who ~= self.who or (self.help ~= nil) ~= self.wasHelped then
        self.metres, self.who, self.wasHelped = metres, who, self.help ~= nil
        self.helper.Value = not nearest and self.hud.text(12433)
            or self.help and self.hud.text(12431, Names.byId(who))
            or self.hud.text(12432, Names.byId(who), metres)
    end
end

return Body
