local Base = require "view/Base"

-- Tells that the battle goes on without a link, and how the way back goes.
local Lost = Base.new("Lost", "news")

local TRIES = 3

function Lost:shown(try)
    self:write("words", tr("Your fighter holds his ground. Trying again, {0} of {1}", try, TRIES))
end

return Lost
