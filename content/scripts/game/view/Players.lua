local Base = require "view/Base"
local Choice = require "view/Choice"

-- Friends, who else is here, who asks for friendship, and the team for whoever leads it.
local Players = Base.new("Players")

local LOOK_AGAIN = 3
local HERE, REQUESTS, OF_LEADER = 2, 3, 4

local STATES = {
    USER_STATUS_ONLINE = function() return tr "In the camp", Colour.Leaf end,
    USER_STATUS_TEAMING = function() return tr "In a team", Colour.Teal end,
    USER_STATUS_PLAYING = function() return tr "In a battle", Colour.Orange end,
}

local function away() return tr "Not here", Colour.Ink end

-- "place" is the button, "first" or "second".
local function offer(cell, place, words, sign, act)
    cell:SetText(place .. "_text", words)
    cell:SetImagePath(place .. "_icon", "UI/Sign/" .. sign)
    cell:SetActiveEx(place, true)
    cell:SetButtonActive(place, true)
    cell:BindButton(place, act)
end

-- Into the player's team, or into the team that the other one plays in.
local function bringTogether(cell, player)
    local inTeam = player.UserStatus == "USER_STATUS_TEAMING"
    local canCome = inTeam or player.UserStatus == "USER_STATUS_ONLINE"
    offer(cell, "second", inTeam and tr "Join" or tr "Invite", "team", function()
        if inTeam then TeamService.apply(player.FriendUid) else TeamService.invite(player.FriendUid) end
    end)
    cell:SetButtonActive("second", canCome)
    cell:SetActiveEx("second", not TeamService.has(player.FriendUid))
end

local function befriend(player)
    PeopleService.befriend(player.FriendUid, function(answer)
        local known = answer.ErrorCode == "ERR_ALREADY_FRIEND"
        ViewHelper.showFlowMsg(known and tr("{0} is your friend already", player.NickName) or tr("{0} is asked", player.NickName))
    end)
end

local function part(player)
    ViewHelper.ask(tr "No longer friends?", tr("{0} vanishes from your list, and you from theirs.", player.NickName), tr "Remove", function()
        PeopleService.part(player.FriendUid)
    end, tr "Stay friends")
end

local function dressFriend(cell, player)
    offer(cell, "first", tr "Remove", "close", function() part(player) end)
    bringTogether(cell, player)
end

-- A friend among all others has the same buttons as in the list of friends.
local function dressAnybody(cell, player)
    if PeopleService.isFriend(player.FriendUid) then return dressFriend(cell, player) end
    offer(cell, "first", tr "Add friend", "plus", function() befriend(player) end)
    bringTogether(cell, player)
end

local function dressRequest(cell, player)
    offer(cell, "first", tr "No", "close", function() PeopleService.refuse(player.ApplyUid, function() EventManager.dispatchEvent("PEOPLE_CHANGED") end) end)
    offer(cell, "second", tr "Accept", "check", function() PeopleService.agree(player.ApplyUid) end)
end

-- The others of the team, in the words of the camp's lists.
local function mates(got)
    got(Lists.map({ table.unpack(TeamService.members, 2) }, function(mate)
        return { FriendUid = mate.uid, NickName = mate.name, AvatarUrl = mate.outfit, Level = mate.level, UserStatus = mate.status }
    end))
end

local function dressMate(cell, player)
    offer(cell, "first", tr "Make leader", "star", function() TeamService.crown(player.FriendUid) end)
    offer(cell, "second", tr "Send away", "exit", function() TeamService.remove(player.FriendUid) end)
end

local function pages()
    return {
        { name = tr "Friends", sign = "heart", load = PeopleService.friends, dress = dressFriend, empty = tr "No friends yet. See who is here, or look for a name." },
        { name = tr "Here now", sign = "team", load = PeopleService.here, dress = dressAnybody, empty = tr "Nobody else is here yet. Tell your friends the address!" },
        { name = tr "Requests", sign = "user", load = PeopleService.requests, dress = dressRequest, empty = tr "Nobody asks for your friendship right now." },
        { name = tr "Your team", sign = "star", load = mates, dress = dressMate, empty = tr "You are alone again." },
    }
