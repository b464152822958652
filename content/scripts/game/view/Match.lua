local Base = require "view/Base"
local Choice = require "view/Choice"

-- The choice of mode and bots. Each mode has one map so far.
local Match = Base.new("Match")

-- Says of a mode whose map is not on this device how large that is, or how much of it has come.
local function dressSupply(cell, map)
    local here, all = Supplies.size(map)
    local left = math.ceil(all - here)
    local isComing = Supplies.isComing(map)
    cell:SetActiveEx("supply", isComing)
    cell:GetComm("supply").Amount = here / all
    cell:SetImagePath("sign", "UI/Sign/drop")
    cell:SetText("players", isComing and tr("{0} MB left", left) or tr("Get the map: {0} MB", left))
end

local function dressMode(cell, mode)
    local row = ExcelData.Match[mode]
    local sign, players = "user", tr "Alone"
    if MatchService.hasBots(mode) then sign, players = "team", tr("{0} players", row.MaxNumber) end
    cell:SetImagePath("picture", MatchService.picture(mode))
    cell:SetText("name", tr(row.ModeNameKey))
    cell:SetText("about", MatchService.about(mode))
    cell:SetImagePath("sign", "UI/Sign/" .. sign)
    cell:SetText("players", players)
    cell:SetActiveEx("supply", false)
    if MatchService.lacksMap(mode) then dressSupply(cell, MatchService.map(mode)) end
end

local function dressLevel(cell, level) cell:SetText("choose_text", (MatchService.level(level))) end

-- Modes with rows of their own may share a scene; the first map with it stands for all.
local function mapOf(mode)
    local scene = ExcelData.Map[MatchService.map(mode)].Path
    return Lists.keys(ExcelData.Map, function(row) return row.Path == scene end)[1]
end

local function allMaps()
    local maps = {}
    for _, mode in ipairs(MatchService.all()) do maps[mapOf(mode)] = true end
    return Lists.keys(maps)
end

local function dressMap(cell, map)
    local row = ExcelData.Map[map]
    cell:SetImagePath("picture", row.MiniMap)
    cell:SetText("name", tr(row.MapNameKey))
    cell:SetButtonActive("choose", map == mapOf(TeamService.mode()))
    cell:GetComm("choose"):BindRefusal(function() ViewHelper.showFlowMsg(tr "This mode is played on another map") end)
end

function Match:shown()
    local profile = Backend.profile()
    local function sets(field)
        return function(value)
            Backend.set(field, value)
            self:showMatch()
        end
    end
    self:press("back", Match.onBack)
    self:press("start", Match.start)
    self.modes = Choice.new(self:part("modes"), MatchService.all(), dressMode, function(mode) self:choose(mode) end):deal()
    self.maps = Choice.new(self:part("maps"), allMaps(), dressMap, function() end)
    self.levels = Choice.new(self:part("levels"), MatchService.levels(), dressLevel, sets "bots"):mark(profile.bots)
    self:part("mates").On = profile.mates
    Utils.ToggleAddlistener(self:part("mates"), sets "mates", false)
    self:showMatch()
end

function Match:_AddListener()
    self:on(SystemEvent.ON_ASSET_DOWNLOADING, Match.showSupply)
    self:on(SystemEvent.ON_ASSET_DOWNLOAD_COMPLETE, Match.supplied)
    self:on("TEAM_CHANGED", Match.showMatch)
end

function Match:choose(mode)
    local obstacle = TeamService.obstacle(mode)
    if obstacle then
        ViewHelper.showFlowMsg(obstacle)
        return self:showMatch()
    end
    Backend.set("mode", mode)
    if MatchService.lacksMap(mode) and not Supplies.isComing(MatchService.map(mode)) then self:start() else self:showMatch() end
end

-- Begins the match, or first fetches its map. While that comes, the same button stops it.
function Match:start()
    local mode = TeamService.mode()
    if not MatchService.lacksMap(mode) then
        if Link.state == "on" then ViewHelper.showView("Lobby") end
        return Entry.play()
    end
    Supplies.toggle(MatchService.map(mode))
    self.modes:redress()
    self:showMatch()
end

function Match:showSupply(map)
    for number, mode in ipairs(self.modes.values) do
        if MatchService.map(mode) == map and MatchService.lacksMap(mode) then dressSupply(self.modes.cells[number], map) end
    end
end

function Match:supplied()
    self.modes:redress()
    self:showMatch()
end

function Match:showMatch()
    local profile, mode = Backend.profile(), TeamService.mode()
    self.modes:mark(mode)
    -- In a camp other people come first.
    local hasBots = MatchService.hasBots(mode) and Link.state ~= "on"
    self.maps:mark(mapOf(mode)):redress()
    for _, level in ipairs(MatchService.levels()) do self.levels:button(level).Interactable = hasBots end
    self:part("mates").Interactable = hasBots
    self:write("skill", hasBots and select(2, MatchService.level(profile.bots)) or MatchService.hasBots(mode) and tr "Players, then bots" or tr "Nobody shoots back here.")
    self:write("name", tr(ExcelData.Match[mode].ModeNameKey))
    local map = MatchService.map(mode)
    local text, sign = Entry.word(tr "Start"), "play"
    if MatchService.lacksMap(mode) then
        text, sign = tr "Get it", "drop"
        if Supplies.isComing(map) then text, sign = tr "Stop", "close" end
    end
    self:write("start_text", text)
    self.ui:SetImagePath("start_icon", "UI/Sign/" .. sign)
    self:write("summary", self.summary(mode))
end

function Match.summary(mode)
    if not MatchService.hasBots(mode) then return tr "Only you, as long as you like" end
    local mates, rivals = MatchService.sides(mode)
    return mates > 0 and tr("You, {0} mates and {1} rivals", mates, rivals) or tr("You alone against {0} rivals", rivals)
end

function Match:onBack() ViewHelper.showView("Lobby") end

return Match
