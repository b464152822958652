-- What holds for the whole program.
local Global = {}

local QUALITY = "setting_2301"

-- Applies the stored picture quality. A first start takes the lowest where a processor has to draw, else the third of four.
function Global.InitQuality()
    local tier = LocalCache.GetInt(QUALITY, 0)
    if tier == 0 then
        tier = GameLuaManager.DrawsInSoftware and 1 or 3
        LocalCache.SetInt(QUALITY, tier)
    end
    if GameQualitySettings.SetQualityLevel then GameQualitySettings.SetQualityLevel(tier) end
end

return Global
