-- What all parts of the HUD can do. A part is a module: local Life = Part.new "health stamina", naming the widgets that become its fields;
-- then "start", "speak" for words that stay, also when the language has changed, and "update" for every frame. It reads the battle from self.now and the watched fighter from self.me.
local Base = require "view/Base"
local Part = {}
Part.__index = Part

Part.show = LuaUtils.SetObjActive

local MESSAGE = 90

function Part.new(widgets)
    local kind = setmetatable({ widgets = widgets }, Part)
    kind.__index = kind
    return kind
end

-- Whatever crosses from the game in every frame must be held here, or each crossing would make garbage.
function Part:make(hud, now)
    local part = setmetatable({ hud = hud, now = now, me = now.Watched, round = now.Round, royale = now.Royale, seen = {}, said = {} }, self)
    Base.fetch(part, hud.ui, self.widgets)
    if part.start then part:start() end
    if part.speak then part:speak() end
    return part
end

function Part:on(event, heard)
    self.hud:on(event, function(_, ...) heard(self, ...) end)
end

-- As "on", for what is only news: nobody wants to read afterwards what he has missed, unless his line stood still for a moment.
function Part:hear(event, heard)
    self:on(event, function(...)
        if not GameHelper.IsFastPlay() then heard(...) end
    end)
end

-- True when a value differs from the one given last under this key.
function Part:changed(key, value)
    if self.seen[key] == value then return false end
    self.seen[key] = value
    return true
end

-- As "changed", for what is told in words: they are also written anew in another language.
function Part:tells(key, value)
    if self.said[key] == value then return false end
    self.said[key] = value
    return true
end

function Part:translate()
    self.said = {}
    if self.speak then self:speak() end
end

-- Large words stand lower while a short message takes their upper edge.
function Part:makeRoom(words)
    local lower = ViewHelper.isOpen("Tips") or nil
    if not self:changed(words, lower) then return end
    local rect = words.Rect
    rect.Offset = { x = rect.Offset.x, y = rect.Offset.y + (lower and -MESSAGE or MESSAGE) }
end

function Part:cells(...) return self.hud:cells(...) end

-- Of cells that each show one fighter for a while: his own, else the one with the least time left.
function Part.cellFor(cells, id)
    local oldest = cells[1]
    for _, cell in ipairs(cells) do
        if cell.id == id then return cell end
        if (cell.left or 0) < (oldest.left or 0) then oldest = cell end
    end
    oldest.id = id
    return oldest
end

-- Counts down the field "left"; true while there is time.
function Part.lasts(timed)
    if not timed.left then return false end
    timed.left = timed.left > Time.UnscaledDelta and timed.left - Time.UnscaledDelta or nil
    return timed.left ~= nil
end

-- Whether a name that reaches so far to both sides stands clear of the corners of the HUD.
function Part:isFree(name, half)
    for _, corner in ipairs(self.corners) do
        if HudValues.Covers(corner, name, half) then return false end
    end
    return true
end

-- Lines up widgets on a plate and makes it as wide as they need. Texts stand for their own width; pictures come as { picture, width }.
function Part.lineUp(plate, margin, gap, widgets)
    local x = margin
    for _, entry in ipairs(widgets) do
        local isText = type(entry) ~= "table"
        local rect, width = (isText and entry or entry[1]).Rect, isText and entry.Preferred.x or entry[2]
        rect.Size = { x = width + 2, y = rect.Size.y }
        rect.Offset = { x = x + width / 2, y = rect.Offset.y }
        if width > 0 then x = x + width + gap end
    end
    plate.Rect.Size = { x = x - gap + margin, y = plate.Rect.Size.y }
end

return Part
