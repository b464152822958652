local Base = require "view/Base"

-- The title: a name and the way in.
local Login = Base.new("Login")

local LONGEST = 14
-- The fighter stands right of the name.
local ASIDE = -0.55

function Login:shown()
    Stage.show(ASIDE)
    local profile = Backend.profile()
    local name = self:part("name")
    name.Longest = LONGEST
    name.Value = profile.name
    self:show("state", false)
    self:press("offline", Login.enter)
    self:press("connect", Login.connect)
    self:press("language", function() ViewHelper.showView("Settings", "language") end)
    self:press("settings", function() ViewHelper.showView("Settings") end)
    self:press("exit", Login.onBack)
end

function Login:enter()
    local name = string.match(self:part("name").Value, "^%s*(.-)%s*$")
    if name == "" then name = self.text(12101) end
    Backend.enter(name)
    ViewHelper.showView("Lobby")
end

-- Battles over the network come with the lobby server.
function Login:connect()
    self:show("state", true)
    self:write("state", self.text(12102))
end

function Login:onBack()
    ViewHelper.ask(self.text(12103), self.text(12104), self.text(12105), App.Quit)
end

return Login
