-- The link to a camp: questions, answers and news. All messages travel through here.
-- "Link.state" is off, connecting, on or lost; each change is told by the event "LINK_CHANGED" with the state and its reason. "Link.ended" is why the last
-- one was closed.
Link = { state = "off", DISMISSED = 2 }

local pb = require "pb"

local BEAT, PATIENCE = 5, 12
-- A camp that is opened anew is back by then.
local LONGEST_PAUSE, LONGEST_ABSENCE = 4, 60
-- The causes of a "LoginOutPush".
local ELSEWHERE, CLOSING, OTHER_VERSION = 1, 3, 4
-- Names that differ from their numbers by more than capitals.
local SPELT = { QuitTeamPush = "QuitTeamPUsh" }

local numbers, news = {}, {}
local waiting, serial, beats = {}, 0, 0
local address, welcome
local tries, attempt = 0, 0
local missedSince
-- The version of a camp that plays another one.
local otherVersion

local function number(name)
    if not numbers[name] then
        local spelt = "GATE_CMD_" .. (SPELT[name] or name)
        numbers[name] = pb.enum("md.GAME_CMD", spelt) or pb.enum("md.GAME_CMD", spelt:upper()) or error("There is no message " .. name)
    end
    return numbers[name]
end

local function change(state, why)
    DebugLog.Log("Camp: " .. state, why or "")
    Link.state = state
    EventManager.dispatchEvent("LINK_CHANGED", state, why)
end

local function send(name, body, answered)
    serial = serial + 1
    waiting[serial] = { name = name, answered = answered, since = Time.RealSeconds }
    TcpSocketClient.Instance:Send(pb.encode("cmdpkg.CmdPacket", { Head = { Cmd = number(name), Serial = serial }, Body = pb.encode("md." .. name, body or {}) }))
end

-- "answered" gets the answer, whose "ErrorCode" is nil when all is well. Nothing is asked while the link is down.
function Link.ask(name, body, answered)
    if Link.state == "on" then send(name, body, answered) end
end

-- Hears messages that come unasked.
function Link.hear(name, heard) news[number(name)] = { name = name, heard = heard } end

local function connect()
    attempt = attempt + 1
    waiting = {}
    local host, port = address:match("^(.-):(%d+)$")
    Link.host, Link.port = host or address, math.tointeger(port) or GameConst.SocketPort
    TcpSocketClient.Instance:SendConnect(Link.host, Link.port)
end

-- "entered" is called whenever the player is let in, also after a broken link.
function Link.open(to, entered)
    address, welcome, tries, otherVersion, Link.source = to, entered, 0, nil, nil
    change("connecting")
    connect()
end

function Link.close(why)
    if Link.state == "off" then return end
    address, attempt, waiting, Link.ended = nil, attempt + 1, {}, why
    TcpSocketClient.Instance:CloseSocket()
    change("off", why)
end

-- In a battle the player doesn't need the camp yet: he misses it only afterwards.
local function mend()
    if Link.state == "connecting" then return Link.close(otherVersion and OTHER_VERSION or "unreachable") end
    if Link.state == "on" or Flow.running then missedSince = Time.RealSeconds end
    if Time.RealSeconds - missedSince > LONGEST_ABSENCE then return Link.close("lost") end
    tries = tries + 1
    change("lost", tries)
    attempt = attempt + 1
    local mine = attempt
    ScriptTween.NoneTo(GameMain.Instance.Node, math.min(tries, LONGEST_PAUSE)):OnComplete(function()
        if mine == attempt then connect() end
    end)
end

local function enter(me, head)
    if me.ErrorCode then return Link.close(me.ErrorCode) end
    Link.uid, Link.voiceKey, tries = me.UID, head.Options.voice, 0
    change("on")
    welcome(me)
end

-- Where to get the content of a camp that plays another one; nil when it can't be had there, or has been got already.
local function sourceOf(hello, head)
    local isSameProgram = hello.Version:match "^(.*)%-" == BattleVersion.Program
    if isSameProgram and head.Options.content == "here" and Supplies.mayBecome(hello.Version) then
        return { web = ("http://%s:%d"):format(Link.host, Link.port), version = hello.Version }
    end
