-- Maps that a device fetches only when its player wants them, and the content of camps that play another one.
Supplies = {}

local MEGABYTE = 1 << 20
local MAP = DownloadType.Scene

function Supplies.lacks(map) return GameLuaManager.NeedDownload(map, MAP) end
function Supplies.isComing(map) return GameLuaManager.IsDownloading(map, MAP) end

-- Starts to fetch a map, or stops it; what has come stays for the next time.
function Supplies.toggle(map)
    if Supplies.isComing(map) then GameLuaManager.StopDownload(map, MAP) else GameLuaManager.Download(map, MAP) end
end

-- How many megabytes are here, and how many there are.
function Supplies.size(map)
    return GameLuaManager.GetFileSize(map, MAP) / MEGABYTE, GameLuaManager.GetTotalSize(map, MAP) / MEGABYTE
end

-- Only content with the signature of this game's makers is ever played: without their key there is no use in asking, nor for what has been sought in vain.
function Supplies.mayBecome(version)
    local settings = GameSettings.Instance
    return settings.contentKey ~= "" and settings.versionSought ~= version
end

-- Starts the game anew with the content of a camp, and goes back there.
function Supplies.changeTo(source, camp)
    local settings = GameSettings.Instance
    settings.isLoadRemoteAsset, settings.WebPath, settings.versionSought, settings.campAtStart = true, source.web, source.version, camp
    GameMain.Instance:Restart()
end
