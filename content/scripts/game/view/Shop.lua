local Base = require "view/Base"
local Items = require "battle/royale/Items"

-- The shop that follows everybody through a battle royale. What it offers is drawn for each player.
local Shop = Base.new("Shop", "panel")

local REFRESH_ROW = 38

function Shop:shown()
    self:press("back", Shop.onBack)
    self:press("fresh", function() self:with(function(shop) shop:BuyRefresh() end) end)
    self:write("fresh_text", tr("New goods for {0}", ExcelData.BattleConfig[REFRESH_ROW].Para[1]))
    self:dress()
end

function Shop:_AddListener()
    self:on(SystemEvent.ON_BUY_SHOP_ITEM, Shop.dress)
    self:on(SystemEvent.ON_UPDATE_BAG, Shop.dress)
    self:on(SystemEvent.ON_GAIN_BATTLE_COIN, Shop.dress)
    self:on(SystemEvent.ON_SPEND_BATTLE_COIN, Shop.dress)
end

-- Rounds are shown only to whom they serve.
local function isOffered(id)
    local _, gains = Items.worth(id, true)
    return gains or not Items.isRounds(id)
end

-- What finds no room falls at the buyer's feet.
local function fits(id)
    local player = GameLuaManager.MyPlayer
    return not player or not Items.stacks(id) or player:GetBagPart():HasRoomFor(id)
end

-- Whoever falls meanwhile has no shop.
function Shop:with(does)
    local player = GameLuaManager.MyPlayer
    if player then does(player:GetSteryShopPart(), player.charData) end
end

function Shop:dress()
    -- The shop wants more than the bare price: nobody spends his last coin.
    local coins = HudValues.Read().Royale.Coins
    self:write("coins", coins)
    self.ui:SetButtonActive("fresh", coins > ExcelData.BattleConfig[REFRESH_ROW].Para[1])
    self:with(function(shop, data)
        local wares = Lists.of(data.SteryShopGun)
        for _, id in ipairs(Lists.of(data.SteryShopItem)) do
            if isOffered(id) then wares[#wares + 1] = id end
        end
        self:fill("wares", wares, function(_, cell, id) self:dressWare(cell, id, coins, data.SteryShopIsBuy:Contains(id)) end)
    end)
end

function Shop:dressWare(cell, id, coins, sold)
    local price = ExcelData.StoreShoot[id].Price
    Items.dress(cell, id, fits(id))
    if price == coins and not sold then
        cell:SetText("about", tr "One coin short")
        cell:GetComm("about").Color = Colour.Orange
    end
    cell:SetText("price", tostring(price))
    cell:SetActiveEx("price", not sold)
    cell:SetActiveEx("coin", not sold)
    cell:SetActiveEx("sold", sold)
    cell:SetButtonActive("buy", not sold and price < coins)
    cell:BindButton("buy", function() self:with(function(shop) shop:BuyItem(id) end) end)
end

function Shop:onBack() self:close() end
function Shop:onKeys() self:shortcut(PlayerKeys.Of(PlayerKey.Shop), Shop.onBack) end

return Shop
