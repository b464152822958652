-- What holds for the whole program.
local Global = {}

function Global.InitQuality() SettingService.restore() end

return Global
