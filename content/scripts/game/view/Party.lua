-- Confetti over those who have won.
local Party = {}

local CONFETTI = 9031
local SHOWERS, SHOWER_EVERY, ABOVE = 3, 2.2, 3.4

-- Around a fighter, as long as the screen's node is there.
function Party.over(fighter, node)
    local at = fighter.Position
    for i = 0, SHOWERS - 1 do
        ScriptTween.NoneTo(node, 0.1 + i * SHOWER_EVERY):OnComplete(function()
            ObjManager.Instance:CreatEffectById(CONFETTI, nil, GameEnum.EffectType.Effect, true).nodeTrans.Position = { x = at.x, y = at.y + ABOVE, z = at.z }
        end)
    end
end

return Party
