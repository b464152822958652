-- Both teams' score, who still fights, the clock, and what begins and ends.
local Names = require "battle/Names"
local Score = {}

local show, write, clock = LuaMiniMapHelper.SetNodeActive, HudValues.Write, HudValues.WriteClock
local SIDE, MATES = 5, 4
local BANNER = 2.2

function Score:start()
    local hud = self.hud
    for _, name in ipairs { "team", "score", "clock", "round", "ownscore", "otherscore", "banner", "bannertitle", "bannertext" } do self[name] = hud:part(name) end
    self.ownSigns, self.otherSigns = {}, {}
    for i = 1, SIDE do
        self.ownSigns[i], self.otherSigns[i] = hud:part("own" .. i), hud:part("other" .. i)
    end
    self.mates = {}
    hud:fill("team", { 1, 2, 3, 4 }, function(_, cell, _, i)
        local mate = { node = cell.Node }
        for _, name in ipairs { "name", "face", "frame", "alive", "life", "armour", "state", "statetext" } do mate[name] = cell:GetComm(name) end
        self.mates[i] = mate
    end)
    self.bannerLeft = 0
    local text = hud.text
    hud:on(SystemEvent.UI_BAT_ON_ROUND_START, function() self:tell(text(12449), "") end)
    hud:on(SystemEvent.UI_BAT_ON_ROUND_OVERTIME, function() self:tell(text(12450), "") end)
    hud:on(SystemEvent.BATTLE_ROUND_END, function(_, camp)
        local me = GameLuaManager.MyPlayer
        local own = me and me.charData and me.charData.camp
        self:tell(text(camp == 0 and 12425 or camp == own and 12423 or 12424), "")
    end)
end

function Score:tell(title, below)
    self.bannertitle.Value, self.bannertext.Value = title, below
    self.bannerLeft = BANNER
end

function Score:update(now)
    show(self.score.Node, now.InRound)
    if now.InRound then self:showRound(now) end
    self:showBanner(now)
    show(self.team.Node, not self.hud.covered)
    for i = 1, MATES do self:showMate(self.mates[i], now:Mate(i - 1)) end
end

function Score:showRound(now)
    clock(self.clock, now.Clock)
    write(self.ownscore, now.OwnScore)
    write(self.otherscore, now.OtherScore)
    if now.Round ~= self.number then
        self.number = now.Round
        self.round.Value = self.hud.text(12421, now.Round)
    end
    for i = 1, SIDE do
        self:sign(self.ownSigns[i], SIDE - i < now.OwnPlayers, SIDE - i < now.OwnAlive)
        self:sign(self.otherSigns[i], i <= now.OtherPlayers, i <= now.OtherAlive)
    end
end

-- A player's place: clear while he fights, pale when he is out.
function Score:sign(sign, taken, fights)
    show(sign.Node, taken)
    local alpha = fights and 1 or 0.25
    if self[sign] ~= alpha then
        self[sign] = alpha
        LuaMiniMapHelper.SetImageAlpha(sign, alpha)
    end
end

function Score:showBanner(now)
    if now.InRound and now.Readying then
        local rest = math.ceil(now.Clock)
        if rest ~= self.rest then
            self.rest = rest
            self:tell(self.hud.text(12421, now.Round), self.hud.text(12422))
        end
    end
    if self.bannerLeft > 0 then self.bannerLeft = self.bannerLeft - Time.Delta end
    show(self.banner.Node, self.bannerLeft > 0)
    self.banner.Alpha = math.min(math.max(self.bannerLeft, 0) * 4, 1)
end

function Score:showMate(row, mate)
    show(row.node, mate ~= nil)
    if not mate then return end
    if mate.PvpId ~= row.id then
        row.id = mate.PvpId
        row.name.Value = Names.byId(mate.PvpId)
        local c = CharacterService:colour(mate.CharacterId)
        row.face.Color = { r = c[1], g = c[2], b = c[3], a = 1 }
    end
    row.life.Amount = mate.Health / math.max(mate.HealthMax, 1)
    row.armour.Amount = mate.Armour / math.max(mate.ArmourMax, 1)
    local state = mate.Out and 12435 or mate.Down and 12434 or 0
    if state ~= row.shownState then
        row.shownState = state
        show(row.alive.Node, state == 0)
        show(row.state.Node, state ~= 0)
        if state ~= 0 then row.statetext.Value = self.hud.text(state) end
        row.state.Color = state == 12434 and { r = 0.73, g = 0.23, b = 0.13, a = 0.92 } or { r = 0.07, g = 0.11, b = 0.14, a = 0.66 }
        LuaMiniMapHelper.SetImageAlpha(row.name, state == 12435 and 0.42 or 1)
        LuaMiniMapHelper.SetImageAlpha(row.face, state == 12435 and 0.42 or 1)
    end
end

return Score
