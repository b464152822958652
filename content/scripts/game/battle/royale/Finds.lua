-- What lies within reach of whoever is watched: the three best things. The player also reads what each would bring him, and E takes the first, unless he
-- has as good himself.
local Items = require "battle/royale/Items"
local Part = require "battle/Part"
local Finds = Part.new ""

local ROWS = 3
local show = Part.show

function Finds:start()
    self.rows = self:cells("finds", ROWS, "find findgrade findpicture findname findabout findkey findcount")
    for i, row in ipairs(self.rows) do
        row.thing = self.royale:Find(i - 1)
    end
    -- What a find is worth depends on what one has.
    for _, event in ipairs(Items.CHANGES) do self:on(event, function() self.stale = true end) end
end

function Finds:update()
    local someone, armour = self:changed("who", self.me.PvpId), self:changed("armour", self.me.Armour)
    if someone or armour or self.stale then
        self.stale = false
        self.said = {}
    end
    for i, row in ipairs(self.rows) do
        show(row.node, i <= self.royale.FindCount)
        if i <= self.royale.FindCount then self:showFind(row, row.thing.ItemId, row.thing.Count, row.thing.Fits, row.thing.IsNext) end
    end
end

function Finds:showFind(row, id, count, fits, isNext)
    if not self:tells(row, ((id * 1000 + count) * 2 + (isNext and 1 or 0)) * (fits and 1 or -1)) then return end
    local words, gains = Items.isGun(id) and Items.class(id) or "", false
    if self.me.PvpId == self.now.OwnId then words, gains = Items.worth(id, fits, count) end
    row.find.EdgeWidth = isNext and 3 or 0
    show(row.findkey, isNext)
    row.findname.Value, row.findabout.Value = Items.name(id), words
    row.findabout.Color = gains and Colour.Leaf or Colour.Faint
    row.findpicture:SetImagePath(Items.picture(id))
    row.findgrade.Color = Items.grade(id)
    row.findcount.Value = count > 1 and Items.stacks(id) and tostring(count) or ""
end

return Finds
