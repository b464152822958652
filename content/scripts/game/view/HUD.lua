local Base = require "view/Base"

-- What is seen during a battle. Its parts stand in "battle"; each fills its own corner from the values of the frame.
local HUD = Base.new("HUD")

local names = { "battle/Body", "battle/Aim", "battle/Score", "battle/Map", "battle/News" }
-- A part that fails rests for a while instead of failing in every frame.
local REST = 5

function HUD:shown()
    self.parts = {}
    for _, name in ipairs(names) do
        local part = setmetatable({ hud = self, wakes = 0 }, { __index = require(name) })
        self.parts[#self.parts + 1] = part
        part:start()
    end
    Utils.AddMissingComponent(self.node, "LuaUpdateBehavior"):SetLuaTable(self)
end

function HUD:Update()
    local now = HudValues.Read()
    for _, part in ipairs(self.parts) do
        if part.wakes > 0 then
            part.wakes = part.wakes - Time.Delta
        else
            local ok, problem = xpcall(part.update, debug.traceback, part, now)
            if not ok then
                part.wakes = REST
                DebugLog.LogError(problem)
            end
        end
    end
end

function HUD:_AddListener()
    self:on(SystemEvent.CHARACTER_ON_KILLED, HUD.killed)
    self:on(SystemEvent.CHARACTER_ON_CREATE, HUD.created)
    self:on(SystemEvent.BATTLELOGIC_ON_STOP, HUD.over)
end

local function mine(id)
    local me = GameLuaManager.MyPlayer
    return me and me.charData and me.charData.PvpId == id
end

function HUD:killed(kill)
    if mine(kill.victimPvpId) and not ViewHelper.isOpen("Settlement") then ViewHelper.showView("Death", kill) end
end

function HUD:created(id)
    if mine(id) and ViewHelper.isOpen("Death") then ViewHelper.closeView("Death") end
end

function HUD:over()
    ViewHelper.showView("Settlement")
    self:close()
end

function HUD:onBack() ViewHelper.showView("Pause") end

-- Who is out looks on from mate to mate.
function HUD:onKeys()
    local me = GameLuaManager.MyPlayer
    if not me or not me.charData or me.charData.serverDead ~= GameEnum.CharDeadState.Dead then return end
    if Input.Pressed(Key.D) then HUD.watch(1) elseif Input.Pressed(Key.A) then HUD.watch(-1) end
end

local watched = 0

-- Lets the camera follow the next mate who still fights, or the one before.
function HUD.watch(step)
    local now = HudValues.Read()
    for _ = 1, now.MateCount do
        watched = (watched + step) % now.MateCount
        local mate = now:Mate(watched)
        local player = not mate.Out and ObjManager.Instance:GetCharacterByPvpId(mate.PvpId)
        if player then
            CameraManager.Instance:FocusPlayer(player)
            return true
        end
    end
    return false
end

return HUD
