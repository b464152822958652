-- What all screens can do. A screen is a module: local Lobby = Base.new("Lobby"), then functions "shown", "onBack" and its own.
local Base = {}
Base.__index = Base

local RISE, COMING, GOING = 24, 0.18, 0.12
local FADING_STEPS = 100

-- The program's own loading picture stands until the first screen does, or one would see the bare sky.
local isFirst = true

-- Layers from back to front: "content", "panel", "top", "dialog", "news", "tips".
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
    self.ui = Base.partsOf(node)
    Utils.AddMissingComponent(node, "LuaBehaviour"):SetLuaTable(self)
    node.Active = true
    DebugLog.Log("Screen " .. self.name)
    self:rise()
    if self.shown then self:shown(table.unpack(self.arguments, 1, self.arguments.n)) end
    if isFirst and GameMain.Instance then GameMain.Instance:CloseFirstLoadingView() end
    isFirst = false
end

function Base.partsOf(node) return Utils.AddMissingComponent(node, "UIItemHelper") end

-- Changes the opacity of a node and all below it; "also" hears each new one.
function Base.fade(node, from, to, seconds, also)
    local group = Utils.AddMissingComponent(node, "CanvasGroup")
    group.Alpha = from
    return ScriptTween.To(node, from * FADING_STEPS, to * FADING_STEPS, seconds, function(step)
        group.Alpha = step / FADING_STEPS
        if also then also(group.Alpha) end
    end)
end

-- Comes up a little while it gets clear.
function Base:rise()
    local rect = Utils.AddMissingComponent(self.node, "UIRect")
    self.rising = Base.fade(self.node, 0, 1, COMING, function(alpha) rect.Offset = { x = 0, y = (alpha - 1) * RISE } end)
end

-- What fades away is only a picture: it hears nothing any more, and the screen may be opened anew meanwhile.
function Base:fadeAway(node)
    if self.rising then self.rising:Kill(false) end
    node.Name = "Closed"
    Utils.AddMissingComponent(node, "CanvasGroup").Interactable = false
    Utils.AddMissingComponent(node, "LuaUpdateBehavior").Enabled = false
    Utils.AddMissingComponent(node, "LuaBehaviour"):DestroyNow()
    Base.fade(node, 1, 0, GOING):OnComplete(function() node:Destroy() end)
end

function Base:close()
    ViewHelper.closed(self)
    if self.request then
        self.request:Unload()
        self.request = nil
    end
    if self.node then
        if not LuaUtils.NativeIsNil(self.node) then self:fadeAway(self.node) end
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

-- Calls "Update" in every frame.
function Base:keepUp() Utils.AddMissingComponent(self.node, "LuaUpdateBehavior"):SetLuaTable(self) end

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
        each(self, Base.partsOf(node), element, number)
    end)
end

-- Puts the named widgets into a table.
function Base.fetch(into, ui, names)
    for name in names:gmatch("%S+") do into[name] = ui:GetComm(name) end
    return into
end

-- Makes the cells of a list once, hidden, for what changes all the time; each is a table of its "node" and the named widgets.
function Base:cells(list, count, widgets)
    local cells = {}
    for i = 1, count do cells[i] = {} end
    self:fill(list, cells, function(_, ui, _, i) Base.fetch(cells[i], ui, widgets).node = ui.Node end)
    -- Only now: while a list fills, it takes hidden cells again.
    for _, cell in ipairs(cells) do cell.node.Active = false end
    return cells
end

-- Calls a function with the screen when a key is pressed; for "onKeys".
function Base:shortcut(key, does, value)
    if not Input.Pressed(key) then return end
    Sound.click()
    does(self, value)
end

-- Hands the focus on when its widget goes away; who uses the pointer needs none.
function Base.passFocus(widget)
    if UI.FocusShown then UI.Selected = widget.Node end
end

return Base
