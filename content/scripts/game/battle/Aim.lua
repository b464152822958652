-- The middle of the screen: the crosshair, the marks of hits, the reload, and from where one was hurt.
local Part = require "battle/Part"
local Aim = Part.new "aim cross reloading reloaded empty emptykey emptykey_text emptywords"

local HIT, HEAD, KILL, HURT = 0.2, 0.3, 0.6, 1.6
local KEY, MARGIN, GAP = 40, 22, 10
local STRIKES = 0.07 -- seconds in which the marks of a hit come together
local LEAST_SPREAD, MOST_SPREAD = 9, 150
local LOOKS = { [0] = Colour.Teal, Colour.Red, Colour.Ink }
local show = Part.show

function Aim:start()
    self.mark, self.reload, self.lift = {}, {}, {}
    self.harms = self:cells("harms", 4, "arc")
    self:on(SystemEvent.UI_CROSSHAIR_STATE, function(_, spread) self.cross.Spread = math.min(math.max(spread, LEAST_SPREAD), MOST_SPREAD) end)
    self:on(SystemEvent.UI_ON_CROSS_COLOR_SHOW, function(_, look) self.cross.Color = LOOKS[look] end)
    self:on(SystemEvent.ON_HIT_ENEMY, function(_, head) self:hit(head and Colour.Gold or Colour.Ink, head and HEAD or HIT, head) end)
    self:on(SystemEvent.ON_HIT_GOD, function() self:hit(Colour.Zone, HIT) end)
    -- For whoever only helped there is no part that was hit.
    self:on(SystemEvent.ON_KILL_ENEMY, function(_, _, _, part)
        if part then self:hit(Colour.Red, KILL, true) end
    end)
    self:on(SystemEvent.ON_HIT_BY_ENEMY_ALL_WP, Aim.hurt)
    self:on(SystemEvent.KEY_INPUT_ONRELOAD_STATE, Aim.busy)
    self:on(SystemEvent.ON_USE_ITEM_BEGIN, function(_, _, seconds) self:busy(seconds) end)
    self:on(SystemEvent.ON_USE_ITEM_CANCELLED, function() self:busy(nil) end)
    self:on(SystemEvent.ON_RESCUE_START, function(_, lifts)
        -- Not with the hands' work: putting the gun away ends a reload after this.
        local seconds = lifts and ObjManager.Instance:GetCharacterByPvpId(self.me.PvpId).charData.LiftSeconds or nil
        self.lift.left, self.lift.whole = seconds, seconds
    end)
    self:on(SystemEvent.UI_CAMERA_FOCUS_TARGET, Aim.forget)
end

-- The key that helps whoever is short of rounds. When none are left at all, only the blade does.
function Aim:remedy()
    local now = self.now
    if not now.ShortOfRounds then return false end
    return now.Reserve ~= 0 and PlayerKey.Reload or now.Magazine == 0 and PlayerKey.Strike
end

function Aim:advise(key)
    show(self.empty, key ~= false)
    if not key or not self:tells("remedy", key) then return end
    self.emptykey_text.Value, self.emptywords.Value = Keys.name(key), key == PlayerKey.Reload and tr "Reload" or tr "Strike"
    Part.lineUp(self.empty, MARGIN, GAP, { { self.emptykey, KEY }, self.emptywords })
end

-- The hit that kills is told after the kill, and must not paint over it.
function Aim:hit(colour, seconds, strong)
    if (self.mark.left or 0) > seconds then return end
    self.cross.MarkColor, self.cross.Strong = colour, strong or false
    self.mark.left, self.mark.whole = seconds, seconds
end

function Aim:hurt(attacker)
    local id = attacker and attacker.charData.PvpId
    if id and id ~= self.me.PvpId then Part.cellFor(self.harms, id).left = HURT end
end

-- The hands reload or bind a wound; no seconds end that.
function Aim:busy(seconds) self.reload.left, self.reload.whole = seconds, seconds end

function Aim:forget()
    self.reload.left, self.lift.left = nil, nil
    for _, harm in ipairs(self.harms) do harm.left = nil end
end

function Aim:update()
    local now, me, mark = self.now, self.me, self.mark
    local work = Part.lasts(self.lift) and self.lift or Part.lasts(self.reload) and self.reload
    show(self.aim, not me.Out and not self.round.Over and self.royale.Flight.OnGround and not ViewHelper.isOpen("Death"))
    show(self.reloading, work ~= false)
    self:advise(not work and not me.Down and me.PvpId == now.OwnId and self:remedy())
    if work then self.reloaded.Sweep = 360 * (1 - work.left / work.whole) end
    self.cross.Lines = now.HoldsGun and not work and not now.Scoped and not me.Down
    self.cross.Dot = not now.Scoped
    self.cross.Mark = Part.lasts(mark) and 2 * mark.left / mark.whole or 0
    self.cross.Blow = mark.left and 1 - (mark.whole - mark.left) / STRIKES or 0
    self.cross.Barred = now.Barred
    for _, harm in ipairs(self.harms) do self:showHarm(harm) end
end

function Aim:showHarm(harm)
    show(harm.node, Part.lasts(harm))
    if not harm.left then return end
    local attacker, me = self.now:Fighter(harm.id), self.me
    if not attacker.Out then harm.x, harm.z = attacker.X, attacker.Z end
    local bearing = math.deg(math.atan((harm.x or me.X) - me.X, (harm.z or me.Z) - me.Z))
    LuaUtils.SetLocalEulerAngles(harm.arc, 0, 0, self.now.Heading - bearing)
    LuaMiniMapHelper.SetImageAlpha(harm.arc, math.min(2 * harm.left, 1))
end

return Aim
