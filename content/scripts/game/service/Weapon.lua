-- The chosen gun and what is on it.
WeaponService = {}

function WeaponService:getUseWeaponId() return Backend.profile().gun end
function WeaponService:getWeaponList() return { Backend.profile().gun } end
function WeaponService:getSlotIdList(id) return {} end

function WeaponService:choose(id)
    Backend.profile().gun = id
    Backend.save()
end

-- Guns without the skins of others.
function WeaponService:all()
    local ids = {}
    for id, row in pairs(ExcelData.GunWp) do
        if type(id) == "number" and row.WeaponLink == id then ids[#ids + 1] = id end
    end
    table.sort(ids)
    return ids
end

-- The places for attachments; what is found in a battle goes there.
function WeaponService:slots(id)
    local signs = {}
    for _, sign in ipairs { "muzzle", "barrel", "scope", "grip", "mag", "stock" } do
        signs[#signs + 1] = { icon = "UI/Sign/" .. sign }
    end
    return signs
end
