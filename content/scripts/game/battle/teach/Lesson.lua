-- First Steps: one thing to do after the other, with its key, and a golden mark in the world where it is done.
local Part = require "battle/Part"
local Steps = require "battle/teach/Steps"
local Lesson = Part.new "lesson waymark waysign wayaway task taskkey taskkey_text taskwords taskdone taskmore taskcount taskhelp"

local PATIENCE = 15 -- seconds until somebody who gets stuck is helped
local READING, PRAISE, FAREWELL, FALL = 0.8, 0.8, 5, 3
local LOOKED_X, LOOKED_Y, EDGE_X, EDGE_Y = 130, 260, 200, 260 -- on the canvas: near enough to the crosshair, and how far marks keep off the edges
local ABOVE_SKILLS = 360
local ABOVE_HEAD, ABOVE_BOARD = 2.3, 1.9
local LIFT, NAME = 76, 56 -- the mark stands on its place, or nobody could see what he is to hit; a rival's name needs room, too
local MARGIN, GAP, CAP_MARGIN, SIGN = 40, 22, 28, 56
local MORE_MARGIN = 30
local OWN_CAMP, OTHER_CAMP, KESTREL, WASP, NORTH, SOUTH = 1, 2, 201101000, 201501000, 0, 180
local show = Part.show

function Lesson:start()
    self.doing, self.praise, self.farewell, self.fall, self.height = {}, {}, {}, {}, 0
    self:on(SystemEvent.ON_HIT_ENEMY, function()
        self.hits = self.hits + 1
        if self.now.Scoped then self.aimedHits = self.aimedHits + 1 end
    end)
    -- Whoever takes his gun before its task wants to reload it, too.
    self:on(SystemEvent.ON_BAG_TAKE_ITEM2, function() self.rules:Arm(KESTREL) end)
    self:on(SystemEvent.CHARACTER_ON_KILLED, function(_, kill)
        if kill.victimPvpId == self.now.OwnId then self.fall.left = FALL end
        self.struck = self.struck or ExcelData.MeleeWp[kill.weaponId] ~= nil
    end)
end

function Lesson:speak()
    self.steps = Steps()
    if not self.step or self.praise.whole then return end
    self.step = self.steps[self.number]
    self:tell(self.step.say, self.step.key)
    self:count()
end

-- What the fighter has begun to do since this task stands there.
function Lesson:did(label) return self.deeds[label] == true end

function Lesson:notice(layer, label)
    if self.doing[layer] == label then return end
    self.doing[layer], self.deeds[label] = label, true
end

function Lesson:isNear(place, metres) return (place.x - self.me.X) ^ 2 + (place.z - self.me.Z) ^ 2 < metres ^ 2 end

function Lesson:meetMate(character, level, place) self.rules:AddFighter(OWN_CAMP, character, level, KESTREL, place, NORTH) end

