local Attention = require "view/Attention"
local Base = require "view/Base"
local Items = require "battle/royale/Items"

-- The bag of a battle royale, which goes on behind it; walking closes it. A click takes, uses or fits; a key drops what the pointer is at.
local Bag = Base.new("Bag", "panel")

local GROUND, SLOTS, HANDS = 7, 16, 2
local EMPTY = { r = Colour.Ink.r, g = Colour.Ink.g, b = Colour.Ink.b, a = 0.22 }
local Kind, Do = GameEnum.ItemType, GameEnum.KeyInput
local PLACES = { { Kind.Scope, "scope" }, { Kind.Muzzle, "muzzle" }, { Kind.Barrel, "barrel" }, { Kind.Underbarrel, "grip" }, { Kind.Magazine, "mag" }, { Kind.Stock, "stock" } }

function Bag:shown()
    self:press("back", Bag.onBack)
    self.royale = HudValues.Read().Royale
    self.attention = Attention.new(function(item) self:point(item) end)
    self:keepUp()
    self:dress()
end

function Bag:_AddListener()
    local function spoil() self.stale = true end
    for _, event in ipairs(Items.CHANGES) do self:on(event, spoil) end
    self:on(SystemEvent.ITEM_ON_PLAYER_TRIGGER, spoil)
    self:on(SystemEvent.NEAR_CHEST_LIST_CHANGE, spoil)
end

-- Many events of one frame change the picture once.
function Bag:Update()
    if not GameLuaManager.MyPlayer then return self:close() end
    if self.stale then self:dress() end
    self.attention:update()
end

function Bag:dress()
    self.player, self.stale = GameLuaManager.MyPlayer, false
    self:point(nil)
    if not self.player then return end
    self.bag = self.player:GetBagPart()
    -- What has just been taken lies here no more.
    HudValues.Read()
    self.attention:forget()
    self:showGround()
    self:showWorn()
    self:showSlots()
    self:showGuns()
end

-- Tiles have no room for words, so the thing that the player looks at is named above.
function Bag:point(item)
    local id = item and item:getItemId()
    self.pointed = item
    self:write("pointedname", id and Items.name(id) or "")
    self:write("pointedabout", id and Items.about(id) or "")
end

-- A tile shows an item, or the sign of what belongs there. A green frame offers to fill it out of the bag.
function Bag:dressTile(cell, item, sign, isLoose, offers)
    local id = item and item:getItemId()
    local tile = cell:GetComm("tile")
    cell:SetImagePath("picture", id and Items.picture(id) or "UI/Sign/" .. sign)
    cell:GetComm("picture").Color = id and Colour.Ink or EMPTY
    cell:GetComm("frame").Edge = id and Items.grade(id) or offers and Colour.Leaf or EMPTY
    tile.Interactable = item ~= nil or offers == true
    if isLoose then self.attention:watch(tile.Node, item) end
end

