local Base = require "view/Base"
local Island = require "battle/royale/Island"
local Marks = require "battle/royale/Marks"
local Names = require "battle/Names"
local Part = require "battle/Part"
local Places = require "battle/royale/Places"

-- The island of a battle royale. The battle goes on behind it, and walking closes it.
local Map = Base.new("Map", "panel")

local MATES, LEGEND = 4, 5

function Map:shown()
    self:press("back", Map.onBack)
    self:write("title", tr(ExcelData.Map[BattleData.Instance.SceneID].MapNameKey))
    self.now = HudValues.Read()
    self.island = Island.new(self, function(x, z)
        Sound.click()
        Marks.set(x, z)
    end)
    self.rows, self.legend = self:cells("mates", MATES, "face name where life"), self:cells("legend", LEGEND, "lsign lword")
    self.clock, self.share, self.second = self:part("clock"), self:part("share"), nil
    self:keepUp()
    self:Update()
end

function Map:Update()
    self.island:update()
    local second = math.floor(Time.RealSeconds)
    if second == self.second then return end
    self.second = second
    self:showRing(self.now.Ring)
    self:showLegend(self.now.Watched)
    for i, row in ipairs(self.rows) do
        Part.show(row.node, i <= self.now.MateCount)
        if i <= self.now.MateCount then self:showMate(row, self.now:Mate(i - 1), self.now.Watched) end
    end
    local lives = not self.now:Fighter(self.now.OwnId).Out
    self:show("clicksign", lives)
    self:show("clickword", lives)
end

function Map:showRing(ring)
    local closes = ring.Known and not ring.Over
    self:show("ringpanel", closes)
    if not closes then return end
    self:write("ringname", tr("Ring {0} of {1}", ring.Number, ring.Count))
    HudValues.WriteClock(self.clock, ring.Rest)
    self.share.Amount = ring.Rest / ring.Whole
    self:write("until", ring.Closing and tr "until it has closed" or tr "until it closes")
    self:write("harm", ring.Harm > 0 and tr("{0} damage a second outside", ring.Harm) or tr "Nothing hurts outside yet")
end

function Map:showLegend(me)
    local lines, own = {}, Marks.own()
    if own then lines[1] = { own.sign, own.colour, tr("Your mark, {0} m", math.floor(me:Away(own.x, own.z))) } end
    for _, mark in ipairs(Marks.list) do
        if mark.crate then lines[#lines + 1] = { mark.sign, mark.colour, tr("Air drop, {0} m", math.floor(me:Away(mark.x, mark.z))) } end
    end
    local flight = self.now.Royale.Flight
    if flight.HasShip and not flight.OnGround then lines[#lines + 1] = { "UI/Sign/updraft", Colour.Ink, tr "Course of the air ship" } end
    for i, row in ipairs(self.legend) do
        local line = lines[i]
        Part.show(row.node, line ~= nil)
        if line then
            row.lsign:SetImagePath(line[1])
            row.lsign.Color, row.lword.Value = line[2], line[3]
        end
    end
end

function Map:showMate(row, mate, me)
    row.name.Value = Names.fighter(mate.PvpId)
    row.face:SetImagePath(Names.face(mate.CharacterId))
    local metres = math.floor(me:Away(mate.X, mate.Z))
    row.where.Value = mate.Out and tr "Out" or mate.Down and tr("Down, {0} m", metres) or tr("{0} m, {1}", metres, Places.near(mate.X, mate.Z))
    row.where.Color, row.life.Color = mate.Down and Colour.Red or Colour.Ink, mate.Down and Colour.Red or Colour.Ink
    row.life.Amount = mate.Health / math.max(mate.HealthMax, 1)
end

function Map:onBack() self:close() end
function Map:onKeys() self:shortcut(PlayerKeys.Of(PlayerKey.Map), Map.onBack) end

return Map
