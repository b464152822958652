local Base = require "view/Base"

-- Tells that the battle goes on without a link, as long as the game looks for the way back.
return Base.new("Lost", "news")
