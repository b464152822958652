local Base = require "view/Base"
local Choice = require "view/Choice"

-- The choice of a camp, and the way in.
local Connect = Base.new("Connect")

local KEPT, MOST = "camps", 5

local function known() return LocalCache.GetFromJson(KEPT) or {} end

local function dress(cell, camp)
    cell:SetText("name", camp.name)
    cell:SetText("about", tr("Last played here, {0}", camp.address))
end

-- The latest comes first.
local function remember(camp)
    LocalCache.ChangeJson(KEPT, function(others)
        local camps = { camp }
        for _, other in ipairs(others) do
            if other.address ~= camp.address and #camps < MOST then camps[#camps + 1] = other end
        end
        return camps
    end)
end

-- With an address it goes there at once.
function Connect:shown(there, cameFrom)
    self.cameFrom = cameFrom or "Login"
    Stage.show()
    local camps, address = known(), self:part("address")
    self:press("back", Connect.onBack)
    self:press("connect", Connect.enter)
    self:write("me", tr("You play as {0}", Backend.profile().name))
    self:write("address_hint", tr("Such as {0}", "192.168.0.12"))
    self:write("state", "")
    self:show("nobody", #camps == 0)
    self.choice = Choice.new(self:part("camps"), camps, dress, function(camp) address.Value = camp.address end)
    if there then
        address.Value = there
        self:enter()
    elseif self.refusedAt then
        address.Value, self.refusedAt = self.refusedAt, nil
    elseif camps[1] then
        self.choice:mark(camps[1])
        address.Value = camps[1].address
    else
        UI.Selected = address.Node
    end
end

function Connect:enter()
    local address = self:part("address").Value:match("^%s*(.-)%s*$")
    if address == "" or Link.state == "connecting" then return end
    Link.open(address, function()
        remember { name = Link.camp, address = address }
        if self.node then ViewHelper.showView("Lobby") end
    end)
end

function Connect:_AddListener()
    self:on("LINK_CHANGED", function(_, state, why)
        self:write("state", state == "connecting" and tr "Connecting…" or state == "off" and why and Link.reason(why) or "")
        if state == "off" and Link.source then self:offerContent() end
        if state == "off" and Link.refusesName(why) then self:askForName(why) end
    end)
end

-- Only the title has a field for it. The address stays for the next try.
function Connect:askForName(why)
    self.refusedAt = self:part("address").Value
    ViewHelper.showView("Login", Link.reason(why))
end

function Connect:offerContent()
    local source, address = Link.source, self:part("address").Value
    ViewHelper.ask(tr "Another version", tr "This camp plays another version of the game. Get it from there? The game restarts with it.", tr "Get it", function()
        Supplies.changeTo(source, address)
    end, tr "Not now")
end

function Connect:onBack()
    Link.close()
    ViewHelper.showView(self.cameFrom)
end

return Connect
