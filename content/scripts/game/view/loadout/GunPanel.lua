-- A gun with its values and slots.
local GunPanel = {}

local FULL_BAR = 100
local EMPTY = { r = Colour.Ink.r, g = Colour.Ink.g, b = Colour.Ink.b, a = 0.3 }

local Kind, Class = GameEnum.ItemType, GameEnum.Weapon_GunType
local SIGNS = {
    [Kind.Muzzle] = "muzzle", [Kind.Barrel] = "barrel", [Kind.Scope] = "scope",
    [Kind.Underbarrel] = "grip", [Kind.Magazine] = "mag", [Kind.Stock] = "stock",
}

local function describe(gun, rounds)
    return ({
        [Class.AR] = tr("Assault rifle, {0} rounds", rounds),
        [Class.DMR] = tr("Marksman rifle, {0} rounds", rounds),
        [Class.SR] = tr("Sniper rifle, {0} rounds", rounds),
        [Class.LMG] = tr("Machine gun, {0} rounds", rounds),
        [Class.SMG] = tr("Submachine gun, {0} rounds", rounds),
        [Class.ShotGun] = tr("Shotgun, {0} shells", rounds),
    })[gun.WeaponType]
end

-- With a slot and an attachment, shows the gun as it would be with that one. What attachments add to a bar is green.
function GunPanel.show(screen, id, slot, tried)
    local gun, attachment = ExcelData.GunWp[id], ExcelData.SlotProperties[tried]
    local bare, fitted = WeaponService:values(id, {}), WeaponService:values(id, WeaponService:getSlotIdList(id, slot, tried))
    screen:write("gunname", tr(gun.NameKey))
    screen:write("gunkind", attachment and tr(attachment.DescribeKey) or describe(gun, fitted.rounds))
    screen.ui:SetImagePath("gunpicture", gun.Icon)
    local bars = { { tr "Damage", "damage" }, { tr "Range", "range" }, { tr "Rate", "rate" }, { tr "Control", "control" }, { tr "Reload", "reload" } }
    screen:fill("values", bars, function(_, cell, bar)
        local label, value = table.unpack(bar)
        cell:SetText("label", label)
        cell:GetComm("bare").Amount = bare[value] / FULL_BAR
        cell:GetComm("gain").Amount = fitted[value] > bare[value] and fitted[value] / FULL_BAR or 0
    end)
end

-- An attachment's picture, or the pale sign of the slot for none.
local function showAttachment(cell, slot, row)
    cell:SetImagePath("picture", row and row.Icon or "UI/Sign/" .. SIGNS[slot])
    cell:GetComm("picture").Color = row and Colour.Ink or EMPTY
end

function GunPanel.dressSlot(cell, slot)
    local row = ExcelData.SlotProperties[WeaponService:attachment(WeaponService:gun(), slot)]
    showAttachment(cell, slot, row)
    cell:SetActiveEx("grade", row ~= nil)
    if row then cell:GetComm("grade").Edge = Colour["Grade" .. row.Quality] end
end

function GunPanel.dressAttachment(cell, slot, id)
    local row = ExcelData.SlotProperties[id]
    showAttachment(cell, slot, row)
    cell:SetText("name", row and tr(row.NameKey) or tr "Nothing")
end

return GunPanel
