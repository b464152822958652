-- The player's profile and choices. For now they live on this device.
Backend = {}

local KEY = "profile"

local fresh = {
    name = "", wins = 0, kills = 0, battles = 0,
    character = 101010000, gun = 201101000, mode = 10004, map = 7, bots = 1,
}

local profile

function Backend.profile()
    if profile then return profile end
    -- Nothing is stored at the first start; a damaged store reads as nothing, too.
    local stored = LocalCache.GetFromJson(KEY) or {}
    profile = {}
    for key, value in pairs(fresh) do
        profile[key] = type(stored[key]) == type(value) and stored[key] or value
    end
    return profile
end

function Backend.save()
    if profile then LocalCache.SetToJson(KEY, profile) end
end

-- Enters with a name. Each name has its own settings on this device.
function Backend.enter(name)
    Backend.profile().name = name
    Backend.save()
    local settings = GameSettings.Instance
    settings.UID = "local_" .. name
    settings.Nickname = name
end
