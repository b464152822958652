-- What all screens can do. A screen is a module: local Lobby = Base.new("Lobby"), then functions "shown", "onBack" and its own.
local Base = {}
Base.__index = Base

local RISE = 24

-- Layers from back to front: "content", "panel", "top".
function Base.new(name, layer)
    return setmetatable({ name = name, layer = layer or "content", __index = Base }, Base)
end

function Base:open(...)
    self.arguments = table.pack(...)
    if self.node and not LuaUtils.NativeIsNil(self.node) then
        if self.shown then self:shown(...) end
        return
    end
    if self.request then return end
    ViewHelper.opened(self)
    local path = "View/" .. self.name .. "/" .. self.name
    local finished
    local request = GameLuaManager.LoadAsset(path, "Template", function(assets)
        finished = true
        self:build(assets and assets[0])
    end)
    if not finished then self.request = request end
end

function Base:build(template)
    self.request = nil
    if not template then
        DebugLog.LogError("There is no screen " .. self.name)
        ViewHelper.closed(self)
        return
    end
    local node = Utils.AddChild(Node.Find("UIRoot"):Child(self.layer), template)
    self.node = node
    self.ui = Utils.AddMissingComponent(node, "UIItemHelper")
    Utils.AddMissingComponent(node, "LuaBehaviour"):SetLuaTable(self)
    node.Active = true
    DebugLog.Log("Screen " .. self.name)
    self:rise()
    if self.shown then self:shown(table.unpack(self.arguments, 1, self.arguments.n)) end
end

-- Comes up a little while it gets clear.
function Base:rise()
    local group = Utils.AddMissingComponent(self.node, "CanvasGroup")
    local rect = Utils.AddMissingComponent(self.node, "UIRect")
    group.Alpha = 0
    ScriptTween.To(self.node, 0, 100, 0.18, function(n)
        group.Alpha = n / 100
        rect.Offset = { x = 0, y = (n / 100 - 1) * RISE }
    end)
end

function Base:close()
    ViewHelper.closed(self)
    if self.request then
        self.request:Unload()
        self.request = nil
    end
    if self.node then
        EventManager.forget(self)
        self.node:Destroy()
        self.node = nil
    end
end

-- Hears an event until the screen closes.
function Base:on(event, heard)
    EventManager.add(event, self, heard)
end

function Base:_OnDestroy()
    EventManager.forget(self)
    if self.hidden then self:hidden() end
end

-- Calls a function with the screen when a button is pressed.
function Base:press(part, does, value)
    self.ui:BindButton(part, function() does(self, value) end)
end

function Base:part(name) return self.ui:GetComm(name) end
function Base:write(name, text) self.ui:SetText(name, tostring(text)) end
function Base:show(name, shown) self.ui:SetActiveEx(name, shown) end

-- Fills cells from an array; the function gets the parts of the cell, the element and its number.
function Base:fill(name, array, each)
    self.ui:GetComm(name):StartCreate(self, array, function(_, element, node, number)
        each(self, Utils.AddMissingComponent(node, "UIItemHelper"), element, number)
    end)
end

-- Shows one of the cells as the chosen one.
function Base:mark(name, chosen)
    local cells = self.ui:GetComm(name):GetItemList()
    for i = 0, cells.Count - 1 do
        local button = Utils.AddMissingComponent(cells[i], "UIItemHelper"):GetComm("choose")
        button.IsChosen = button == chosen
    end
end

-- A text of the tables in the player's language.
function Base.text(key, ...)
    key = math.tointeger(tonumber(key)) or 0
    if select("#", ...) > 0 then return Localization.Instance:GetFormatText(key, { ... }) end
    return Localization.Instance:GetLocalizedText(key)
end

return Base
