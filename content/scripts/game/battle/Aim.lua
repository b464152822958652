-- The crosshair, the marks of hits, and from where one was shot.
local Aim = {}

local MARK, SHOT = 0.15, 1.6
local INK, GOLD, RED = { r = 1, g = 0.98, b = 0.94, a = 1 }, { r = 1, g = 0.77, b = 0.36, a = 1 }, { r = 1, g = 0.48, b = 0.35, a = 1 }
local LEAST, MOST = 9, 150

function Aim:start()
    local hud = self.hud
    self.cross, self.aim = hud:part("cross"), hud:part("aim")
    self.spread, self.mark = 15, 0
    self.shots = {}
    for i = 1, 3 do self.shots[i] = { arc = hud:part("shot" .. i), left = 0, from = 0 } end
    hud:on(SystemEvent.UI_CROSSHAIR_STATE, function(_, spread) self.spread = spread end)
    hud:on(SystemEvent.ON_HIT_ENEMY, function(_, head) self:hit(head and GOLD or INK, MARK) end)
    hud:on(SystemEvent.ON_KILL_ENEMY, function(_, _, kind)
        if kind ~= 2 and kind ~= 3 then self:hit(RED, MARK * 3) end
    end)
    hud:on(SystemEvent.ON_HIT_BY_ENEMY, function(_, attacker) self:shot(attacker) end)
end

function Aim:hit(colour, seconds)
    self.cross.MarkColor = colour
    self.mark, self.marks = seconds, seconds
end

function Aim:shot(attacker)
    if not attacker or not attacker.charData then return end
    local id, oldest = attacker.charData.PvpId, self.shots[1]
    for _, shot in ipairs(self.shots) do
        if shot.from == id then
            oldest = shot
            break
        end
        if shot.left < oldest.left then oldest = shot end
    end
    oldest.from, oldest.left = id, SHOT
end

function Aim:update(now)
    local cross = self.cross
    LuaMiniMapHelper.SetNodeActive(self.aim.Node, now.Present and not now.Me.Out)
    cross.Lines = now.HoldsGun and not now.Scoped and not now.Me.Down
    cross.Spread = math.min(math.max(self.spread, LEAST), MOST)
    if self.mark > 0 then
        self.mark = self.mark - Time.Delta
        cross.Mark = self.mark / self.marks * 2
    end
    for _, shot in ipairs(self.shots) do
        if shot.left > 0 then
            shot.left = shot.left - Time.Delta
            local there, x, z = HudValues.Place(shot.from)
            local node = shot.arc.Node
            LuaMiniMapHelper.SetNodeActive(node, shot.left > 0 and there)
            if there then
                local angle = math.deg(math.atan(x - now.Me.X, z - now.Me.Z)) - now.Heading
                LuaUtils.SetLocalEulerAngles(node, 0, 0, -angle)
            end
        end
    end
end

return Aim
