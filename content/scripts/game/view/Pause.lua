local Base = require "view/Base"
local Guns = require "view/Guns"
local Match = require "battle/Match"

-- Escape in a battle, which goes on behind it.
local Pause = Base.new("Pause", "top")

function Pause:shown()
    self:press("goon", Pause.close)
    self:press("settings", function()
        self:close()
        ViewHelper.showView("Settings")
    end)
    local hasGuns = Guns.offered()
    self:show("othergun", hasGuns)
    if not hasGuns then self:part("leave").Rect.Offset = self:part("othergun").Rect.Offset end
    self:press("othergun", function()
        self:close()
        ViewHelper.showView("Guns")
    end)
    self:press("leave", Match.isTeaching() and Flow.skipLesson or Flow.askToLeave)
    -- Whoever looks here because something jerks can see whether it's his link or his pictures.
    local pace = tr("Frames a second: {0}", GameLuaManager.GetFPS())
    self:write("pace", GameSettings.IsSingleMode and pace or tr("Delay: {0} ms", GameLuaManager.GetAvgDelay()) .. "   " .. pace)
    self.isOver = nil
    self:keepUp()
    self:Update()
    if Match.isTeaching() then self:write("leave_text", tr "Skip the lesson") end
end

-- It may end while somebody reads this.
function Pause:Update()
    local isOver = Flow.isOver() or Match.isDecided()
    if isOver == self.isOver then return end
    self.isOver = isOver
    self:write("heading", isOver and tr "The battle is over" or Match.isTraining() and tr(Match.row().ModeNameKey) or tr "The battle goes on")
end

function Pause:onBack() self:close() end

return Pause
