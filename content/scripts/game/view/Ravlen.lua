local Base = require "view/Base"
local Stones = require "view/Stones"

-- The stones that the player has brought, and which are awake. The battle goes on behind them, and walking closes them.
local Ravlen = Base.new("Ravlen", "panel")

function Ravlen:shown()
    self:press("back", Ravlen.onBack)
    self:dress()
end

function Ravlen:_AddListener()
    self:on(SystemEvent.ON_RAVLEN_BUFF_ROUND, Ravlen.dress)
end

function Ravlen:dress()
    local player = GameLuaManager.MyPlayer
    if not player then return self:close() end
    local awake, works = player:GetRavlenPart().GetBuffs, player.charData.ravlenWeaponBuffId ~= 0
    if not works then self:write("words", tr "The stones sleep in this mode.") end
    self:fill("places", Stones.IN_WAKING_ORDER, function(_, cell, place, number)
        local wakes = awake[number - 1] ~= nil
        Stones.dress(cell, RavlenService:plan()[place])
        cell:SetText("when", wakes and tr "Awake" or works and Stones.when(place) or "")
        cell:GetComm("when").Color = wakes and Colour.Leaf or Colour.Faint
    end)
end

function Ravlen:onBack() self:close() end
function Ravlen:onKeys() self:shortcut(PlayerKeys.Of(PlayerKey.Ravlen), Ravlen.onBack) end

return Ravlen
