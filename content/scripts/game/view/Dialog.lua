local Base = require "view/Base"

-- A question. Escape and the safe answer close it; only the other one does something.
local Dialog = Base.new("Dialog", "dialog")

function Dialog:shown(title, words, yes, done)
    self:write("title", title)
    self:write("words", words)
    self:write("ok_text", yes)
    self:press("cancel", Dialog.onBack)
    self:press("ok", function()
        self:close()
        done()
    end)
    UI.Selected = self:part("cancel").Node
end

function Dialog:onBack() self:close() end

return Dialog