end

function Players:shown()
    self.pages, self.leads = pages(), nil
    self:press("back", Players.onBack)
    self:write("search_hint", tr "Look for a name")
    self:part("search").Longest = Backend.LONGEST_NAME
    self:showPage(self.pages[PeopleService.asking > 0 and REQUESTS or HERE])
    self:showPages()
    self:lookAgain()
end

-- Whoever has passed on the lead, or got it, stays where he is; only the page of his team comes and goes.
function Players:showPages()
    local leads = TeamService.inTeam() and TeamService.leads()
    if leads == self.leads then return end
    self.leads = leads
    if not leads and self.page == self.pages[OF_LEADER] then self:showPage(self.pages[HERE]) end
    Choice.new(self:part("pages"), { table.unpack(self.pages, 1, leads and OF_LEADER or REQUESTS) }, function(cell, page)
        cell:SetText("choose_text", page.name)
        cell:SetImagePath("choose_icon", "UI/Sign/" .. page.sign)
    end, function(page) self:showPage(page) end):mark(self.page)
end

-- All that a list says of its players.
local function describe(players)
    return table.concat(Lists.map(players, function(player)
        return table.concat({ player.FriendUid or player.ApplyUid, player.NickName, player.AvatarUrl, player.Level, player.UserStatus or "" }, "/")
    end), "\n")
end

-- Whoever waits here for others shall see them come. The camp tells only of friends by itself.
function Players:lookAgain()
    ScriptTween.NoneTo(self.node, LOOK_AGAIN):OnComplete(function()
        if self.page then self:showPage(self.page, self.said) end
        self:lookAgain()
    end)
end

function Players:_AddListener()
    local function lookNow()
        if self.page then self:showPage(self.page) end
    end
    self:on("PEOPLE_CHANGED", lookNow)
    self:on("TEAM_CHANGED", function()
        lookNow()
        self:showPages()
    end)
end

-- None for what was looked for. Whoever has scrolled down stays there while his page is filled anew.
function Players:turnTo(page)
    if page ~= self.page or not page then self:part("view").Position = { x = 0, y = 1 } end
    self.page = page
end

-- When the list would say only what is "known", it stays as it is, and so does the focus.
function Players:showPage(page, known)
    self:turnTo(page)
    page.load(function(players)
        if self.node and self.page == page and describe(players) ~= known then self:list(players, page.dress, page.empty) end
    end)
end

function Players:list(players, dress, empty)
    self.said = describe(players)
    self:show("nobody", #players == 0)
    self:write("nobody", empty)
    self:fill("rows", players, function(_, cell, player)
        local state, colour = (STATES[player.UserStatus] or away)()
        local wins = player.Level == 2 and tr "1 win" or tr("{0} wins", player.Level - 1)
        cell:SetImagePath("face", ExcelData.Avatar[math.tointeger(tonumber(player.AvatarUrl))].Head)
        -- A request doesn't tell where somebody is.
        cell:SetActiveEx("light", player.ApplyUid == nil)
        cell:GetComm("light").Color = colour
        cell:SetText("name", player.NickName)
        cell:SetText("state", player.ApplyUid and wins or state .. ", " .. wins)
        dress(cell, player)
    end)
    -- Not beyond the end of a list that has become shorter.
    local view = self:part("view")
    view.Position = view.Position
end

-- Also finds players who are not here.
function Players:search()
    local name = self:part("search").Value
    PeopleService.find(name, function(found)
        if not self.node then return end
        self:turnTo(nil)
        self:list(found and { found } or {}, dressAnybody, tr("Nobody here is called {0}.", name))
    end)
end

function Players:onKeys()
    if self:part("search").HasFocus and Input.Pressed(Key.Enter) and self:part("search").Value ~= "" then self:search() end
end

function Players:onBack() ViewHelper.showView("Lobby") end

return Players
