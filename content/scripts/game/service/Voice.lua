-- Speaking with each other in a camp: with the team, and in a battle with one's own side and with rivals who are near. The camp decides who hears whom.
-- "speaking" tells of each number whether this player is heard now; "open", whether the own microphone is. "VOICES_CHANGED" tells of each change.
VoiceService = { speaking = {} }

-- The values of the setting.
local HOLD, OPEN, OFF = 1, 2, 3

-- As long as people stop between two sentences.
local PAUSE = 1

local mode, words = HOLD, 0
local channel, mates
-- Others who have been heard in this camp, by number.
local met = {}

local function voices() return VoiceChatManager.Instance end
local function changed() EventManager.dispatchEvent("VOICES_CHANGED") end

-- Where the player speaks; nil while there is nobody who could hear him.
local function place()
    if Link.state ~= "on" or mode == OFF then return nil end
    return Entry.hasMatch() and "battle" or TeamService.inTeam() and "team" or nil
end

local function tune()
    local now = place()
    if now == channel then return end
    channel = now
    if now then voices():JoinChannel(Link.uid, now) else voices():LeaveAllChannel() end
    changed()
end

-- The people on the player's side of the battle.
local function battleMates()
    local all = {}
    for _, mate in ipairs(Lists.of(BattleData.Instance:GetTeamOtherPlayer(Link.uid))) do
        if not mate.IsAI then all[#all + 1] = mate end
    end
    return all
end

-- Asked anew with each fighter who appears: whoever comes late takes a bot's place.
local function listMates()
    if channel ~= "battle" then return end
    local all = Lists.map(battleMates(), function(mate) return mate.UID end)
    local told = table.concat(all, " ")
    if told == mates then return end
    mates = told
    voices():ClearWhiteList()
    for _, uid in ipairs(all) do voices():AddUserToWhiteList(uid) end
end

local function forgetMates()
    mates = nil
    voices():ClearWhiteList()
end

-- The game is quiet while the key is held; with an open microphone only while something is said, short pauses included.
local function giveWay(speaks)
    words = words + 1
    if speaks or mode ~= OPEN then
        voices().ReduceGameVolumenWhenMicOn = SettingService.quieter.get()
        return
    end
    local last = words
    ScriptTween.NoneTo(GameMain.Instance.Node, PAUSE):OnComplete(function()
        if last == words then voices().ReduceGameVolumenWhenMicOn = false end
    end)
end

local function heard(uid, speaks)
    VoiceService.speaking[uid] = speaks or nil
    if uid == Link.uid then giveWay(speaks) else met[uid] = met[uid] or VoiceService.nameOf(uid) end
    changed()
end

-- The name of somebody in the player's team or battle.
function VoiceService.nameOf(uid)
    local fighter = BattleData.Instance:GetPlayer(uid)
    if fighter then return fighter.Nickname end
    for _, mate in ipairs(TeamService.members) do
        if mate.uid == uid then return mate.name end
    end
end

-- Called in each frame: the microphone is open only while the key is held, unless the player wants it otherwise.
function VoiceService.hold(held)
    local open = channel ~= nil and (mode == OPEN or held)
    if open == VoiceService.open then return end
    VoiceService.open = open
    voices():SetMicrophoneMute(not open)
    changed()
end

-- Whether the key does anything here.
function VoiceService.byKey() return channel ~= nil and mode == HOLD end

function VoiceService.setMode(wanted)
    mode = wanted
    tune()
end

-- How loud one player is heard, as a setting.
local function ear(uid)
    -- Nobody is known before he has spoken, or is asked for.
    voices():GetUserTalkInfo(uid, true)
    return {
        low = 0, high = 100,
        get = function() return voices():GetUserVolume(uid) end,
        set = function(volume) voices():SetUserVolume(uid, volume) end,
        isMute = function() return voices():IsUserVoiceMute(uid) end,
        mute = function(mute) voices():SetUserVoiceMute(uid, mute) end,
        reset = function()
            voices():SetUserVolume(uid, 100)
            voices():SetUserVoiceMute(uid, false)
        end,
    }
end

-- Everybody who can be heard here or has been, by name, with how loud he is.
function VoiceService.people()
    local names = {}
    for uid, name in pairs(met) do names[uid] = name end
    for _, mate in ipairs(TeamService.members) do
        if not mate.isMe then names[mate.uid] = mate.name end
    end
    if channel == "battle" then
        for _, mate in ipairs(battleMates()) do names[mate.UID] = mate.Nickname end
    end
    local all = {}
    for uid, name in pairs(names) do all[#all + 1] = { name = name, setting = ear(uid) } end
    table.sort(all, function(a, b) return a.name < b.name end)
    return all
end

-- Another camp counts its players anew.
local function forgetPeople()
    for uid in pairs(met) do ear(uid).reset() end
    met = {}
end

function VoiceService.start()
    VoiceService.speaking, VoiceService.open = {}, false
    mode = SettingService.voices.get()
    -- Scripts can start anew while the microphone is open.
    voices():SetMicrophoneMute(true)
    voices():SetVolume(SettingService.voiceVolume.get())
    EventManager.add("LINK_CHANGED", VoiceService, function(_, state)
        if state == "on" then voices():SetRTCServerRegion(Link.host .. ":" .. Link.port, Link.voiceKey) end
        if state == "off" then forgetPeople() end
        tune()
    end)
    EventManager.add("TEAM_CHANGED", VoiceService, tune)
    EventManager.add("MATCH_CHANGED", VoiceService, tune)
    EventManager.add(SystemEvent.CHARACTER_ON_CREATE, VoiceService, listMates)
    EventManager.add(SystemEvent.BATTLE_ON_UNLOADING_END, VoiceService, forgetMates)
    EventManager.add(SystemEvent.ON_TALK_USER_VOICE_CHANGE, VoiceService, function(_, uid, speaks) heard(uid, speaks) end)
    EventManager.add(SystemEvent.ON_TALK_MICROPHONE_PERMISSION, VoiceService, function(_, granted)
        if not granted then ViewHelper.showFlowMsg(tr "There is no microphone.") end
    end)
end
