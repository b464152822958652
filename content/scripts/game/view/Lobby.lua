local Base = require "view/Base"

-- Where battles begin: the fighter on the stage, loadout, match, play.
local Lobby = Base.new("Lobby")

function Lobby:shown()
    Stage.show()
    Stage.turnBy(self:part("turnarea"))
    local profile = Backend.profile()
    self:write("name", profile.name)
    self:write("record", self.text(12110, profile.wins, profile.kills))
    self:press("settings", function() ViewHelper.showView("Settings") end)
    self:press("exit", Lobby.onBack)
    self:press("loadout", Lobby.openLoadout)
    self:press("match", Lobby.openMatch)
    self:press("play", Lobby.play)
    self:showLoadout(profile)
    self:showMatch(profile)
end

function Lobby:showLoadout(profile)
    local fighter, gun = ExcelData.Character[profile.character], ExcelData.GunWp[profile.gun]
    self:write("fighter", self.text(fighter.CharNameKey))
    self:write("gun", self.text(gun.NameKey))
    self.ui:SetImagePath("gunpicture", gun.Icon)
    self:fill("skills", CharacterService:skills(profile.character), function(_, cell, skill)
        cell:SetImagePath("sign", skill.icon)
    end)
    local colour = CharacterService:colour(profile.character)
    self.ui:SetColor("face", colour[1], colour[2], colour[3], 1)
end

function Lobby:showMatch(profile)
    local mode = ExcelData.Match[profile.mode]
    self:write("mode", self.text(mode.ModeNameKey))
    self:write("place", self.text(ExcelData.Map[mode.Map[1]].MapNameKey))
    self:write("bots", self.text(12120 + profile.bots))
    self.ui:SetImagePath("mapsign", MatchService.sign(profile.mode))
end

function Lobby:openLoadout() ViewHelper.showView("Loadout") end
function Lobby:openMatch() ViewHelper.showView("Match") end

function Lobby:play()
    if not Flow.start() then ViewHelper.showView("Match") end
end

-- L opens the loadout, M the match.
function Lobby:onKeys()
    if Input.Pressed(Key.L) then self:openLoadout() end
    if Input.Pressed(Key.M) then self:openMatch() end
end

function Lobby:onBack()
    ViewHelper.ask(self.text(12103), self.text(12104), self.text(12105), App.Quit)
end

return Lobby
