local Base = require "view/Base"

-- The way back into a battle that goes on without the player.
local Return = Base.new("Return", "dialog")

function Return:shown(mode, map, back, leave)
    self.ui:SetImagePath("picture", "UI/Picture/" .. ExcelData.Map[map].MapName)
    self:write("mode", tr(ExcelData.Match[mode].ModeNameKey))
    self:write("words", tr "Your team keeps your place. If you stay out, the battle counts as lost.")
    local function ends(how)
        return function()
            self:close()
            how()
        end
    end
    self:press("back", ends(back))
    self:press("leave", ends(leave))
end

-- No key reaches what lies behind.
function Return:onKeys() end
function Return:onBack() end

return Return
