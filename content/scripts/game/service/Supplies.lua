-- Maps that a device fetches only when its player wants them.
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
