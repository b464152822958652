-- What the player owns beside guns.
WarehouseService = {}

function WarehouseService:getShowActionList() return { 1, 2 } end
