-- Confetti over those who have won.
local Party = {}

local CONFETTI = 9031
local SHOWERS, SHOWER_EVERY, ABOVE = 3, 2.2, 3.4

local falling = {}

-- Around a fighter, as long as the screen is open.
function Party.over(fighter, screen)
    local at = fighter.Position
    for i = 0, SHOWERS - 1 do
        ScriptTween.NoneTo(screen.node, 0.1 + i * SHOWER_EVERY):OnComplete(function()
            if not screen.node then return end
            local shower = ObjManager.Instance:CreatEffectById(CONFETTI, nil, GameEnum.EffectType.Effect, true)
            shower.nodeTrans.Position = { x = at.x, y = at.y + ABOVE, z = at.z }
            falling[#falling + 1] = shower
        end)
    end
end

-- The next screen may show the same place.
function Party.stop()
    for _, shower in ipairs(falling) do shower:recycleSelfImm() end
    falling = {}
end

return Party
