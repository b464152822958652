-- What finds are called, how they look, and what they would bring to the own player, with all that he has already.
local Items = {}

local Kind, Class = GameEnum.ItemType, GameEnum.Weapon_GunType
local HANDS = 2
local GRADES = { [0] = Colour.Grade1, Colour.Grade1, Colour.Grade2, Colour.Grade3, Colour.Grade4 }

-- After these events something may be worth more or less.
Items.CHANGES = {
    SystemEvent.ON_UPDATE_BAG, SystemEvent.ON_BAG_TAKE_ITEM, SystemEvent.ON_BAG_DROP_ITEM, SystemEvent.ON_BAG_USE_ITEM, SystemEvent.ON_EQUIP_WEAPON,
    SystemEvent.ON_SELECT_WEAPON, SystemEvent.ON_ACCESSORIES_CHANGE, SystemEvent.ON_CHANGE_WEAPON_SLOT, SystemEvent.ON_ARMOR_CHANGED, SystemEvent.ON_HELMET_CHANGED,
}

local function row(id) return ExcelData.GunWp[id] or ExcelData.BattleItem[id] or ExcelData.SlotProperties[id] or ExcelData.MeleeWp[id] end
local function kindOf(id) return ExcelData.SlotProperties[id] and Kind.Slot or id // 10000 end

function Items.isGun(id) return ExcelData.GunWp[id] ~= nil end
function Items.isRounds(id) return kindOf(id) == Kind.Bullet end
function Items.name(id) return tr(row(id).NameKey) end
function Items.about(id) return Items.isGun(id) and Items.class(id) or tr(row(id).DescribeKey) end
function Items.picture(id) return row(id).WhiteSilhouette or row(id).Icon end
function Items.grade(id) return GRADES[row(id).Quality] end

-- Worn things come one by one, and so do guns and their parts.
function Items.stacks(id) return ExcelData.BattleItem[id] ~= nil and ExcelData.BattleItem[id].Column > 1 end

function Items.class(id)
    return ({
        [Class.AR] = tr "Assault rifle", [Class.DMR] = tr "Marksman rifle", [Class.SR] = tr "Sniper rifle",
        [Class.LMG] = tr "Machine gun", [Class.SMG] = tr "Submachine gun", [Class.ShotGun] = tr "Shotgun",
    })[ExcelData.GunWp[id].WeaponType]
end

-- The own gun in a hand; nil for none.
function Items.gun(hand)
    local player = GameLuaManager.MyPlayer
    return player and player.weaponSystem:getWeaponByPos(hand)
end

local function ownGunFor(fits)
    for hand = 1, HANDS do
        local gun = Items.gun(hand)
        if gun and fits(gun:getItemId()) then return tr("For your {0}", Items.name(gun:getItemId())), true end
    end
    return tr "Fits none of your guns", false
end

-- Guns replace the one in the hand, so they are compared with that.
local function worthOfGun(id)
    if not Items.gun(1) or not Items.gun(2) then return Items.class(id), true end
    local held = GameLuaManager.MyPlayer.weaponSystem.UseActivePos
    local own = Items.gun(held == 2 and 2 or 1):getItemId()
    if row(id).Quality > row(own).Quality then return tr("Better than your {0}", Items.name(own)), true end
    return Items.class(id), false
end

-- How much more a thing has of something than what is worn.
local function gain(id, worn, field)
    return ExcelData.BattleItem[id][field] - (worn and ExcelData.BattleItem[worn:getItemId()][field] or 0)
end

local function worthOfWorn(amount, words) return amount > 0 and words or tr "Yours is as good", amount > 0 end

-- In a few words what a thing is worth to the player, and whether he gains by it. The count of armour is what it can still take.
function Items.worth(id, fits, count)
    local player, kind = GameLuaManager.MyPlayer, kindOf(id)
    if not player then return "", false end
    if not fits then return tr "No room for it", false end
    if Items.isGun(id) then return worthOfGun(id) end
    local bag = player:GetBagPart()
    if kind == Kind.Armor then
        local armour = (count or row(id).ArmorHp) - player.charData.ShieldCur
        return worthOfWorn(armour, tr("+{0} armour", armour))
    elseif kind == Kind.Helmet then
        local percent = gain(id, bag.curHelmet, "ReduceDmgRate")
        return worthOfWorn(percent, tr("Head {0} % safer", percent))
    elseif kind == Kind.Bag then
        local slots = gain(id, bag.curBag, "Volume")
        return worthOfWorn(slots, tr("+{0} slots", slots))
    end
    if kind == Kind.Bullet then return ownGunFor(function(gun) return ExcelData.GunWp[gun].BulletID == id end) end
    if kind == Kind.Slot then return ownGunFor(function(gun) return BagPart.IsCanUseSlot(gun, id) end) end
    local key = kind == Kind.Hook and PlayerKey.Hook or PlayerKey.Throw
    return ({
        [Kind.Drug_Healing] = tr "Heals", [Kind.Drug_Armoring] = tr "Mends armour", [Kind.Unlimit] = tr "Makes you faster", [Kind.RavlenStone] = tr "Charges your ultimate",
    })[kind] or tr("{0} throws it", Keys.name(key)), true
end

-- Shows an item in a cell of a list: what it is, and what it is worth.
function Items.dress(cell, id, fits, count)
    local words, gains = Items.worth(id, fits, count)
    cell:GetComm("grade").Color = Items.grade(id)
    cell:SetImagePath("picture", Items.picture(id))
    cell:SetText("name", Items.name(id))
    cell:SetText("about", words)
    cell:GetComm("about").Color = gains and Colour.Leaf or Colour.Faint
end

return Items
