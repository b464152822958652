local Base = require "view/Base"

-- Where battles begin: the fighter on the stage, loadout, match, play.
local Lobby = Base.new("Lobby")

function Lobby:shown()
    Stage.show()
    Stage.turnBy(self:part("turnarea"))
    self:press("settings", function() ViewHelper.showView("Settings") end)
    self:press("exit", Lobby.onBack)
    self:press("loadout", Lobby.openLoadout)
    self:press("match", Lobby.openMatch)
    self:press("play", function() Flow.start() end)
    self:showProfile()
    self:showLoadout()
    self:showMatch()
end

function Lobby:showProfile()
    local profile = Backend.profile()
    self.ui:SetImagePath("face", ExcelData.Avatar[CharacterService:getCurAvatarId()].Head)
    self:write("name", profile.name)
    self:write("wins", profile.wins == 1 and tr "1 win" or tr("{0} wins", profile.wins))
    self:write("kills", profile.kills == 1 and tr "1 kill" or tr("{0} kills", profile.kills))
end

function Lobby:showLoadout()
    local fighter, gun = CharacterService:getCharacter(), ExcelData.GunWp[WeaponService:getUseWeaponId()]
    self:write("fighter", tr(ExcelData.Character[fighter].CharNameKey))
    self:write("gun", tr(gun.NameKey))
    self.ui:SetImagePath("gunpicture", gun.Icon)
    self:fill("skills", CharacterService:skills(fighter), function(_, cell, skill)
        cell:SetImagePath("sign", skill.icon)
        cell:GetComm("sign").Color = skill.colour
    end)
end

function Lobby:showMatch()
    local profile = Backend.profile()
    local mode = profile.mode
    self.ui:SetImagePath("picture", MatchService.picture(mode))
    self:write("mode", tr(ExcelData.Match[mode].ModeNameKey))
    if not MatchService.hasBots(mode) then
        self:write("place", tr "Alone")
        self:write("bots", tr "No bots")
        return
    end
    local mates, rivals = MatchService.sides(mode)
    self:write("place", tr("{0}, {1} against {2}", tr(ExcelData.Map[MatchService.map(mode)].MapNameKey), mates + 1, rivals))
    self:write("bots", tr("Bots: {0}", (MatchService.level(profile.bots))))
end

function Lobby:openLoadout() ViewHelper.showView("Loadout") end
function Lobby:openMatch() ViewHelper.showView("Match") end

function Lobby:onKeys()
    self:shortcut(Key.L, Lobby.openLoadout)
    self:shortcut(Key.M, Lobby.openMatch)
end

function Lobby:onBack() ViewHelper.askToQuit() end

return Lobby
