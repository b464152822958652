-- The flight over the map and past both teams, between two dark bands; nothing of the fight is shown until its first round.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Preview = Part.new "preview previewtitle previewtext previewwait fight"

local WHOLE_MAP = 0

function Preview:start()
    self.flight = {}
    self:on(SystemEvent.BATTLELOGIC_ON_READYING, function() self.flight.left = Match.map().DesTime end)
    self:on(SystemEvent.UI_BAT_PREVIEW_CAMP_CHANGED, function(_, camp) self:present(camp) end)
    self:on(SystemEvent.UI_BAT_PREVIEW_STOP, function() self:present(WHOLE_MAP) end)
    self.camp, self.fights = WHOLE_MAP, Match.isTraining()
end

function Preview:present(camp)
    self.camp = camp
    self:speak()
end

function Preview:speak()
    local title, own = self.previewtitle, self.camp == self.now.OwnCamp
    if self.camp == WHOLE_MAP then
        title.Value, title.Color = tr(Match.row().ModeNameKey), Colour.Ink
    else
        title.Value, title.Color = own and tr "Your team" or tr "Rivals", own and Colour.Teal or Colour.Red
    end
    self.previewtext.Value = Match.goal()
end

function Preview:update()
    self.fights = self.fights or self.round.Running or self.royale.Running
    Part.show(self.preview, not self.fights and not ViewHelper.isOpen("Fighters"))
    Part.show(self.fight, self.fights and not SyncDeadReplay.isDeadRePlay)
    local wait = Part.lasts(self.flight) and math.ceil(self.flight.left)
    if self:tells("wait", wait) then self.previewwait.Value = wait and tr("Begins in {0}", wait) or "" end
end

return Preview
