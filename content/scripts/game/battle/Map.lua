-- The small map, north up: the own place in its middle, mates, and rivals who have just fired.
local Map = {}

local show, place = LuaMiniMapHelper.SetNodeActive, LuaMiniMapHelper.SetLocalPosition
local HALF, SHOWN = 135, 64 -- half the window, and how many metres it shows
local HEARD = 1.6
local FOES, MATES = 5, 4

function Map:start()
    local hud = self.hud
    self.map, self.chart, self.arrow = hud:part("map"), hud:part("chart"), hud:part("arrow")
    local row = ExcelData.Map[BattleData.Instance.SceneID]
    show(self.map.Node, row ~= nil and row.MiniMapData ~= nil)
    if not row or not row.MiniMapData then return end
    self.left, self.low, self.metres = row.MiniMapData[1], row.MiniMapData[2], row.MiniMapData[3]
    self.scale = HALF * 2 / SHOWN
    self.chart:SetImagePath(row.MiniMap)
    LuaMiniMapHelper.SetSizeDelta(self.chart.Rect, self.metres * self.scale, self.metres * self.scale)
    self.mates, self.foes = {}, {}
    for i = 1, MATES do self.mates[i] = hud:part("mate" .. i) end
    for i = 1, FOES do self.foes[i] = { sign = hud:part("foe" .. i), left = 0, id = 0 } end
    hud:on(SystemEvent.CHARACTER_GUN_FIRE, function(_, id, camp) self:heard(id, camp) end)
end

function Map:heard(id, camp)
    local me = GameLuaManager.MyPlayer
    if not me or not me.charData or camp == me.charData.camp then return end
    local oldest = self.foes[1]
    for _, foe in ipairs(self.foes) do
        if foe.id == id then
            foe.left = HEARD
            return
        end
        if foe.left < oldest.left then oldest = foe end
    end
    oldest.id, oldest.left = id, HEARD
end

function Map.within(at, from, metres)
    local room = math.max(metres - SHOWN, 0) / 2
    local middle = from + metres / 2
    return math.min(math.max(at, middle - room), middle + room)
end

function Map:update(now)
    if not self.scale or not now.Present then return end
    local scale, half = self.scale, self.metres / 2
    -- The window shows no more of the outside than it must.
    local x, z = self.within(now.Me.X, self.left, self.metres), self.within(now.Me.Z, self.low, self.metres)
    self:put(self.arrow.Node, (now.Me.X - x) * scale, (now.Me.Z - z) * scale)
    place(self.chart.Node, (self.left + half - x) * scale, (self.low + half - z) * scale)
    LuaUtils.SetLocalEulerAngles(self.arrow, 0, 0, -now.Heading)
    for i, sign in ipairs(self.mates) do
        local mate = now:Mate(i - 1)
        show(sign.Node, mate ~= nil and not mate.Out)
        if mate and not mate.Out then self:put(sign.Node, (mate.X - x) * scale, (mate.Z - z) * scale) end
    end
    for _, foe in ipairs(self.foes) do
        if foe.left > 0 then
            foe.left = foe.left - Time.Delta
            local there, fx, fz = HudValues.Place(foe.id)
            show(foe.sign.Node, there and foe.left > 0)
            if there then self:put(foe.sign.Node, (fx - x) * scale, (fz - z) * scale) end
        end
    end
end

-- What lies further away stays at the border.
function Map:put(node, x, y)
    local most = HALF - 10
    place(node, math.min(math.max(x, -most), most), math.min(math.max(y, -most), most))
end

return Map
