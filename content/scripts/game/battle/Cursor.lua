-- Whose the mouse is: the fighter's, unless a menu is open, he has just fallen, or he has freed it himself.
local Part = require "battle/Part"
local Cursor = Part.new ""

local MENUS = { "Dialog", "Settings", "Pause", "Guns", "Map", "Bag", "Shop", "Ravlen", "Landing", "Fighters" }

function Cursor.inMenu()
    for _, menu in ipairs(MENUS) do
        if ViewHelper.isOpen(menu) then return true end
    end
    return false
end

function Cursor.closeMenus()
    for _, menu in ipairs(MENUS) do ViewHelper.closeView(menu) end
end

-- Between two lives no controller may be there to hear the event.
function Cursor.hold(held)
    Input.CursorLocked = held
    LuaEventCenter.luaSendForNative(held and SystemEvent.ON_LOCK_MOUSE or SystemEvent.ON_UNLOCK_MOUSE)
end

-- A player who goes to another window needs his mouse there; whoever went while the map was loading, as soon as the battle is to be seen.
local function pauseWhenLeft()
    if not Flow.isLeft or ViewHelper.isOpen("Loading") then return end
    Flow.isLeft = false
    if not Cursor.inMenu() then ViewHelper.showView("Pause") end
end

function Cursor:update()
    pauseWhenLeft()
    local inMenu, locked = Cursor.inMenu(), Input.CursorLocked
    if self:changed("menu", inMenu) then
        self.freed = false
        Cursor.hold(not inMenu and not ViewHelper.isOpen("Death"))
    elseif inMenu then
        -- The battle goes on behind the menus, and walking takes the cursor back. The fallen can't walk, though he may still try.
        if locked and ViewHelper.isOpen("Landing") then Cursor.hold(false) elseif locked then Cursor.closeMenus() end
    elseif ViewHelper.isOpen("Death") then
        if locked then Cursor.hold(false) end
    else
        -- A click counts when it ends, so that it fires no shot.
        self.freed = not locked and (self.freed or PlayerKeys.IsPressed(PlayerKey.FreeMouse)) and not Input.Clicked
        if not locked and not self.freed then Cursor.hold(true) end
    end
end

return Cursor
