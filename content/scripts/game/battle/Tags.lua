-- Over heads: the names of mates, and the life of the rival under the crosshair, or of the player's killer.
local Death = require "view/Death"
local Names = require "battle/Names"
local Part = require "battle/Part"
local Tags = Part.new "tags rival rivalname rivallife rivalarmour teamcorner map counts ring hints"

local MATES, LINGERS = 4, 0.5
-- Of mates whose names would stand closer together than this only the first shows his.
local APART_X, APART_Y = 130, 36
-- So far a name reaches to both sides of where it stands; a rival's stands to the left of his life.
local HALF, RIVAL_HALF = 70, 150
local MARGIN = 12
local show = Part.show

function Tags:start()
    self.mates = self:cells("matetags", MATES, "above label matename")
    for i, tag in ipairs(self.mates) do tag.fighter = self.now:Mate(i - 1) end
    self.aimed, self.corners = {}, { self.teamcorner, self.map.Rect, self.counts.Rect, self.ring.Rect, self.hints.Rect }
    for _, row in ipairs(self.hud.feed) do self.corners[#self.corners + 1] = row.ground.Rect end
    self:on(SystemEvent.UI_ON_RED_HP_SHOW, function(_, data, under)
        if under then self.aimed.id = data.PvpId end
        self.aimed.left = under and math.huge or LINGERS
    end)
end

function Tags:speak() self.names = {} end

function Tags:update()
    local fallen, id = ViewHelper.isOpen("Death"), Part.lasts(self.aimed) and self.aimed.id
    for i, tag in ipairs(self.mates) do self:showMate(tag, not fallen and i <= self.now.MateCount and not self.royale.Flight.Aboard) end
    if fallen then id = Death.killerId end
    local rival = id and self.now:Fighter(id) or false
    if not rival or rival.Out then return show(self.rival, false) end
    HudValues.PlaceAbove(self.tags, self.rival, rival.PvpId)
    -- The killer's is read on the screen of one's own death, which has other corners.
    show(self.rival, fallen or self:isFree(self.rival, RIVAL_HALF))
    if self:tells("rival", rival.PvpId) then self.rivalname.Value = Names.fighter(rival.PvpId) end
    self.rivallife.Amount = rival.Health / math.max(rival.HealthMax, 1)
    self.rivalarmour.Amount = rival.Armour / math.max(rival.ArmourMax, 1)
end

function Tags:showMate(tag, taken)
    local mate = tag.fighter
    local shown = taken and not mate.Out and mate.PvpId ~= self.me.PvpId
    if shown then
        tag.x, tag.y = HudValues.PlaceAbove(self.tags, tag.above, mate.PvpId)
        -- Not over the list of mates, nor under the small map with its numbers, the news below it or the list of keys.
        shown = self:isFree(tag.above, HALF)
    end
    show(tag.node, shown)
    tag.isShown = shown
    if not shown then return end
    local named = self:standsApart(tag) and mate.PvpId
    if not self:tells(tag, named) then return end
    show(tag.label, named ~= false)
    if not named then return end
    tag.matename.Value = self:nameOf(named)
    Part.lineUp(tag.label, MARGIN, 0, { tag.matename })
end

function Tags:nameOf(id)
    self.names[id] = self.names[id] or Names.fighter(id)
    return self.names[id]
end

function Tags:standsApart(tag)
    for _, other in ipairs(self.mates) do
        if other == tag then return true end
        if other.isShown and math.abs(other.x - tag.x) < APART_X and math.abs(other.y - tag.y) < APART_Y then return false end
    end
end

return Tags
