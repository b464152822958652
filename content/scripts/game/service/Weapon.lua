-- The chosen gun, its finish and its attachments. A plain gun stands for all its finishes.
WeaponService = { NOTHING = 0 }

local NOTHING = WeaponService.NOTHING
local Kind = GameEnum.ItemType

-- The kinds of attachments, one to a slot.
WeaponService.SLOTS = { Kind.Muzzle, Kind.Barrel, Kind.Scope, Kind.Underbarrel, Kind.Magazine, Kind.Stock }

local function plain(id) return ExcelData.GunWp[id].WeaponLink end

function WeaponService.isPlain(id) return ExcelData.GunWp[id] ~= nil and plain(id) == id end

function WeaponService:all()
    return Lists.keys(ExcelData.GunWp, function(row) return self.isPlain(row.Id) end)
end

function WeaponService:gun() return Backend.profile().gun end
function WeaponService:choose(gun) Backend.set("gun", gun) end

function WeaponService:finishes(gun)
    return Lists.keys(ExcelData.GunWp, function(row) return row.WeaponLink == gun end)
end

function WeaponService:finish(gun) return Lists.pick(self:finishes(gun), Backend.choice("finishes", gun), gun) end
function WeaponService:paint(finish) Backend.choose("finishes", plain(finish), finish) end

function WeaponService:getUseWeaponId() return self:finish(self:gun()) end

function WeaponService:getWeaponList()
    return Lists.map(self:all(), function(gun) return self:finish(gun) end)
end

-- What a slot holds when the player has not chosen: the gun's own sight, else nothing.
local function standard(gun, slot)
    for _, id in ipairs(ExcelData.WeaponSlot[gun].DefultSlot) do
        if ExcelData.SlotProperties[id].SlotType == slot then return id end
    end
    return NOTHING
end

-- What may be chosen for a slot; where the slot may stay empty, that comes first.
function WeaponService:attachments(gun, slot)
    local fitting = ExcelData.WeaponSlot[gun]
    local lists = { fitting.Muzzle, fitting.Optic, fitting.Stock, fitting.Ammunition, ExcelData.BrWeaponSlot[gun].Specialparts }
    local ids = standard(gun, slot) == NOTHING and { NOTHING } or {}
    for _, list in ipairs(lists) do
        for _, id in ipairs(list) do
            if ExcelData.SlotProperties[id].SlotType == slot then ids[#ids + 1] = id end
        end
    end
    return ids
end

function WeaponService:attachment(gun, slot)
    return Lists.pick(self:attachments(gun, slot), Backend.choice("attachments", gun .. "/" .. slot), standard(gun, slot))
end

function WeaponService:fit(gun, slot, id) Backend.choose("attachments", gun .. "/" .. slot, id) end

-- The attachments of a gun; with a slot and an id, as they would be after fitting that one.
function WeaponService:getSlotIdList(gun, triedSlot, tried)
    local ids = {}
    for _, slot in ipairs(self.SLOTS) do
        local id = slot == triedSlot and tried or self:attachment(plain(gun), slot)
        if id ~= NOTHING then ids[#ids + 1] = id end
    end
    return ids
end

-- What menus show of a gun with these attachments: rounds, and five values from 0 to 100.
function WeaponService:values(gun, attachments)
    local function sum(column)
        local all = 0
        for _, id in ipairs(attachments) do all = all + ExcelData.SlotProperties[id][column] end
        return all
    end
    local function factor(column) return 1 + sum(column) / 100 end
    local row = ExcelData.GunWp[gun]
    local unrest = (factor "DeRecoilRateYaw" + factor "DeRecoilRatePitch" + factor "DeMotionAcc") / 3
    return {
        rounds = row.WeaponMagazine[1] + sum "DeMagzine",
        damage = row.DamageDisplay,
        range = row.RangeDisplay * factor "AddFireField",
        rate = row.FireSpeedDisplay,
        control = row.StabilityDisplay / unrest,
        reload = row.ReloadDisplay / factor "DeReloadTime",
    }
end
