local Base = require "view/Base"

-- The title: a name and the way in.
local Login = Base.new("Login")

local FIGHTER_AT = 420

-- Over an empty stage it stands at once, or the sky would shine through.
function Login:rise()
    if Stage.isTaken() then Base.rise(self) end
end

-- With a reason when a camp has sent the player back here.
function Login:shown(why)
    self:show("state", why ~= nil)
    self:write("why", why or "")
    Stage.standIn(self)
    Stage.show(FIGHTER_AT)
    local name = self:part("name")
    name.Longest = Backend.LONGEST_NAME
    name.Value = Backend.profile().name
    if name.Value == "" then UI.Selected = name.Node end
    self:showWords()
    self:press("offline", Login.enter)
    self:press("connect", Login.connect)
    self:press("language", function() ViewHelper.showView("Settings", "language") end)
    self:press("settings", function() ViewHelper.showView("Settings") end)
    self:press("exit", Login.onBack)
end

function Login:_AddListener() self:on("LANGUAGE_CHANGED", Login.showWords) end

function Login:showWords()
    self:write("name_hint", tr "Camper")
    self:write("version", tr("Version: {0}", BattleVersion.Number(BattleVersion.Name)))
end

function Login:onKeys()
    Stage.standIn(self)
    local name = self:part("name")
    -- Whoever comes back from the settings goes on typing.
    if self.seen ~= Time.FrameCount - 1 and name.Value == "" and not UI.FocusShown then UI.Selected = name.Node end
    self.seen = Time.FrameCount
    self:write("count", utf8.len(name.Value) .. " / " .. Backend.LONGEST_NAME)
end

function Login:takeName()
    local name = self:part("name").Value:match("^%s*(.-)%s*$")
    Backend.enter(name ~= "" and name or tr "Camper")
end

function Login:enter()
    self:takeName()
    ViewHelper.showView("Lobby")
    Stage.greet()
    if not Backend.profile().offered then ViewHelper.showView("Welcome") end
end

function Login:connect()
    self:takeName()
    ViewHelper.showView("Connect")
end

function Login:onBack() ViewHelper.askToQuit() end

return Login
