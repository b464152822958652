local Base = require "view/Base"

-- Cells of which one is the chosen one. Each cell has a button "choose".
local Choice = {}
Choice.__index = Choice

local APART, CLEARING = 0.03, 0.18

-- "dress" gets the parts of a cell and its value, "choose" the value that was pressed.
function Choice.new(grid, values, dress, choose)
    local self = setmetatable({ values = values, cells = {}, dress = dress, choose = choose }, Choice)
    grid:StartCreate(self, values, function(_, _, node, number)
        local cell, value = Base.partsOf(node), values[number]
        self.cells[number] = cell
        dress(cell, value)
        cell:BindButton("choose", function()
            self:pick(value)
        end)
    end)
    return self
end

function Choice:pick(value)
    self:mark(value)
    self.choose(value)
end

function Choice:mark(chosen)
    self.chosen = chosen
    for number, cell in ipairs(self.cells) do
        cell:GetComm("choose").IsChosen = self.values[number] == chosen
    end
    return self
end

-- Q and E go to the one before and the next; for "onKeys" of a screen whose tabs these are.
function Choice:turnByKeys()
    local step = Input.Pressed(Key.E) and 1 or Input.Pressed(Key.Q) and -1
    if not step then return end
    Sound.click()
    self:pick(self.values[(Lists.indexOf(self.values, self.chosen) - 1 + step) % #self.values + 1])
end

-- Shows all cells anew; they keep pointer and focus.
function Choice:redress()
    for number, cell in ipairs(self.cells) do self.dress(cell, self.values[number]) end
end

function Choice:button(value) return self.cells[Lists.indexOf(self.values, value)]:GetComm("choose") end

-- Lets the cells appear one after another.
function Choice:deal()
    for number, cell in ipairs(self.cells) do
        Base.fade(cell.Node, 0, 1, CLEARING):Delay((number - 1) * APART)
    end
    return self
end

return Choice
