local Base = require "view/Base"
local Party = require "view/Party"

-- The end of a battle: its result, own numbers, the team on the stage, the rivals, and the way on.
local Settlement = Base.new("Settlement")

local COUNTING = 0.4
local WAVE, CHEER, BEFORE_CHEER, APART = 1, 2, 0.3, 0.12
local CHEERS, CHEER_EVERY = 3, 3.5
local DEAF, GLANCE = 1, 0.05
local ROWS = 5
local BELOW_FEET = 90

function Settlement:shown(result)
    self.battle = result
    Sound.result(result.won)
    self:part("result").Color = result.colour
    self.plates = {}
    self:showTeam(result)
    self:show("rivalshead", not result.camps)
    self:show("campshead", result.camps ~= nil)
    self:showWords()
    self:press("lobby", Settlement.onBack)
    self:press("again", Entry.play)
    self:press("stop", Entry.stop)
    self.ways = self:part("ways")
    self.ways.Interactable = false
    self:hearSoon()
end

-- Fingers that were still fighting must not send the result away unseen, nor while the team behind the loading screen still dresses.
function Settlement:hearSoon()
    local covered = ViewHelper.isOpen("Loading")
    if not covered then self:greet() end
    ScriptTween.NoneTo(self.node, covered and GLANCE or DEAF):OnComplete(function()
        if covered then self:hearSoon() else self.ways.Interactable = true end
    end)
end

function Settlement:_AddListener()
    self:on("TEAM_CHANGED", Settlement.showWay)
    self:on("LANGUAGE_CHANGED", Settlement.showWords)
end

Settlement.hidden = Party.stop

-- The language may be another than when the battle ended.
function Settlement:showWords()
    local battle = self.battle
    local title, score = battle.words()
    self:write("result", title)
    self:write("score", score)
    self:write("about", tr("{0}, {1}, {2}", tr(battle.mode), tr(battle.map), ("%d:%02d"):format(battle.seconds // 60, battle.seconds % 60)))
    self:fill("rivals", Lists.first(battle.rivals or {}, ROWS), Settlement.showPlayer)
    self:fill("camps", Settlement.best(battle.camps or {}), Settlement.showCamp)
    for cell, member in pairs(self.plates) do self:showPlayer(cell, member) end
    self:showValues(battle.me)
    self:showWay()
end

-- Whom the next battle waits for, in words. Whoever has lost his camp meanwhile would begin it alone.
function Settlement:awaited()
    if self.battle.inCamp and Link.state ~= "on" then return Link.state == "lost" and tr "Looking for the camp again" or Link.reason(Link.ended) end
    local names = TeamService.awaited()
    return names ~= "" and tr("Waiting for {0}", names) or ""
end

-- What the team plays next, unless that is the same again; who is ready, and who still reads.
function Settlement:showWay()
    local next, awaited = ExcelData.Match[TeamService.mode()].ModeNameKey, self:awaited()
    local changes = next ~= self.battle.mode and tr("Next: {0}", tr(next)) or ""
    self:write("awaited", changes .. (changes ~= "" and awaited ~= "" and "  ·  " or "") .. awaited)
    local stop = Entry.stopWord()
    self:show("again", not stop)
    self:show("stop", stop ~= nil)
    self:write("again_text", Entry.word(tr "Play again"))
    self:write("stop_text", stop or "")
end

function Settlement:showValues(me)
    local values = {
        { tr "Kills", me.kills, Colour.Gold }, { tr "Damage", me.damage }, { tr "Deaths", me.falls }, { tr "Longest shot", me.longest, metres = true },
    }
    self:fill("values", values, function(_, cell, value)
        local label, amount, colour = table.unpack(value)
        local number = cell:GetComm("number")
        local function count(n) number.Value = value.metres and tr("{0} m", n) or tostring(n) end
        cell:SetText("label", label)
        number.Color = colour or Colour.Ink
        count(0)
        ScriptTween.To(self.node, 0, amount, COUNTING, count)
    end)
end

-- A fighter's feet as the camera sees them, moved onto the line of the foremost one, so that all plates make one row.
local function inRow(fighter, foremost)
    local eye, feet, front = CameraManager.Instance.mainCameraTrans.Position, fighter.nodeTrans.Position, foremost.nodeTrans.Position
    return { x = eye.x + (feet.x - eye.x) * (front.z - eye.z) / (feet.z - eye.z), y = front.y, z = front.z }
end

-- Lists come with the best first, and hold anything up to a whole camp of an open server.
function Settlement:showTeam(result)
    local fighters = Stage.lineUp(result.team)
    self:fill("team", Lists.first(result.team, #fighters), function(_, cell, member, i)
        self.plates[cell] = member
        local plate = cell:GetComm("plate")
        plate.targetPosition, plate.localOffset = inRow(fighters[i], fighters[1]), { x = 0, y = -BELOW_FEET }
        cell:SetActiveEx("line", member == result.me)
        if member == result.me then cell:GetComm("name").Color = Colour.Gold end
    end)
    self.fighters = fighters
end

-- Winners cheer together. Whoever has lost is greeted by his mates.
function Settlement:greet()
    local function play(emote, from, wait)
        for i = from, #self.fighters do
            ScriptTween.NoneTo(self.node, wait + i * APART):OnComplete(function()
                if self.node then self.fighters[i]:PlayForView(emote) end
            end)
        end
    end
    if not self.battle.won then return play(WAVE, 2, BEFORE_CHEER) end
    for cheer = 0, CHEERS - 1 do play(CHEER, 1, BEFORE_CHEER + cheer * CHEER_EVERY) end
    Party.over(self.fighters[1].nodeTrans, self)
end

function Settlement:showPlayer(cell, player)
    cell:GetComm("name"):WriteCut(player.called())
    cell:SetText("kills", tostring(player.kills))
    cell:SetText("harm", tostring(player.damage))
end

-- The first camps; if the own one is not among them, it takes the last row.
function Settlement.best(camps)
    local best = Lists.first(camps, ROWS)
    for i = ROWS + 1, #camps do
        if camps[i].own then best[ROWS] = camps[i] end
    end
    return best
end

function Settlement:showCamp(cell, camp)
    self:showPlayer(cell, camp)
    if camp.own then cell:GetComm("name"):WriteCut(tr "Your team") end
    cell:SetText("place", camp.place > 0 and tostring(camp.place) or "–")
    cell:GetComm("name").Color = camp.own and Colour.Gold or Colour.Ink
end

function Settlement:onBack()
    if self.node and self.ways.Interactable then Entry.home() end
end

return Settlement
