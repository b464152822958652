local Base = require "view/Base"

-- A question. Escape and the safe answer close it; only the other one does something.
local Dialog = Base.new("Dialog", "dialog")

local WIDTH, LOWEST, HIGHEST = 901, 440, 700
local LINES_IN_LOWEST, LINE_HEIGHT = 4, 37
-- Lines end before their last word would stand over.
local FILLED_WIDTH = 700

function Dialog:shown(title, words, yes, done, no)
    self:write("title", title)
    self:write("words", words)
    self:write("ok_text", yes)
    self:write("no_text", no or tr "Cancel")
    local lines = math.ceil(self:part("words").Preferred.x / FILLED_WIDTH)
    self:part("box").Rect.Size = { x = WIDTH, y = math.min(LOWEST + math.max(lines - LINES_IN_LOWEST, 0) * LINE_HEIGHT, HIGHEST) }
    self:press("no", Dialog.close)
    self:press("ok", function()
        self:close()
        done()
    end)
    UI.Selected = self:part("no").Node
end

-- No key reaches the screens behind a question.
function Dialog:onKeys() end

function Dialog:onBack() self:close() end

return Dialog
