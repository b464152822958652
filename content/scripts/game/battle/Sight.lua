-- What lies between the world and the HUD: the picture of a scope, and the tints of being hurt, healed and mended.
local Sight = {}

local SCOPE, HURT, SHIELD_HURT = 9022, 9023, 9024
local HURT_SHAKE = 4

local function make(id) return ObjManager.Instance:CreatEffectById(id, nil, GameEnum.EffectType.Effect, true) end

function Sight.cover(_, effect)
    effect:SetParent(CameraManager.Instance.layerUIContent, true)
    effect:ScaleFullUIScreen()
    effect.node.Index = 0
end

function Sight:aim(_, throughScope)
    if throughScope and not self.scope then
        self.scope = make(SCOPE)
        self:cover(self.scope)
    elseif not throughScope and self.scope then
        self.scope:Dead()
        self.scope = nil
    end
end

function Sight:hurt(_, byPoison)
    local watched = CameraManager.Instance.target
    if byPoison or not watched then return end
    -- Many hits make one tint, not a wall of them.
    if self.tint then self.tint:Dead() end
    self.tint = make(watched.charData.ShieldCur > 0 and SHIELD_HURT or HURT)
    self:cover(self.tint)
    ShockEffectSystem.shockById(HURT_SHAKE, watched.nodeTrans.Position, watched)
end

function Sight:clear()
    self:aim(false, false)
    self.tint = nil
end

EventManager.add(SystemEvent.UI_BAT_SHOW_BUFF_EFFECT, Sight, Sight.cover)
EventManager.add(SystemEvent.ON_AIM_STATE_CHANGED, Sight, Sight.aim)
EventManager.add(SystemEvent.ON_HIT_BY_ENEMY_ALL_WP, Sight, Sight.hurt)
EventManager.add(SystemEvent.UI_CAMERA_FOCUS_TARGET, Sight, Sight.clear)
EventManager.add(SystemEvent.BATTLE_ON_UNLOADING_START, Sight, Sight.clear)

return Sight
