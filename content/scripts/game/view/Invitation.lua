local Base = require "view/Base"

-- Somebody wants the player in his team, or wants to join his. It goes away by itself, and leaves the screens behind it all keys but its own two.
local Invitation = Base.new("Invitation", "news")

-- The corner of the screen, and how far the card is from it. Where others are chosen, their buttons lie on the right.
local USUAL, AMONG_PLAYERS = { { x = 1, y = 1 }, { x = -72, y = -168 } }, { { x = 0, y = 0 }, { x = 72, y = 48 } }

function Invitation:shown(asked, agree, refuse, seconds)
    self.asked, self.refuse = asked, refuse
    self.ui:SetImagePath("face", ExcelData.Avatar[math.tointeger(tonumber(asked.AvatarUrl))].Head)
    self:write("title", asked.TeamId and tr "Invitation" or tr "Wants to join")
    self:write("who", asked.NickName)
    self:showTeam()
    self:write("join_text", asked.TeamId and tr "Join" or tr "Let in")
    self.agree = agree
    self:press("no", Invitation.close)
    self:press("join", Invitation.accept)
    self:keepClear()
    self:keepUp()
    if self.waiting then self.waiting:Kill(false) end
    self.waiting = ScriptTween.NoneTo(self.node, seconds):OnComplete(function() self:close() end)
end

-- The own team may have grown since somebody asked to join it.
function Invitation:showTeam()
    local mode = ExcelData.Match[self.asked.ModeList[1]]
    local count = self.asked.TeamId and self.asked.MemberCount or #TeamService.members
    self:write("what", tr("{0}, {1} of {2} in the team", tr(mode.ModeNameKey), count, mode.MaxCount))
end

-- Nobody waits for an answer any more.
function Invitation:vanish()
    self.asked = nil
    self:close()
end

-- Two who have invited each other need only one answer, and who wants to join asks whoever leads by now. A camp that is opened anew remembers no question.
function Invitation:_AddListener()
    self:on("TEAM_CHANGED", function()
        if not self.asked then return end
        local isForLeader = self.asked.Uid ~= nil
        if isForLeader and not TeamService.leads() or TeamService.hasNamed(self.asked.NickName) then self:vanish() else self:showTeam() end
    end)
    self:on("LINK_CHANGED", Invitation.vanish)
end

function Invitation:accept()
    self:vanish()
    self.agree()
end

function Invitation:keepClear()
    local corner, away = table.unpack(ViewHelper.isOpen "Players" and AMONG_PLAYERS or USUAL)
    local card = self:part("card").Rect
    card.AnchorMin, card.AnchorMax, card.Pivot, card.Offset = corner, corner, corner, away
end

function Invitation:Update()
    self:keepClear()
    if PlayerKeys.IsPressed(PlayerKey.Accept) then self:accept() elseif PlayerKeys.IsPressed(PlayerKey.Decline) then self:close() end
end

function Invitation:hidden()
    if self.asked then self.refuse() end
    self.waiting, self.asked = nil, nil
    TeamService.nextCard()
end

return Invitation
