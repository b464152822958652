-- The whole island on a screen of its own: the wheel brings it nearer, dragging moves it, a click names a place.
local Chart = require "battle/Chart"
local Island = {}
Island.__index = Island

local SIDE, WHOLE, NEAREST, NOTCH = 974, 1, 5, 1.25

-- "clicked" gets the place in metres.
function Island.new(screen, clicked)
    local chart = Chart:make(screen, HudValues.Read())
    chart.namesMates = true
    local self = setmetatable({ chart = chart, ground = screen:part("field").Rect, zoom = WHOLE, x = chart.middleX, z = chart.middleZ, clicked = clicked }, Island)
    Utils.AddMissingComponent(self.ground.Node, "LuaPointerBehavior"):SetLuaTable(self)
    Utils.AddMissingComponent(self.ground.Node, "LuaDragBehavior"):SetLuaTable(self)
    return self
end

-- Units of the canvas from the middle of the frame.
function Island:at(pointer)
    local at = self.ground:ToLocal(pointer, nil)
    return at.x, at.y
end

function Island:OnPointerClick(event)
    if not event.Dragging then self.clicked(self.chart:placeAt(self:at(event.Position))) end
end

function Island:OnDrag(event)
    local x1, y1 = self:at(event.Position)
    local x0, y0 = self:at { x = event.Position.x - event.Delta.x, y = event.Position.y - event.Delta.y }
    self.x, self.z = self.chart.x - (x1 - x0) / self.chart.scale, self.chart.z - (y1 - y0) / self.chart.scale
end

-- What is under the pointer stays there.
function Island:turnWheel(notches)
    local x, y = self:at(Input.MousePosition)
    local heldX, heldZ = self.chart:placeAt(x, y)
    self.zoom = math.min(math.max(self.zoom * NOTCH ^ notches, WHOLE), NEAREST)
    local scale = SIDE / self.chart.metres * self.zoom
    self.x, self.z = heldX - x / scale, heldZ - y / scale
end

function Island:update()
    local wheel = Input.Wheel.y
    if wheel ~= 0 and self.chart.scale then self:turnWheel(wheel) end
    self.chart:fit(SIDE, self.chart.metres / self.zoom, true)
    self.chart:centre(self.x, self.z)
    self.chart:update()
end

return Island