end

local function greet()
    send("Hello", nil, function(hello, head)
        local isOther = hello.Version ~= BattleVersion.Name
        otherVersion, Link.source = isOther and hello.Version or nil, isOther and sourceOf(hello, head) or nil
        Link.camp = head.Options.name
        -- A camp of another version refuses this, and so its owner reads who needs the game.
        send("Login", {
            OpenID = Backend.profile().name, loginType = "LOGIN_TYPE_GUEST", Version = BattleVersion.Name,
            DeviceId = DeviceKey.Public, Token = TcpSocketClient.Instance:Prove(head.Options.nonce),
        }, enter)
    end)
end

local function take(bytes)
    local packet = pb.decode("cmdpkg.CmdPacket", bytes)
    local head, body = packet.Head, packet.Body or ""
    if head.TransType == "RESPONSE" then
        local asked = waiting[head.Serial]
        waiting[head.Serial] = nil
        if asked and asked.answered then asked.answered(pb.decode("md." .. asked.name .. "Rsp", body), head) end
    elseif news[head.Cmd] then
        DebugLog.Log("Camp: " .. news[head.Cmd].name)
        news[head.Cmd].heard(pb.decode("md." .. news[head.Cmd].name, body))
    end
end

-- A camp that no longer answers is as good as gone, even if the network hasn't noticed.
local function beat()
    ScriptTween.NoneTo(GameMain.Instance.Node, BEAT):OnComplete(beat)
    if Link.state ~= "on" then return end
    for _, asked in pairs(waiting) do
        if Time.RealSeconds - asked.since > PATIENCE then
            TcpSocketClient.Instance:CloseSocket()
            return mend()
        end
    end
    beats = beats + 1
    Link.ask("Heartbeat", { Counter = beats })
end

function Link.refusesName(why) return why == "ERR_NICK_NAME_EXIST" or why == "ERR_NICK_NAME_LIMIT" or why == "ERR_INVALID_OPENID" end

-- Why a link has ended, for the player.
function Link.reason(why)
    return ({
        [ELSEWHERE] = tr "You have logged in on another device.",
        [Link.DISMISSED] = tr "You were sent away from this camp.",
        [CLOSING] = tr "This camp has closed.",
        [OTHER_VERSION] = tr("You have version {0}, this camp has {1}. Get the newest one. If you have it, the camp needs it, too.",
            BattleVersion.Number(BattleVersion.Name), BattleVersion.Number(otherVersion or "")),
        ERR_NICK_NAME_EXIST = tr "Somebody else has this name here. Take another one.",
        ERR_NICK_NAME_LIMIT = tr "This name can't be used here. Take another one.",
        ERR_INVALID_OPENID = tr "Enough new names for today. Take one that you have used here before.",
        ERR_OFFICIAL_LIMIT = tr "This camp is about to close.",
        ERR_INVALID = tr "This camp can't take anybody else right now.",
        silent = tr "Battle and camp are silent. If they are gone, nobody has lost.",
        unreachable = tr "Nobody answers there.",
        stranger = tr "What answers there is no camp of this game.",
    })[why] or tr "The connection to the camp was lost."
end

function Link.start()
    pb.load(GameLuaManager.ReadBytes(GameLuaManager.GetProtoBytesPath() .. "/messages.pb"))
    local link = LuaFuncManager.Instance
    link:addCustomListener("TCPClient:ON_SOCKET_CONNECTED", greet)
    link:addCustomListener("TCPClient:ON_SOCKET_EXCEPTION", function() if Link.state == "connecting" then Link.close("stranger") end end)
    link:addCustomListener("TCPClient:ON_SOCKET_DISCONNECTED", function() if address then mend() end end)
    link:addCustomListener("TCPClient:ON_SOCKET_RECEIVED_MSG", take)
    Link.hear("LoginOutPush", function(push) Link.close(push.Cause) end)
    beat()
end
