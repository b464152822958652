local Base = require "view/Base"

-- Escape in a battle, which goes on behind it.
local Pause = Base.new("Pause", "top")

function Pause:shown()
    self:press("goon", Pause.close)
    self:press("settings", function()
        self:close()
        ViewHelper.showView("Settings")
    end)
    self:press("leave", Flow.askToLeave)
end

function Pause:onBack() self:close() end

return Pause
