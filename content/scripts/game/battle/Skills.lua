-- The active skill with its cooldown, and the ultimate with its charge.
local Match = require "battle/Match"
local Part = require "battle/Part"
local Skills = Part.new "skill skillload skillsign skillwait ultimate ultimateload ultimatesign ultimatewait"

local show = Part.show

function Skills:start()
    self.active = { plate = self.skill, load = self.skillload, sign = self.skillsign, wait = self.skillwait, colour = Colour.Ink }
    self.charged = { plate = self.ultimate, load = self.ultimateload, sign = self.ultimatesign, wait = self.ultimatewait, colour = Colour.Gold }
    self:hear(SystemEvent.ON_RAVLEN_BUFF_ROUND, Skills.woke)
    if not Match.isTeaching() then self:on(SystemEvent.ON_OPEN_RAVLEN_BUFF, function() ViewHelper.showView("Ravlen") end) end
end

-- A stone of the player's plan wakes. After a death all do so again, which is no news; the one of the gun is always awake.
function Skills:woke(place)
    if place == 0 or self.me.PvpId ~= self.now.OwnId or not self:changed(place, true) then return end
    local stone = ExcelData.RavlenSkill[RavlenService:plan()[place]]
    ViewHelper.showFlowMsg(tr("Your charging ultimate makes you stronger: {0}", tr(stone.BuffExplanationKey)))
end

function Skills:update()
    local now = self.now
    self.active.colour = now.SkillMisses and Colour.Red or Colour.Ink
    -- In the training ground both work at each press.
    local free = Match.isTraining() and not Match.isTeaching()
    self:showSkill(self.active, now.SkillId, now.SkillWorks, free and 1 or now.SkillShare, not free and now.SkillShare < 1)
    self:showSkill(self.charged, now.UltimateId, now.UltimateWorks, free and 1 or now.Charge,
        not free and (now.Charge < 1 or now.UltimateWait > 0))
    HudValues.Write(self.skillwait, math.ceil(now.SkillWait))
    local percent = math.floor(now.Charge * 100)
    if self:tells("percent", percent) then self.ultimatewait.Value = tr("{0} %", percent) end
    if now.Charge >= 1 then HudValues.Write(self.ultimatewait, math.ceil(now.UltimateWait)) end
end

function Skills:showSkill(tile, id, works, share, unready)
    local row = ExcelData.Skill[id]
    if row and self:changed(tile.sign, id) then tile.sign:SetImagePath(row.ShowIcon) end
    local waits = unready and not works
    tile.load.Amount = works and 1 or share
    local colour = works and Colour.Leaf or tile.colour
    if not self:changed(tile, waits or colour) then return end
    show(tile.wait, waits)
    tile.plate.EdgeWidth = waits and 0 or 3
    tile.plate.Edge, tile.sign.Color = colour, colour
    LuaMiniMapHelper.SetImageAlpha(tile.sign, waits and 0.16 or 1)
end

return Skills
