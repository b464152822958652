-- What Lua's tables lack.
Lists = {}

-- A list of the game as one of Lua.
function Lists.of(items)
    local list = {}
    for index = 1, items.Count do list[index] = items[index - 1] end
    return list
end

-- The keys of all rows that are wanted, rising.
function Lists.keys(rows, wanted)
    local keys = {}
    for key, row in pairs(rows) do
        if not wanted or wanted(row) then keys[#keys + 1] = key end
    end
    table.sort(keys)
    return keys
end

function Lists.indexOf(list, value)
    for index, element in ipairs(list) do
        if element == value then return index end
    end
end

-- The list's own element that equals the value, else the fallback.
function Lists.pick(list, value, fallback) return list[Lists.indexOf(list, value)] or fallback end

function Lists.map(list, change)
    local changed = {}
    for index, element in ipairs(list) do changed[index] = change(element) end
    return changed
end

function Lists.first(list, count) return { table.unpack(list, 1, math.min(count, #list)) } end