function Bag:showGround()
    local things = {}
    for place = 1, math.min(self.royale.FindCount, GROUND) do things[place] = self.royale:Find(place - 1) end
    self:show("nothing", #things == 0)
    self:fill("ground", things, function(_, cell, thing)
        local id, count, pvpId = thing.ItemId, thing.Count, thing.PvpId
        Items.dress(cell, id, thing.Fits, count)
        cell:SetText("count", Items.stacks(id) and count > 1 and tostring(count) or "")
        cell:BindButton("take", function() self.player:GetCmdPart():On_KeyState(Do.PickUp, pvpId, 0) end)
    end)
end

function Bag:showWorn()
    local bag = self.bag
    local function row(item) return item and ExcelData.BattleItem[item:getItemId()] end
    local helmet, vest, back = row(bag.curHelmet), row(bag.curArmor), row(bag.curBag)
    local worn = {
        { bag.curHelmet, "helmet", helmet and tr("Head −{0} %", helmet.ReduceDmgRate) or tr "No helmet" },
        { bag.curArmor, "vest", vest and tr("{0} armour", vest.ArmorHp) or tr "No armour" },
        { bag.curBag, "bag", back and tr("+{0} slots", back.Volume) or tr "No bag" },
    }
    for place = 1, #worn do worn[place].place = place end
    self:fill("worn", worn, function(_, cell, piece)
        self:dressTile(cell, piece[1], piece[2], piece[1] ~= nil)
        cell:SetText("word", piece[3])
    end)
end

function Bag:showSlots()
    local items, used, slots = self.bag.itemBag, 0, {}
    for place = 1, SLOTS do
        local item = place <= items.Count and items[place - 1] or nil
        slots[place] = { item = item, locked = place > items.Count }
        if item then used = used + 1 end
    end
    self:write("room", tr("{0} of {1}", used, items.Count))
    self:fill("slots", slots, function(_, cell, slot)
        local item = slot.item
        self:dressTile(cell, item, "plus", item ~= nil)
        cell:SetActiveEx("picture", item ~= nil)
        cell:SetActiveEx("locked", slot.locked)
        cell:SetText("count", item and item:getItemCount() > 1 and tostring(item:getItemCount()) or "")
        cell:BindButton("tile", function() self:use(item) end)
    end)
end

-- What can be taken off a place of a gun; its own sight can't.
local function fittedTo(gun, kind)
    local part = gun.SlotSystem:GetSlotByType(kind)
    return part and part:getItemPvpId() ~= 0 and part or nil
end

-- Uses what helps, and fits what belongs to a gun: if it can, to one that has nothing there.
function Bag:use(item)
    local id, commands = item:getItemId(), self.player:GetCmdPart()
    if not ExcelData.SlotProperties[id] then return commands:On_KeyStateClientFirst(Do.UseItem, item:getItemPvpId(), id) end
    local chosen, isFree
    for hand = 1, HANDS do
        local gun = Items.gun(hand)
        if gun and not isFree and BagPart.IsCanUseSlot(gun:getItemId(), id) then
            isFree = not fittedTo(gun, ExcelData.SlotProperties[id].SlotType)
            if isFree or not chosen then chosen = hand end
        end
    end
    if chosen then self:fit(item, chosen) end
end

function Bag:fit(item, hand)
    self.player:GetCmdPart():On_BagOperation(GameEnum.BagOperationType.EquipScope, item:getItemPvpId(), hand, 0)
end

-- The best thing in the bag for this place of a gun.
function Bag:bestFor(gun, kind)
    local best, quality
    for place = 0, self.bag.itemBag.Count - 1 do
        local item = self.bag.itemBag[place]
        local row = item and ExcelData.SlotProperties[item:getItemId()]
        if row and row.SlotType == kind and BagPart.IsCanUseSlot(gun, row.Id) and (not best or row.Quality > quality) then best, quality = item, row.Quality end
    end
    return best
end

function Bag:showGuns()
    local guns = {}
    for hand = 1, HANDS do guns[hand] = { gun = Items.gun(hand) } end
    self:fill("guns", guns, function(_, cell, entry, hand)
        local gun = entry.gun
        local id = gun and gun:getItemId()
        cell:SetText("key_text", tostring(hand))
        cell:SetText("name", gun and Items.name(id) or tr "No gun")
        cell:SetText("kind", gun and Items.class(id) or tr "Free for the next one")
        cell:SetActiveEx("picture", gun ~= nil)
        cell:SetActiveEx("parts", gun ~= nil)
        cell:SetText("rounds", gun and tostring(gun.gunD.CurrentMagzine) or "")
        cell:SetText("reserve", gun and tostring(self.bag:GetBagMagazineByPos(hand)) or "")
        if not gun then return end
        self.attention:watch(cell:GetComm("held").Node, gun)
        cell:SetImagePath("picture", Items.picture(id))
        self:showParts(cell:GetComm("parts"), gun, id, hand)
    end)
end

-- The places that a gun has, with what fills them. Pressing a free one fills it out of the bag.
function Bag:showParts(list, gun, id, hand)
    local fits, places, row = {}, {}, ExcelData.BrWeaponSlot[id]
    for _, parts in ipairs { row.Muzzle, row.Optic, row.Stock, row.Ammunition, row.Specialparts } do
        for _, part in ipairs(parts) do fits[ExcelData.SlotProperties[part].SlotType] = true end
    end
    for _, place in ipairs(PLACES) do
        if fits[place[1]] then places[#places + 1] = place end
    end
    list:StartCreate(self, places, function(_, place, node)
        local cell, fitted = Base.partsOf(node), fittedTo(gun, place[1])
        local spare = not fitted and self:bestFor(id, place[1]) or nil
        self:dressTile(cell, gun.SlotSystem:GetSlotByType(place[1]), place[2], fitted ~= nil, spare ~= nil)
        cell:BindButton("tile", function()
            if fitted then self:takeOff(fitted) elseif spare then self:fit(spare, hand) else Sound.refuse() end
        end)
    end)
end

-- Back into the bag, if there is room.
function Bag:takeOff(part)
    local items = self.bag.itemBag
    for slot = 0, items.Count - 1 do
        if not items[slot] then
            return self.player:GetCmdPart():On_BagOperation(GameEnum.BagOperationType.RemoveScope, part:getItemPvpId(), slot, 0)
        end
    end
    Sound.refuse()
end

function Bag:onKeys()
    self:shortcut(PlayerKeys.Of(PlayerKey.Bag), Bag.onBack)
    local item = self.pointed
    if not item or not PlayerKeys.IsPressed(PlayerKey.Drop) then return end
    self.player:GetCmdPart():On_KeyState(Do.DropItem, Items.isGun(item:getItemId()) and 0 or 1, item:getItemPvpId())
    -- What moves up into its place is not meant by the next press.
    self.attention:lookAway()
end

function Bag:onBack() self:close() end

return Bag
