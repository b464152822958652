-- Who took out whom, and which mate has left, the newest on top.
local Match = require "battle/Match"
local Names = require "battle/Names"
local Part = require "battle/Part"
local Feed = Part.new "feedplace"

local ROWS, STAYS = 4, 5
local WEAPON, MARGIN, GAP = 96, 20, 16
-- In a battle royale the map is larger, and numbers stand below it; elsewhere the ring's clock may.
local LOWER, BELOW_RING = 186, 58

function Feed:start()
    self.rows, self.news = self:cells("feed", ROWS, "ground killer weapon victim"), {}
    self.hud.feed = self.rows
    local at = self.feedplace.Offset
    self.feedplace.Offset = { x = at.x, y = at.y - (Match.isRoyale() and LOWER or Match.hasRing() and BELOW_RING or 0) }
    self:hear(SystemEvent.CHARACTER_ON_KILLED, function(_, kill)
        local killer, victim, own = kill.killerPvpId, kill.victimPvpId, self.now.OwnId
        self:add {
            killer = killer ~= victim and self:somebody(killer), victim = self:somebody(victim), weapon = kill.weaponId,
            isOwn = killer == own or victim == own,
        }
    end)
    self:hear(SystemEvent.PLAYER_EXIT, Feed.leaves)
end

function Feed:leaves(id)
    local player = BattleData.Instance:GetPlayerByPvpId(id)
    if player and id ~= self.now.OwnId and player.Camp == self.now.OwnCamp and not player.IsAI then self:add { gone = id } end
end

-- First Steps sends people away whom a line still names.
function Feed:somebody(id)
    local player = BattleData.Instance:GetPlayerByPvpId(id)
    return player and {
        called = Names.lasting(player),
        colour = id == self.now.OwnId and Colour.Gold or player.Camp == self.now.OwnCamp and Colour.Teal or Colour.Red,
    }
end

function Feed:add(news)
    news.left = STAYS
    table.insert(self.news, 1, news)
    self.news[ROWS + 1] = nil
    self:speak()
end

function Feed:speak()
    for i, news in ipairs(self.news) do
        local row = self.rows[i]
        Part.show(row.weapon, not news.gone)
        Part.show(row.victim, not news.gone)
        if news.gone then self:writeGone(row, news.gone) else self:writeKill(row, news) end
    end
end

function Feed:writeGone(row, id)
    row.killer.Value, row.killer.Color = tr("{0} has left the battle", Names.fighter(id)), Colour.Teal
    row.ground.EdgeWidth = 0
    Part.lineUp(row.ground, MARGIN, GAP, { row.killer })
end

function Feed:writeKill(row, kill)
    self:name(row.killer, kill.killer)
    self:name(row.victim, kill.victim)
    row.weapon:SetImagePath((select(2, Names.weapon(kill.weapon))))
    row.ground.EdgeWidth = kill.isOwn and 3 or 0
    Part.lineUp(row.ground, MARGIN, GAP, { row.killer, { row.weapon, WEAPON }, row.victim })
end

function Feed:name(text, somebody)
    text.Value = somebody and somebody.called() or ""
    if somebody then text.Color = somebody.colour end
end

function Feed:update()
    -- From the air the map takes the whole corner.
    Part.show(self.feedplace, self.royale.Flight.OnGround)
    for i = ROWS, 1, -1 do
        local news = self.news[i]
        if news and not Part.lasts(news) then self.news[i] = nil end
        Part.show(self.rows[i].node, self.news[i] ~= nil)
    end
end

return Feed
