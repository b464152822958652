-- Who plays with the player, and their way into a battle. The player is always the first member; in a camp he has a team even when alone.
-- Everything that arrives is kept here, since screens may still be loading. "TEAM_CHANGED" tells of each change.
TeamService = { members = {} }

local UNTIL_NEXT, CARD_LASTS = 0.3, 34

local team

local function changed() EventManager.dispatchEvent("TEAM_CHANGED") end

local function me(record)
    local profile = Backend.profile()
    return {
        uid = Link.uid, name = profile.name, isMe = true, isReady = record ~= nil and record.ReadyType ~= nil,
        character = profile.character, outfit = CharacterService:getCurAvatarId(), gun = WeaponService:getUseWeaponId(),
    }
end

local function member(record)
    return {
        uid = record.Uid, name = record.NickName, level = record.Level, status = record.Status, isReady = record.ReadyType ~= nil,
        character = record.CharacterId, outfit = record.CharacterModelId, gun = record.WeaponId,
    }
end

local function find(uid)
    for place, mate in ipairs(TeamService.members) do
        if mate.uid == uid then return mate, place end
    end
end

local function take(info)
    team = info
    local seats = {}
    for _, record in pairs(info and info.Members or {}) do seats[#seats + 1] = record end
    table.sort(seats, function(a, b) return (a.SeatIndex or 0) < (b.SeatIndex or 0) end)
    TeamService.members = { me(info and info.Members[Link.uid]) }
    for _, record in ipairs(seats) do
        if record.Uid ~= Link.uid then table.insert(TeamService.members, member(record)) end
    end
    changed()
end

-- A battle among several people; whoever has chosen to train alone gets the first of them.
local function sharedMode()
    local mode = Backend.profile().mode
    if MatchService.hasBots(mode) then return mode end
    return Lists.keys(ExcelData.Match, function(row) return MatchService.canPlay(row.ModeId) and MatchService.hasBots(row.ModeId) end)[1]
end

-- Whoever comes back into a team hears of it by itself.
local function found()
    Link.ask("CreateTeam", { ModeList = { sharedMode() } }, function(answer)
        if answer.TeamInfo then take(answer.TeamInfo) end
    end)
end

-- After a battle the others have more wins; and whoever logged in while it ran gets a team only now.
function TeamService.gather()
    Link.ask("GetTeam", nil, function(answer)
        if answer.TeamInfo then take(answer.TeamInfo) else found() end
    end)
end

-- Only the lobby shows by itself with whom the player stands now.
local function enter(info)
    take(info)
    if not ViewHelper.isOpen("Lobby") then ViewHelper.showFlowMsg(tr("You are in the team of {0} now.", find(info.Leader).name)) end
end

local function leave(uid)
    if uid == Link.uid then return found() end
    local _, place = find(uid)
    if place then table.remove(TeamService.members, place) end
    changed()
end

-- Changes what is known of a member, if he is still there.
local function note(uid, values)
    local mate = find(uid)
    if not mate then return end
    for key, value in pairs(values) do mate[key] = value end
    changed()
end

-- Whoever has lost the camp keeps his place for a while, and one may still be in a battle that the others have left.
function TeamService.see(uid, status)
    local mate = find(uid)
    if not mate then return end
    -- It is nil for who has gone.
    mate.status = status
    changed()
end

function TeamService.inTeam() return #TeamService.members > 1 end
function TeamService.has(uid) return find(uid) ~= nil end
function TeamService.hasNamed(name) return Lists.indexOf(Lists.map(TeamService.members, function(mate) return not mate.isMe and mate.name end), name) ~= nil end
function TeamService.isLeader(mate) return not team or mate.uid == team.Leader end
function TeamService.leads() return TeamService.isLeader(TeamService.members[1]) end

-- What the team plays; alone it is the player's own choice.
function TeamService.mode() return team and TeamService.inTeam() and team.ModeList[1] or Backend.profile().mode end

-- Why the player can't choose this mode, in words; nil when he can.
function TeamService.obstacle(mode)
    if not TeamService.leads() then return tr "Your leader chooses what the team plays." end
    local places = ExcelData.Match[mode].MaxCount
    if #TeamService.members <= places then return nil end
    return places == 1 and tr "This is for one alone. Leave the team first." or tr("At most {0} can play this together.", places)
end

function TeamService.places() return ExcelData.Match[TeamService.mode()].MaxCount end

-- Why a mate can't answer right now, in words; nil when he can.
local function absence(mate)
    return not mate.status and tr "Not here" or mate.status == "USER_STATUS_PLAYING" and tr "In a battle" or nil
end

-- The names of those for whom the next battle has to wait, and what keeps them; empty for none. A leader begins when he likes, if he is there.
function TeamService.awaited()
    local names = {}
    for _, mate in ipairs(TeamService.members) do
        local why = not mate.isMe and absence(mate)
        if why then
            names[#names + 1] = ("%s (%s)"):format(mate.name, why)
        elseif not mate.isReady and not mate.isMe and not TeamService.isLeader(mate) then
            names[#names + 1] = mate.name
        end
    end
    return table.concat(names, ", ")
end

-- The player has said that he is ready, and it is the leader's turn.
function TeamService.waits() return not TeamService.leads() and TeamService.members[1].isReady end

-- Who holds up the own team; the camp doesn't tell this of others. Whoever has lost the camp may still have a place in a battle.
local function fighting()
    local names, lost = {}, {}
    for _, mate in ipairs(TeamService.members) do
        if mate.status == "USER_STATUS_PLAYING" then
            names[#names + 1] = mate.name
        elseif not mate.isMe and not mate.status then
            lost[#lost + 1] = mate.name
        end
    end
    return table.concat(#names > 0 and names or lost, ", ")
end

local REFUSALS = {
    ERR_TEAM_FULL = function() return tr "The team is full." end,
    ERR_TEAM_NO_FOUND = function() return tr "This team is no longer there." end,
    ERR_TEAM_NO_READY = function() return tr "Not everybody is ready." end,
    ERR_TEAM_MATCHING = function() return tr "The team is looking for a battle." end,
    ERR_TEAM_GAMING = function(asked)
        local isOwn = asked ~= "TeamApply" and asked ~= "JoinTeam" and fighting() ~= ""
        return isOwn and tr("Still in a battle: {0}", fighting()) or tr "Somebody of that team is still in a battle."
    end,
    ERR_USER_OFFLINE = function() return tr "This player has left." end,
    ERR_USER_TEAMING = function() return tr "This player is in a team." end,
    ERR_USER_PLAYING = function() return tr "This player is in a battle." end,
}

local function refuse(name, answer)
    local refusal = REFUSALS[answer.ErrorCode]
    if refusal then ViewHelper.showFlowMsg(refusal(name)) end
end

-- Asks, and tells the player when it can't be done.
local function ask(name, body, done)
    Link.ask(name, body, function(answer)
        refuse(name, answer)
        if not answer.ErrorCode and done then done(answer) end
    end)
end

function TeamService.invite(uid) ask("TeamInvite", { InviteeUid = uid }, function() ViewHelper.showFlowMsg(tr "Invitation sent") end) end

-- Two who accept each other's invitation in the same moment are together by the first answer.
local function join(invited)
    Link.ask("JoinTeam", { TeamId = invited.TeamId }, function(answer)
        if not answer.ErrorCode then enter(answer.TeamInfo) elseif not TeamService.hasNamed(invited.NickName) then refuse("JoinTeam", answer) end
    end)
end

function TeamService.apply(uid) ask("TeamApply", { Uid = uid }, function() ViewHelper.showFlowMsg(tr "Request sent") end) end
function TeamService.letIn(uid) ask("TeamAgreeApply", { Uid = uid }) end
function TeamService.leave() ask("QuitTeam", nil, found) end

-- The cards of those who ask, the oldest first. Only that one is shown: nobody is refused unseen.
local cards = {}

local function isSame(one, other) return one.TeamId == other.TeamId and one.Uid == other.Uid end

-- Whoever plays with others by now joins nobody else, only a leader lets people in who haven't come in yet, and the camp forgets a question in the end.
local function canAnswer(card)
    if Entry.hasMatch() or Time.RealSeconds > card.till then return false end
    if card.asked.TeamId then return not TeamService.inTeam() end
    return TeamService.leads() and not TeamService.has(card.asked.Uid)
end

local function showCard()
    while cards[1] and not canAnswer(cards[1]) do table.remove(cards, 1).refuse() end
    local card = cards[1]
    if card then ViewHelper.showView("Invitation", card.asked, card.agree, card.refuse, card.till - Time.RealSeconds) end
end

-- The first card has gone, with an answer or without.
function TeamService.nextCard()
    table.remove(cards, 1)
    -- Without it the game is just closing.
    if cards[1] and GameMain.Instance then ScriptTween.NoneTo(GameMain.Instance.Node, UNTIL_NEXT):OnComplete(showCard) end
end

-- Whoever asks again means the same card; whoever doesn't get a yes hears that.
local function offer(asked, agree)
    local card = { asked = asked, agree = agree, till = Time.RealSeconds + CARD_LASTS }
    function card.refuse() Link.ask("TeamRefuse", { TeamId = asked.TeamId, Uid = asked.Uid }) end
    for place, other in ipairs(cards) do
        if isSame(other.asked, asked) then
            cards[place] = card
            if place == 1 then showCard() end
            return
        end
    end
    cards[#cards + 1] = card
    if #cards == 1 or Time.RealSeconds > cards[1].till then showCard() end
end

-- Whoever leaves the camp on purpose keeps no place in his team, unless their battle goes on.
function TeamService.sayGoodbye()
    if TeamService.inTeam() and not Flow.running and not ViewHelper.isOpen "Found" then Link.ask "QuitTeam" end
end
function TeamService.ready(isReady) ask("TeamReady", { ReadyType = isReady and "TEAM_READY_TYPE_READY" or nil }) end
function TeamService.remove(uid) ask("TeamKickOut", { Uid = uid }) end
function TeamService.crown(uid) ask("ChangeLeader", { Uid = uid }) end

-- Whoever is alone by now has a choice of his own again: the camp took none while a team looked or fought, and may have that of a leader who has left.
-- A team has heard the choice before, even when its answer is still on the way.
function TeamService.look()
    if not TeamService.inTeam() then ask("ChangeMode", { ModeList = { TeamService.mode() } }) end
    ask "TeamJoinMatch"
end

function TeamService.stopLooking(done) ask("TeamQuitMatch", nil, done) end

local function look(since)
    TeamService.lookingSince = since
    if since then ViewHelper.showView("Queue") end
    changed()
end

-- What the others see of the player, told when he changes it. "id" is the one choice of a table that has changed.
local TELLS = {
    character = function() Link.ask("ChangeCharacter", { CharacterId = CharacterService:getCharacter() }) end,
    outfits = function(fighter) Link.ask("UseCharacterModel", { ModelId = CharacterService:outfit(fighter) }) end,
    gun = function() Link.ask("ActiveWeapon", { WeaponId = WeaponService:getUseWeaponId() }) end,
    attachments = function(place)
        local gun = math.tointeger(tostring(place):match "^%d+")
        Link.ask("EquipParts", { WeaponId = gun, Parts = WeaponService:getSlotIdList(gun) })
    end,
    emote = function() Link.ask("ChangeShowAction", { ShowActionList = WarehouseService:getShowActionList() }) end,
    ravlen = function() Link.ask("ChangeRavlenBuff", { PlanList = RavlenService:plan() }) end,
    mode = function()
        -- Only who plays with others needs to hear that it must wait.
        local tellMode = TeamService.inTeam() and ask or Link.ask
        if TeamService.leads() then tellMode("ChangeMode", { ModeList = { sharedMode() } }) end
    end,
}
TELLS.finishes = TELLS.gun

local function tell(field, id)
    if Link.state ~= "on" or not TELLS[field] then return end
    TELLS[field](id)
    local own = TeamService.members[1]
    own.character, own.outfit, own.gun = CharacterService:getCharacter(), CharacterService:getCurAvatarId(), WeaponService:getUseWeaponId()
end

local function tellAll()
    for _, fighter in ipairs(CharacterService:all()) do TELLS.outfits(fighter) end
    for _, gun in ipairs(WeaponService:all()) do TELLS.attachments(gun) end
    for _, field in ipairs { "character", "gun", "emote", "ravlen" } do TELLS[field]() end
end

-- Wins and kills in this camp.
local function readRecord()
    Link.ask("UserDetail", nil, function(answer)
        local record = answer.SeasonRecordList[1]
        TeamService.record = { wins = math.tointeger(record.WinCount) or 0, kills = math.tointeger(record.kill) or 0 }
        changed()
    end)
end

local NEWS = {
    JoinTeamPush = function(push)
        table.insert(TeamService.members, member(push.Member))
        changed()
    end,
    QuitTeamPush = function(push)
        local mate = find(push.Uid)
        if mate and not mate.isMe and not Flow.running then ViewHelper.showFlowMsg(tr("{0} has left the team.", mate.name)) end
        leave(push.Uid)
    end,
    TeamKickOutPush = function(push)
        if push.Uid == Link.uid then ViewHelper.showFlowMsg(tr "You are no longer in the team.") end
        leave(push.Uid)
    end,
    TeamReadyPush = function(push) note(push.Uid, { isReady = push.ReadyType ~= nil }) end,
    ChangeCharacterPush = function(push) note(push.Uid, { character = push.CharacterId, outfit = push.CharacterModelId }) end,
    ChangeWeaponPush = function(push) note(push.Uid, { gun = push.WeaponId }) end,
    ChangeLeaderPush = function(push)
        if team then team.Leader = push.Uid end
        changed()
    end,
    ChangeModePush = function(push)
        if team then team.ModeList = push.ModeList end
        changed()
    end,
    TeamAgreeApplyPush = function(push) enter(push.TeamInfo) end,
    TeamInvitePush = function(push) offer(push, function() join(push) end) end,
    TeamApplyPush = function(push) offer(push, function() TeamService.letIn(push.Uid) end) end,
    TeamRefusePush = function(push) ViewHelper.showFlowMsg(tr("{0} can't right now", push.NickName)) end,
    TeamJoinMatchPush = function() look(Time.RealSeconds) end,
    TeamQuitMatchPush = function() look(nil) end,
    MatchSucPush = function(push)
        look(nil)
        Entry.found(push)
    end,
    SpreadCasting = function(push) Entry.chosen(push.UID, push.CharacterId) end,
    BattleAddrPush = function(push) Entry.go(push.Addr, push.BattleKey) end,
    ReconnectPush = function(push)
        if push.TeamInfo then take(push.TeamInfo) end
        if push.IsBattle then
            Entry.offerReturn(push)
        elseif push.BattleStatus == "BATTLE_STATUS_GAME_OVER" then
            ViewHelper.showFlowMsg(tr "Your battle is over")
        end
    end,
    UserSettlement = function(push)
        readRecord()
        TeamService.gather()
        Entry.settled(push)
    end,
}

function TeamService.start()
    for name, heard in pairs(NEWS) do Link.hear(name, heard) end
    EventManager.add("CHOICE_CHANGED", TeamService, function(_, field, id) tell(field, id) end)
    EventManager.add("LINK_CHANGED", TeamService, function(_, state)
        if state == "on" then
            found()
            tellAll()
            readRecord()
        elseif state == "lost" then
            look(nil)
        else
            TeamService.lookingSince, TeamService.record, cards = nil, nil, {}
            take(nil)
        end
    end)
    take(nil)
end
