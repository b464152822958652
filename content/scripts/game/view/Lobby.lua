local Base = require "view/Base"

-- Where battles begin: the fighter or his whole team on the stage, loadout, match, play.
local Lobby = Base.new("Lobby")

local ROWS, LONGEST_LINE, LONGEST_WORD = 4, 120, 16
local ABOVE_HEADS, CHEST = 1.95, 1.1

local function isOnline() return Link.state == "on" end

-- As the title does.
function Lobby:rise()
    if Stage.isTaken() then Base.rise(self) end
end

function Lobby:shown()
    Stage.standIn(self)
    Stage.turnBy(self:part("turnarea"))
    self:press("settings", function() ViewHelper.showView("Settings") end)
    self:press("exit", Lobby.onBack)
    self:press("loadout", Lobby.openLoadout)
    self:press("match", Lobby.openMatch)
    self:press("play", Entry.play)
    self:press("stop", Entry.stop)
    self:press("players", Lobby.openPlayers)
    self:press("add", Lobby.openPlayers)
    self:press("leave", TeamService.leave)
    self:part("say").Longest = LONGEST_LINE
    Utils.InputFieldOnEnter(self:part("say"), function(line) self:say(line) end)
    self:showLoadout()
    self:showTeam()
    self:showLines()
    self:showVoices()
end

function Lobby:_AddListener()
    self:on("TEAM_CHANGED", Lobby.showTeam)
    self:on("CHAT_LINE", Lobby.showLines)
    self:on("REQUESTS_CHANGED", Lobby.showProfile)
    self:on("LINK_CHANGED", Lobby.showTeam)
    self:on("VOICES_CHANGED", Lobby.showVoices)
    self:on("LANGUAGE_CHANGED", function()
        self:showLoadout()
        self:showTeam()
    end)
end

function Lobby:showProfile()
    local profile = Backend.profile()
    local record = TeamService.record or profile
    self.ui:SetImagePath("face", ExcelData.Avatar[CharacterService:getCurAvatarId()].Head)
    self:write("name", profile.name)
    self:write("wins", record.wins == 1 and tr "1 win" or tr("{0} wins", record.wins))
    self:write("kills", record.kills == 1 and tr "1 kill" or tr("{0} kills", record.kills))
    self:show("camp", Link.state ~= "off")
    self:write("campname", Link.state == "lost" and tr "Looking for the camp again" or Link.camp or "")
    self:show("players", isOnline() or Link.state == "off")
    self.ui:SetImagePath("players_icon", isOnline() and "UI/Sign/team" or "UI/Sign/wifi")
    self:show("asked", isOnline() and PeopleService.asking > 0)
    self:show("chat", isOnline())
    self:write("say_hint", TeamService.inTeam() and tr "Enter: write to your team" or tr "Enter: write to everybody here")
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
    local mode = TeamService.mode()
    self.ui:SetImagePath("picture", MatchService.picture(mode))
    self:write("mode", tr(ExcelData.Match[mode].ModeNameKey))
    if not MatchService.hasBots(mode) then
        self:write("place", tr "Alone")
        self:write("bots", tr "No bots")
        return
    end
    local mates, rivals = MatchService.sides(mode)
    self:write("place", tr("{0}, {1} against {2}", tr(ExcelData.Map[MatchService.map(mode)].MapNameKey), mates + 1, rivals))
    self:write("bots", isOnline() and tr "Players, then bots" or tr("Bots: {0}", (MatchService.level(Backend.profile().bots))))
end

