-- The player's profile and choices. They belong to this device; a camp is told of them, and counts its own battles.
Backend = { LONGEST_NAME = 14 }

local KEY = "profile"
local ROOK, KESTREL, QUARRY_BRAWL, EASY, WAVE = 101010000, 201101000, 10004, 1, 1

local function isCount(value) return math.type(value) == "integer" and value >= 0 end
local function isTable(value) return type(value) == "table" end
local function isSwitch(value) return type(value) == "boolean" end
local function isName(value) return type(value) == "string" and (utf8.len(value) or math.huge) <= Backend.LONGEST_NAME end

-- What a new player has, and how to tell a sound stored value. The services check what is inside their tables.
local function fields()
    return {
        name = { "", isName },
        wins = { 0, isCount },
        kills = { 0, isCount },
        battles = { 0, isCount },
        character = { ROOK, CharacterService.isOpen },
        gun = { KESTREL, WeaponService.isPlain },
        mode = { QUARRY_BRAWL, MatchService.canPlay },
        bots = { EASY, function(level) return ExcelData.AILevel[level] ~= nil end },
        mates = { true, isSwitch },
        offered = { false, isSwitch }, -- First Steps, once
        emote = { WAVE, WarehouseService.owns },
        outfits = { {}, isTable },
        finishes = { {}, isTable },
        attachments = { {}, isTable },
        ravlen = { {}, isTable },
    }
end

local profile

-- Whatever is lost, damaged or from another version of the game is replaced by itself; the rest stays.
local function repaired(stored)
    local sound = {}
    for name, field in pairs(fields()) do
        local fresh, isSound = table.unpack(field)
        local value = stored[name]
        if math.type(value) == "float" then value = math.tointeger(value) end
        if value ~= nil and isSound(value) then sound[name] = value else sound[name] = fresh end
    end
    return sound
end

function Backend.profile()
    profile = profile or repaired(LocalCache.GetFromJson(KEY) or {})
    return profile
end

-- Changes the profile here and, by itself, the stored one: a second window of the game may have changed that meanwhile.
function Backend.change(edit)
    edit(Backend.profile())
    LocalCache.ChangeJson(KEY, function(stored)
        stored = repaired(stored)
        edit(stored)
        return stored
    end)
end

function Backend.set(field, value)
    Backend.change(function(changed) changed[field] = value end)
    EventManager.dispatchEvent("CHOICE_CHANGED", field)
end

-- Tables such as "outfits" hold a choice for each id. Stored keys are texts, so ids are made texts here.
function Backend.choice(field, id) return Backend.profile()[field][tostring(id)] end

function Backend.choose(field, id, value)
    Backend.change(function(changed) changed[field][tostring(id)] = value end)
    EventManager.dispatchEvent("CHOICE_CHANGED", field, id)
end

function Backend.enter(name)
    Backend.set("name", name)
    local settings = GameSettings.Instance
    settings.UID = "local_" .. name
    settings.Nickname = name
    SDKManager.Instance:OnLogin(settings.UID)
end
