-- Opens screens by name, one at a time on each layer, and shows short messages. News stand side by side.
ViewHelper = {}

local open = {} -- from back to front
local keys

local function module(name)
    return require("view/" .. name)
end

-- Closes what a screen replaces: all others of its layer.
function ViewHelper.showView(name, ...)
    local screen = module(name)
    for i = #open, 1, -1 do
        if open[i].layer == screen.layer and open[i] ~= screen and screen.layer ~= "news" then open[i]:close() end
    end
    screen:open(...)
end

-- Clears a layer, such as "content" when a battle begins.
function ViewHelper.closeLayer(layer)
    for i = #open, 1, -1 do
        if open[i].layer == layer then open[i]:close() end
    end
end

function ViewHelper.closeView(name)
    module(name):close()
end

function ViewHelper.isOpen(name)
    for _, screen in ipairs(open) do
        if screen.name == name then return true end
    end
    return false
end

-- Whether a screen was opened that can't be seen yet.
function ViewHelper.isAnyComing()
    for _, screen in ipairs(open) do
        if not screen.node then return true end
    end
    return false
end

function ViewHelper.showFlowMsg(text)
    ViewHelper.showView("Tips", text)
end

-- Asks before something that can't be taken back. The safe answer has the focus.
function ViewHelper.ask(title, text, yes, done, no)
    ViewHelper.showView("Dialog", title, text, yes, done, no)
end

function ViewHelper.askToQuit()
    ViewHelper.ask(tr "Leave the game?", tr "Your loadout and your settings are kept.", tr "Leave", App.Quit, tr "Stay")
end

local function depth(screen) return Node.Find("UIRoot"):Child(screen.layer).Index end

-- What opens on a layer further back, as the replay of a fall does while somebody pauses, gets no keys before those in front of it.
function ViewHelper.opened(screen)
    ViewHelper.closed(screen)
    local place = #open + 1
    while place > 1 and depth(open[place - 1]) > depth(screen) do place = place - 1 end
    table.insert(open, place, screen)
    screen.openedIn = Time.FrameCount
end

function ViewHelper.closed(screen)
    for i = #open, 1, -1 do
        if open[i] == screen then table.remove(open, i) end
    end
end

-- Escape goes to the foremost screen that wants it, other keys only to the very first.
local function Update()
    if PlayerKeys.IsPressed(PlayerKey.FullScreen) then SettingService.fullScreen.set(not App.FullScreen) end
    VoiceService.hold(PlayerKeys.IsHeld(PlayerKey.Speak))
    local back = PlayerKeys.IsPressed(PlayerKey.Menu)
    for i = #open, 1, -1 do
        local screen = open[i]
        -- One that is still loading keeps the keys from those behind it, but can't answer yet; and the key that has just opened it must not close it.
        if (screen.onBack or screen.onKeys) and (not screen.node or screen.openedIn == Time.FrameCount) then return end
        if back and screen.onBack then
            Sound.back()
            screen:onBack()
            return
        end
        if screen.onKeys then
            screen:onKeys()
            return
        end
    end
end

function ViewHelper.start()
    EventManager.add(SystemEvent.ON_SHOW_TIPS, ViewHelper, function(_, text) ViewHelper.showFlowMsg(text) end)
    -- Wherever the player is by then.
    EventManager.add(SystemEvent.ON_ASSET_DOWNLOAD_COMPLETE, ViewHelper, function(_, _, isThere)
        if not isThere then ViewHelper.showFlowMsg(tr "The download broke off. Check your connection and try again.") end
    end)
    -- From here on the title screen tells the version.
    Node.Find("UIRoot"):Child("top/Text").Active = false
    keys = { Update = Update }
    local root = Utils.AddChild(nil)
    root.Name = "Keys"
    root.KeepOnLoad = true
    keys.node = root
    Utils.AddMissingComponent(root, "LuaUpdateBehavior"):SetLuaTable(keys)
end

function ViewHelper.stop()
    for i = #open, 1, -1 do open[i]:close() end
    if keys then keys.node:Destroy() end
    keys = nil
end
