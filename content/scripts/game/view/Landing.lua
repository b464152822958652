local Base = require "view/Base"
local Island = require "battle/royale/Island"
local Names = require "battle/Names"
local Places = require "battle/royale/Places"

-- Between a paid return and the dive: where to land. Who chooses nothing lands by his mates, wherever they go meanwhile.
local Landing = Base.new("Landing", "panel")

local ASIDE, MOVED = 20, 25

function Landing:shown(payer)
    self.now = HudValues.Read()
    self.left = BattleData.Instance:GetPlayerByPvpId(self.now.OwnId).ReviveTime
    self.whole, self.clock, self.share, self.isChosen = self.left, self:part("clock"), self:part("share"), false
    self.island = Island.new(self, function(x, z)
        Sound.click()
        self.isChosen = true
        self:choose(x, z)
    end)
    self:write("payer", payer ~= self.now.OwnId and tr("{0} has paid for you.", Names.fighter(payer)) or "")
    self:press("near", Landing.byMates)
    self:byMates()
    self:keepUp()
    self:Update()
end

-- The nearest mate who stands: how far he is from a place, and where.
function Landing:nearestMate(x, z)
    local least, nearest = math.huge, nil
    for place = 0, self.now.MateCount - 1 do
        local mate = self.now:Mate(place)
        local metres = mate:Away(x, z)
        if not mate.Out and not mate.Down and metres < least then least, nearest = metres, mate end
    end
    return nearest, least
end

function Landing:byMates()
    self.isChosen = false
    local mate = self:nearestMate(self.x or 0, self.z or 0)
    if mate then self:choose(mate.X + ASIDE, mate.Z) end
end

function Landing:choose(x, z)
    local ring, _, metres = self.now.Ring, self:nearestMate(x, z)
    self.x, self.z, self.island.chart.chosen = x, z, { x = x, z = z }
    GameLuaManager.SetRevivePoint(self.now.OwnId, { x = x, y = 0, z = z })
    self:write("place", Places.near(x, z))
    self:write("about", metres < math.huge and tr("{0} m from your mates", math.floor(metres)) or "")
    local safe = not ring.Known or math.sqrt((ring.SafeX - x) ^ 2 + (ring.SafeZ - z) ^ 2) < ring.SafeRadius
    self:write("safe", safe and tr "Inside the next ring" or tr "Outside the next ring")
    self:part("safe").Color = safe and Colour.Leaf or Colour.Orange
end

function Landing:Update()
    self.left = math.max(self.left - Time.Delta, 0)
    -- Without anybody to come back to, the fallen gets the result instead.
    if self.now.Royale.CampOut or self.now.Royale.Over then return self:close() end
    HudValues.Write(self.clock, math.ceil(self.left))
    self.share.Amount = self.left / math.max(self.whole, 1)
    if not self.isChosen and select(2, self:nearestMate(self.x or 0, self.z or 0)) > MOVED then self:byMates() end
    self.island:update()
end

return Landing
