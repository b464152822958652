local Base = require "view/Base"

-- The choice of mode, map and bots.
local Match = Base.new("Match")

function Match:shown()
    self.profile = Backend.profile()
    self:press("back", Match.onBack)
    self:press("start", Match.start)
    self:fill("modes", MatchService.all(), Match.modeCell)
    self:fill("levels", { 0, 1, 2, 3, 4 }, Match.levelCell)
    self:showMode()
end

function Match:modeCell(cell, id)
    local row = ExcelData.Match[id]
    cell:SetText("name", self.text(row.ModeNameKey))
    cell:SetText("about", self.text(MatchService.about(id)))
    cell:SetText("players", row.MaxNumber > 1 and self.text(12145, row.MaxNumber) or self.text(12146))
    cell:SetImagePath("sign", MatchService.sign(id))
    local button = cell:GetComm("choose")
    button.Interactable = Flow.canPlay(id)
    button.IsChosen = id == self.profile.mode
    if not button.Interactable then cell:SetText("players", self.text(12147)) end
    button:Bind(function()
        self.profile.mode = id
        Backend.save()
        self:mark("modes", button)
        self:showMode()
    end)
end

function Match:levelCell(cell, level)
    cell:SetText("choose_text", self.text(12150 + level))
    local button = cell:GetComm("choose")
    button.IsChosen = level == self.profile.bots
    button:Bind(function()
        self.profile.bots = level
        Backend.save()
        self:mark("levels", button)
        self:showMode()
    end)
end

function Match:showMode()
    local row = ExcelData.Match[self.profile.mode]
    self:write("name", self.text(row.ModeNameKey))
    self:write("summary", row.MaxNumber > 1 and self.text(12148, row.MaxCount - 1, row.MaxNumber - row.MaxCount) or self.text(12149))
    self:write("skill", self.text(12160 + self.profile.bots))
    self:fill("maps", row.Map, function(_, cell, map)
        cell:SetText("name", self.text(ExcelData.Map[map].MapNameKey))
        cell:SetImagePath("picture", ExcelData.Map[map].MiniMap)
        cell:GetComm("choose").IsChosen = true
    end)
end

function Match:start() Flow.start() end
function Match:onBack() ViewHelper.showView("Lobby") end

return Match
