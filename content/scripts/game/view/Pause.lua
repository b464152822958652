local Base = require "view/Base"

-- Escape in a battle. The battle goes on behind it, so walking closes it.
local Pause = Base.new("Pause", "top")

function Pause:shown()
    LuaEventCenter.luaSendForNative(SystemEvent.ON_UNLOCK_MOUSE)
    self:press("goon", Pause.close)
    self:press("settings", function()
        self:close()
        ViewHelper.showView("Settings")
    end)
    self:press("leave", function()
        ViewHelper.ask(self.text(12442), self.text(12443), self.text(12105), function()
            self:close()
            Flow.leave()
        end)
    end)
    Utils.AddMissingComponent(self.node, "LuaUpdateBehavior"):SetLuaTable(self)
end

function Pause:Update()
    if Input.CursorLocked then self:close() end
end

function Pause:onBack() self:close() end

return Pause