function Lobby:showTeam()
    self:showProfile()
    self:showMatch()
    self:showWay()
    local team = TeamService.members
    local together = TeamService.inTeam()
    self:show("team", together)
    self:show("leave", together)
    self:show("invite", together and #team < TeamService.places())
    self.speaks = {}
    if not together then return Stage.show() end
    Stage.gather(team, function(fighters)
        if self.node then self:showNames(team, fighters) end
    end)
end

-- The button that leads on: play or ready, and back from both.
function Lobby:showWay()
    local stop = Entry.stopWord()
    self:show("play", not stop)
    self:show("stop", stop ~= nil)
    self:write("play_text", Entry.word(tr "Play"))
    self:write("stop_text", stop or "")
    -- Enter belongs to the chat there, whatever lies under the pointer.
    self:part("play").Main, self:part("say").Main = not isOnline(), isOnline()
end

local function signOf(mate)
    if not mate.isMe and not mate.status then return "wifi", Colour.Red end
    if mate.status == "USER_STATUS_PLAYING" then return "aim", Colour.Orange end
    if TeamService.isLeader(mate) then return "star", Colour.Gold end
    if mate.isReady then return "check", Colour.Leaf end
    return "clock", Colour.Ink
end

function Lobby:showNames(team, fighters)
    local function above(fighter, height)
        local at = fighter.nodeTrans.Position
        return { x = at.x, y = height, z = at.z }
    end
    self:fill("team", team, function(_, cell, mate, place)
        local sign, colour = signOf(mate)
        cell:GetComm("plate").targetPosition = above(fighters[place], ABOVE_HEADS)
        cell:GetComm("name"):WriteCut(mate.name)
        cell:GetComm("name").Color = mate.isMe and Colour.Gold or Colour.Ink
        cell:SetActiveEx("line", mate.isMe == true)
        cell:SetImagePath("sign", "UI/Sign/" .. sign)
        cell:GetComm("sign").Color = colour
        self.speaks[mate.uid] = cell
    end)
    self:showVoices()
    if #team < TeamService.places() then
        local free = Node.Find("TeamPlace_" .. #team + 1).Position
        self:part("invite").targetPosition = { x = free.x, y = CHEST, z = free.z }
    end
end

-- Who is heard, and whether the own microphone is open.
function Lobby:showVoices()
    for uid, cell in pairs(self.speaks) do
        local speaks, isOpen = VoiceService.speaking[uid], uid == Link.uid and VoiceService.open
        cell:SetActiveEx("speaks", speaks or isOpen)
        cell:SetImagePath("speaks", uid == Link.uid and "UI/Sign/mic" or "UI/Sign/sound")
        cell:GetComm("speaks").Color = speaks and Colour.Gold or Colour.Ink
    end
    self:show("speakkey", VoiceService.byKey())
    self:show("speakwords", VoiceService.byKey())
end

-- Words that could not stand in a row of their own come in pieces.
local function wordsOf(text)
    local words = {}
    for word in text:gmatch "%S+" do
        while utf8.len(word) > LONGEST_WORD do
            local cut = utf8.offset(word, LONGEST_WORD + 1)
            words[#words + 1], word = word:sub(1, cut - 1), word:sub(cut)
        end
        words[#words + 1] = word
    end
    return words
end

-- What somebody said, in as many rows as it needs.
function Lobby:rowsOf(line)
    local ruler, rows, row = self:part("ruler"), {}, line.NickName .. " "
    for _, word in ipairs(wordsOf(line.Msg)) do
        ruler.Value = row .. " " .. word
        if ruler.Preferred.x > ruler.Rect.Size.x then
            rows[#rows + 1], row = row, word
        else
            row = ruler.Value
        end
    end
    rows[#rows + 1] = row
    return rows
end

-- The latest stands at the bottom, also when it is the only one.
function Lobby:showLines()
    local shown, all = {}, PeopleService.lines
    for i = #all, 1, -1 do
        local rows = self:rowsOf(all[i])
        for place = #rows, 1, -1 do table.insert(shown, 1, { text = rows[place], isTeam = all[i].ChatType == "CHAT_TYPE_TEAM" }) end
        if #shown >= ROWS then break end
    end
    while #shown > ROWS do table.remove(shown, 1) end
    while #shown < ROWS do table.insert(shown, 1, { text = "" }) end
    self:show("ground", #all > 0)
    self:fill("lines", shown, function(_, cell, row)
        cell:SetText("text", row.text)
        cell:GetComm("text").Color = row.isTeam and Colour.Teal or Colour.Ink
    end)
end

function Lobby:say(line)
    if line:match "%S" then PeopleService.say(line) end
    self:part("say").Value = ""
end

function Lobby:openLoadout() ViewHelper.showView("Loadout") end
function Lobby:openMatch() ViewHelper.showView("Match") end

-- Alone this is the way to a camp.
function Lobby:openPlayers()
    if isOnline() then ViewHelper.showView("Players") else ViewHelper.showView("Connect", nil, "Lobby") end
end

function Lobby:onKeys()
    Stage.standIn(self)
    self:shortcut(Key.L, Lobby.openLoadout)
    self:shortcut(Key.M, Lobby.openMatch)
end

function Lobby:onBack()
    if Link.state == "off" then return ViewHelper.askToQuit() end
    ViewHelper.ask(tr "Leave this camp?", tr "Your friends stay in your list.", tr "Leave", function()
        TeamService.sayGoodbye()
        Link.close()
        ViewHelper.showView("Login")
    end, tr "Stay")
end

return Lobby
