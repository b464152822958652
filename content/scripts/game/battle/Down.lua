-- Knocked down: the life that runs out, and who could help.
local Names = require "battle/Names"
local Part = require "battle/Part"
local Down = Part.new "down downnumber downlife helper helping helped helpwait crawl"

local show, write = Part.show, HudValues.Write

-- For so long it says why nobody lifts him up any more.
local EXPLAINED = 3

-- Metres. A mate so near comes to lift him up, and can't while he crawls on.
local NEAR = 8

function Down:start()
    self.lift, self.dropped = {}, {}
    self.liftSeconds = ExcelData.Fall_Rescue[1].RescueTime
    self:on(SystemEvent.ON_BERESCUED_STATE, function(_, helped)
        if helped then self.lifter = self:findLifter() end
        self.lift.left = helped and self.liftSeconds or nil
        self.dropped.left = nil
    end)
    self:hear(SystemEvent.ON_RESCUE_BROKEN, Down.parted)
end

-- Both read why the help has ended too soon. A helper who is down himself knows.
function Down:parted(helper, downed, tooFar)
    local isHelper, helperIsDown = self.now.OwnId == helper, self.now:Fighter(helper).Down
    if isHelper and helperIsDown or not isHelper and self.now.OwnId ~= downed then return end
    local name = Names.fighter(isHelper and downed or helper)
    local why = helperIsDown and tr("{0} is down, too", name) or tooFar and tr("Too far from {0}", name)
        or isHelper and tr("You let go of {0}", name) or tr("{0} let go of you", name)
    if isHelper then return ViewHelper.showFlowMsg(why) end
    self.dropped.left, self.dropped.why = EXPLAINED, why
end

function Down:update()
    local me = self.me
    local down = me.Down and me.PvpId == self.now.OwnId
    show(self.down, down)
    if not down then
        self.dropped.left = nil
        return
    end
    write(self.downnumber, me.Health)
    self.downlife.Amount = me.Health / math.max(me.HealthMax, 1)
    local lifted = Part.lasts(self.lift)
    show(self.helping, lifted)
    if lifted then
        self.helped.Sweep = 360 * (1 - self.lift.left / self.liftSeconds)
        write(self.helpwait, math.ceil(self.lift.left))
    end
    local id, metres = self:nearestMate()
    local waits = lifted or metres < NEAR
    if self:tells("crawl", waits) then
        self.crawl.Value = waits and tr "Stay where you are, so that a mate can lift you up." or tr "Crawl behind cover until a mate lifts you up."
    end
    local why = Part.lasts(self.dropped) and id and self.dropped.why
    id = lifted and self.lifter or id
    if not self:tells("helper", why or id and (lifted and id or metres) or false) then return end
    self.helper.Value = not id and tr "Nobody is left to help you"
        or why
        or lifted and tr("{0} is lifting you up", Names.fighter(id))
        or tr("{0} is {1} m away", Names.fighter(id), metres)
end

-- Two mates may stand beside him, but only one kneels.
function Down:findLifter()
    for place = 0, self.now.MateCount - 1 do
        local id = self.now:Mate(place).PvpId
        local mate = ObjManager.Instance:GetCharacterByPvpId(id)
        if mate and mate.charData.LiftedPvpId == self.me.PvpId then return id end
    end
end

function Down:nearestMate()
    local me, nearest, least = self.me, nil, math.huge
    for place = 0, self.now.MateCount - 1 do
        local mate = self.now:Mate(place)
        local metres = math.floor(me:Away(mate.X, mate.Z))
        if not mate.Out and not mate.Down and metres < least then nearest, least = mate.PvpId, metres end
    end
    return nearest, least
end

return Down
