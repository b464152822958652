local keys = {}
for key, row in pairs(ExcelData.Des) do
    keys[row.EN] = math.min(key, keys[row.EN] or key)
end

-- A text in the player's language, named by its English words or by a key from a table; further values fill its places:
-- tr "Play", tr("{0} players", count), tr(row.NameKey). The content builder refuses words that texts.json does not hold.
function tr(text, ...)
    local key = keys[text] or math.tointeger(tonumber(text)) or 0
    if select("#", ...) == 0 then return Localization.Instance:GetLocalizedText(key) end
    return Localization.Instance:GetFormatText(key, { ... })
end
