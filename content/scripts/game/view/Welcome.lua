local Base = require "view/Base"

-- Offers First Steps to whoever has never been here.
local Welcome = Base.new("Welcome", "dialog")

function Welcome:shown()
    Backend.set("offered", true)
    self.ui:SetImagePath("picture", "UI/Picture/TrainingMap")
    self:press("no", Welcome.close)
    self:press("learn", function()
        self:close()
        Flow.start(MatchService.FIRST_STEPS)
    end)
end

-- No key reaches what lies behind.
function Welcome:onKeys() end

function Welcome:onBack() self:close() end

return Welcome
