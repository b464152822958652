local Choice = require "view/Choice"

-- A cell of the settings' list. Cells are used again, so each listens once and looks up which row it shows now.
local Row = {}
Row.__index = Row

local SLIDER_STEP = 5
local CHOICES_WIDTH, WIDEST_CHOICE, CHOICE_HEIGHT, OVERLAP = 680, 300, 72, 6

-- "changed" is called after the player has changed the setting.
function Row.new(cell, changed)
    local self = setmetatable({ cell = cell, changed = changed }, Row)
    Utils.ToggleAddlistener(cell:GetComm("switch"), function(on) self:set(on) end, false)
    Utils.SliderAddlistener(cell:GetComm("slider"), function(value) self:set(math.floor(value)) end)
    cell:BindButton("mute", function()
        self.row.setting.mute(not self.row.setting.isMute())
        self.changed()
    end)
    return self
end

function Row:set(value)
    if self.showing then return end
    self.row.setting.set(value)
    self.changed()
end

function Row:take(row)
    local cell, setting = self.cell, row.setting
    self.row, self.choice = row, nil
    cell:SetText("label", row.name)
    cell:SetActiveEx("choices", row.labels ~= nil)
    cell:SetActiveEx("measure", setting.low ~= nil)
    cell:SetActiveEx("mute", setting.mute ~= nil)
    cell:SetActiveEx("switch", not row.labels and not setting.low)
    if row.labels then self:offer(setting.values, row.labels) end
    self:show()
end

function Row:offer(values, labels)
    local grid = self.cell:GetComm("choices")
    local layout = Utils.AddMissingComponent(grid.Node, "GridLayout")
    local step = math.min(CHOICES_WIDTH / #values, WIDEST_CHOICE)
    layout.Cell = { x = step + OVERLAP, y = CHOICE_HEIGHT }
    layout.Rect.Size = { x = step * #values + OVERLAP, y = CHOICE_HEIGHT }
    self.choice = Choice.new(grid, values, function(cell, value)
        cell:SetText("choose_text", labels[Lists.indexOf(values, value)])
    end, function(value) self:set(value) end)
end

-- Widgets tell of every new value, also of those that are only shown here.
function Row:show()
    local cell, setting = self.cell, self.row.setting
    local value = setting.get()
    self.showing = true
    if self.choice then
        self.choice:mark(value)
    elseif setting.low then
        local slider = cell:GetComm("slider")
        slider.Low, slider.High, slider.Step = math.ceil(setting.low / SLIDER_STEP) * SLIDER_STEP, setting.high, SLIDER_STEP
        slider.Value = value
        cell:SetText("value", tostring(value))
        if setting.mute then cell:SetImagePath("mute_icon", setting.isMute() and "UI/Sign/mute" or "UI/Sign/sound") end
    else
        local switch = cell:GetComm("switch")
        switch.On, switch.Interactable = value, Row.isOffered(self.row)
    end
    self.showing = false
end

function Row.isOffered(row) return not row.setting.offered or row.setting.offered() end

return Row