function Lesson:meetRival(character, level, place)
    self.rivals[#self.rivals + 1] = self.rules:AddFighter(OTHER_CAMP, character, level, WASP, place, SOUTH)
end

function Lesson:meetDummy(character, place) self.rivals[#self.rivals + 1] = self.rules:AddDummy(character, place, SOUTH) end

function Lesson:lifeOf(id)
    local rival = self.now:Fighter(id)
    return rival.Out and 0 or rival.Health + rival.Armour
end

function Lesson:noteLives()
    self.lives = {}
    for _, id in ipairs(self.rivals) do self.lives[id] = self:lifeOf(id) end
end

-- Whether all rivals are out, or worse off than when their lives were noted.
function Lesson:haveAllLost()
    for _, id in ipairs(self.rivals) do
        local life = self:lifeOf(id)
        if life > 0 and life >= self.lives[id] then return false end
    end
    return true
end

-- Where the nearest rival is who still stands.
function Lesson:rival()
    local least, x, y, z = math.huge, nil, 0, nil
    for _, id in ipairs(self.rivals) do
        local rival = self.now:Fighter(id)
        local away = (rival.X - self.me.X) ^ 2 + (rival.Z - self.me.Z) ^ 2
        if not rival.Out and away < least then least, x, y, z = away, rival.X, rival.Y, rival.Z end
    end
    return x, y + ABOVE_HEAD, z
end

function Lesson:begin(number)
    local step = self.steps[number]
    self.number, self.step, self.since, self.isDone = number, step, 0, false
    self.deeds, self.hits, self.aimedHits, self.struck = {}, 0, 0, false
    self.rules:SendOthersAway()
    self.rivals, self.from = {}, self.body.nodeTrans.Position
    self.board = step.board and BattleLogic_Teach.FindBoard(step.board.x, step.board.z)
    if step.begin then step.begin(self) end
    self:tell(step.say, step.key)
    self:count()
end

-- What was done in another way than the one that the step teaches doesn't count; the help says which that is.
function Lesson:again()
    self:begin(self.number)
    self.since = PATIENCE
end

function Lesson:count()
    self.isHelped = false
    self:tellMore(tr("{0} of {1}", self.number, #self.steps), "")
end

-- The line below the task: which it is, and help for whoever gets stuck.
function Lesson:tellMore(count, help)
    self.taskcount.Value, self.taskhelp.Value = count, help
    show(self.taskmore, count ~= "")
    Part.lineUp(self.taskmore, MORE_MARGIN, GAP, { self.taskcount, self.taskhelp })
end

function Lesson:tell(words, key)
    self.taskkey_text.Value, self.taskwords.Value = key or "", words
    show(self.taskkey, key ~= nil)
    show(self.taskdone, key == nil)
    local sign = key and { self.taskkey, self.taskkey_text.Preferred.x + CAP_MARGIN } or { self.taskdone, SIGN }
    Part.lineUp(self.task, MARGIN, GAP, { sign, self.taskwords })
end

function Lesson:update()
    show(self.lesson, not self.me.Out)
    self:makeRoom(self.taskmore)
    self.body = GameLuaManager.MyPlayer
    if self:returns() or not self.body then return end
    self.rules = self.rules or BattleManager.Instance.BattleScene.logic
    if not self.step and not self.farewell.whole then self:begin(1) end
    local data = self.body.charData
    self:notice("base", data.currentBaseAction)
    self:notice("upper", data.currentUpLayerAction)
    self.height = self.body.nodeTrans.Position.y
    self:pointOut()
    if self.farewell.whole then return self:leave() end
    if self.praise.whole then return self:goOn() end
    self.since = self.since + Time.Delta
    if self.since > PATIENCE and not self.isHelped then
        self.isHelped = true
        self:tellMore(self.taskcount.Value, self.step.help)
    end
    if self.step.update then self.step.update(self) end
    self.isDone = self.isDone or self.step.done(self)
    -- Also what was done at once must have been read.
    if self.isDone and self.since > READING then
        self.praise.left, self.praise.whole = PRAISE, PRAISE
        self:tell(tr "Well done")
        self:tellMore(self.taskcount.Value, "")
        Sound.click()
    end
end

function Lesson:goOn()
    if Part.lasts(self.praise) then return end
    self.praise.whole = nil
    local number = self.number + 1
    if self.steps[number] then return self:begin(number) end
    self.step, self.farewell.left, self.farewell.whole = nil, FAREWELL, FAREWELL
    self:tell(tr "You know all you need. The Quarry waits!")
    self:tellMore("", "")
end

function Lesson:leave()
    if not Part.lasts(self.farewell) then BattleManager.Instance:StopBattle() end
end

-- Whoever has fallen begins the step anew; true while he is away.
function Lesson:returns()
    if not self.fall.left then return false end
    if not Part.lasts(self.fall) then
        self.rules:BringBack(self.from, 0)
        self.body = GameLuaManager.MyPlayer
        if self.step then self:begin(self.number) end
    end
    return true
end

-- Where the step is done: its place, or above its board, which may slide, or the nearest rival.
function Lesson:place()
    if not self.step then return nil end
    if self.board then
        local foot = self.board.Position
        return foot.x, foot.y + ABOVE_BOARD, foot.z
    end
    local at = self.step.at
    if at then return at.x, at.y, at.z end
    return self:rival()
end

-- The golden mark, which stays at the edge of the screen while its place is out of sight.
function Lesson:pointOut()
    local x, y, z = self:place()
    show(self.waymark, x ~= nil and not self.praise.whole)
    self.looksAtGoal = false
    if not x then return end
    local right, up = HudValues.PlaceOver(self.lesson, self.waymark, x, y, z)
    up = up + LIFT + (self.rivals[1] and NAME or 0)
    self.looksAtGoal = math.abs(right) < LOOKED_X and math.abs(up) < LOOKED_Y
    local size = self.lesson.Extent
    local wide, high = size.x / 2 - EDGE_X, size.y / 2 - EDGE_Y
    local east, north = x - self.me.X, z - self.me.Z
    local aside = (math.deg(math.atan(east, north)) - self.now.Heading + 180) % 360 - 180
    local isBehind = math.abs(aside) > 90
    if isBehind or math.abs(right) > wide then right = aside > 0 and wide or -wide end
    if isBehind then up = 0 end
    LuaUtils.SetLocalPosition(self.waymark, right, math.max(math.min(up, high), ABOVE_SKILLS - size.y / 2), 0)
    local metres = math.tointeger(math.sqrt(east * east + north * north) // 1)
    if self:tells("metres", metres) then self.wayaway.Value = tr("{0} m", metres) end
end

return Lesson
