-- Friends, the others in this camp, and what they say.
-- "asking" counts those who wait for the player's friendship; "REQUESTS_CHANGED" tells when it changes.
PeopleService = { lines = {}, asking = 0 }

local KEPT = 50

-- Who is a friend, by his number.
local known = {}

local function isHere(person) return person.UserStatus ~= nil end

-- Friends who are here come first, then by name.
function PeopleService.friends(got)
    Link.ask("Friends", nil, function(answer)
        local all = {}
        known = answer.FriendDetailMap or {}
        for _, friend in pairs(known) do all[#all + 1] = friend end
        table.sort(all, function(a, b)
            if isHere(a) ~= isHere(b) then return isHere(a) end
            return a.NickName < b.NickName
        end)
        if got then got(all) end
    end)
end

function PeopleService.isFriend(uid) return known[uid] ~= nil end

function PeopleService.here(got)
    Link.ask("RecommendFriend", nil, function(answer) got(answer.FriendDetailList or {}) end)
end

function PeopleService.find(name, got)
    Link.ask("FindFriend", { Key = name }, function(answer) got(answer.Detail) end)
end

-- Who wants to be a friend.
function PeopleService.requests(got)
    Link.ask("FriendApplyInfo", nil, function(answer)
        local all = answer.ApplyList or {}
        PeopleService.asking = #all
        EventManager.dispatchEvent("REQUESTS_CHANGED")
        if got then got(all) end
    end)
end

function PeopleService.befriend(uid, done) Link.ask("ApplyFriend", { Uid = uid }, done) end
function PeopleService.agree(uid, done) Link.ask("AgreeFriendApply", { FriendUid = uid }, done) end
function PeopleService.refuse(uid, done) Link.ask("RefuseFriendApply", { FriendUid = uid }, done) end
function PeopleService.part(uid, done) Link.ask("DelFriend", { FriendUid = uid }, done) end

-- To the team, or to everybody while there is none.
function PeopleService.say(text)
    Link.ask("Chat", { ChatType = TeamService.inTeam() and "CHAT_TYPE_TEAM" or "CHAT_TYPE_WORLD", Msg = text }, function(answer)
        if answer.ErrorCode == "ERR_USER_MUTE" then ViewHelper.showFlowMsg(tr "Not so fast: everybody reads this.") end
    end)
end

local function keep(line)
    local lines = PeopleService.lines
    lines[#lines + 1] = line
    if #lines > KEPT then table.remove(lines, 1) end
    EventManager.dispatchEvent("CHAT_LINE", line)
end

-- What the player is told at once, except in a battle, which has other news.
local TOLD = {
    ApplyFriendPush = function(push) return tr("{0} asks for your friendship", push.Info.NickName) end,
    AddFriendPush = function(push) return tr("{0} is your friend now", push.FDetail.NickName) end,
}

function PeopleService.start()
    Link.hear("ChatPush", keep)
    Link.hear("NoticePush", function(push)
        local hasChanged = push.Notice.NoticeType == "GameNotice"
        ViewHelper.showFlowMsg(hasChanged and tr "This camp's game has changed. Nobody can play here until it is opened again." or push.Notice.Content)
    end)
    for _, name in ipairs { "ApplyFriendPush", "AddFriendPush", "DelFriendPush", "FriendStatusPush" } do
        Link.hear(name, function(push)
            if TOLD[name] then
                PeopleService.requests()
                if not Flow.running then ViewHelper.showFlowMsg(TOLD[name](push)) end
            end
            if name == "FriendStatusPush" then TeamService.see(push.FriendUid, push.Status) end
            if name == "AddFriendPush" then known[push.FDetail.FriendUid] = push.FDetail end
            if name == "DelFriendPush" then known[push.FriendUid] = nil end
            EventManager.dispatchEvent("PEOPLE_CHANGED")
        end)
    end
    EventManager.add("LINK_CHANGED", PeopleService, function(_, state)
        if state == "connecting" then PeopleService.lines = {} end
        if state ~= "on" then return end
        PeopleService.requests()
        PeopleService.friends()
    end)
end
