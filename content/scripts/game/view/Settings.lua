local Base = require "view/Base"

-- The player's settings, page by page. They are stored at once, and the game hears of each change.
local Settings = Base.new("Settings", "panel")

local LANGUAGE = "language"
local signs = { "aim", "screen", "mouse", "fire", "bag" }
-- The texts of a choice, by the value that is stored.
local choices = {
    [1104] = { [0] = 12201, [1] = 12202 },
    [2301] = { [1] = 10867, [2] = 10868, [3] = 10869, [4] = 10870 },
}
local FRAMES, FIRE_PAGE = 2201, 4
-- Tilting belongs to phones, left-hand buttons to touch screens.
local hidden = { [1101] = true, [1102] = true, [1308] = true, [1309] = true, [1310] = true, [3310] = true, [3311] = true }

local function stored(row)
    local key = row.Page == 5 and "setting_pickup_" or "setting_"
    local value = LocalCache.GetInt(key .. row.Id, -2)
    if value ~= -2 then return value end
    if row.ButtonType == "Slider" then return math.floor(row.MediumDefault) end
    if row.ButtonType == "Count" then return math.floor(row.Max) end
    return row.State
end

local function store(row, value)
    LocalCache.SetInt((row.Page == 5 and "setting_pickup_" or "setting_") .. row.Id, value)
    LuaEventCenter.luaSendForNative(SystemEvent.ON_SETTING_UPDATE)
    if row.Id == 2201 then GameMain.InitFrameRate() end
    if row.Id == 2301 then GameQualitySettings.SetQualityLevel(value) end
end

function Settings:shown(page)
    self:press("back", Settings.onBack)
    self:press("done", Settings.onBack)
    self:press("standard", Settings.reset)
    self:fill("pages", self.pages(), function(_, cell, entry)
        cell:SetText("choose_text", self.text(entry.name))
        cell:SetImagePath("choose_icon", "UI/Sign/" .. entry.sign)
        local button = cell:GetComm("choose")
        button.IsChosen = entry.page == (page or 1)
        button:Bind(function()
            self:mark("pages", button)
            self:openPage(entry.page)
        end)
    end)
    self:openPage(page or 1)
end

-- Pages with a name, in the table's order; the last is the language.
function Settings.pages()
    local pages, seen = {}, {}
    for _, row in ipairs(Settings.rows()) do
        if not seen[row.Page] then
            seen[row.Page] = true
            pages[#pages + 1] = { page = row.Page, name = row.PageNameKey, sign = signs[row.Page] or "gear" }
        end
    end
    pages[#pages + 1] = { page = LANGUAGE, name = 12206, sign = "globe" }
    return pages
end

function Settings.rows(page)
    local rows = {}
    for id, row in pairs(ExcelData.SettingConfig) do
        if type(id) == "number" and not hidden[id] and (not page or row.Page == page) then rows[#rows + 1] = row end
    end
    table.sort(rows, function(a, b) return a.Id < b.Id end)
    return rows
end

function Settings:openPage(page)
    self.page = page
    local rows = Settings.rows(page)
    if page == LANGUAGE then rows = { { Id = 0, Page = 0, NameKey = 12206, PlateNameKey = 12207, ButtonType = "Language" } } end
    -- The modes of one page exclude each other: they are one choice.
    if page == FIRE_PAGE then rows = { { Id = 0, Page = FIRE_PAGE, NameKey = 10846, PlateNameKey = 12208, ButtonType = "Choice" } } end
    self:write("helptitle", "")
    self:write("help", "")
    self:part("view"):StartCreate(self, rows, function(_, rect, row)
        self:row(Utils.AddMissingComponent(rect.Node, "UIItemHelper"), row)
    end)
end

function Settings:row(cell, row)
    cell:SetText("label", self.text(row.NameKey))
    local kind = row.ButtonType
    for _, part in ipairs { "switch", "slider", "value", "less", "more", "choice" } do cell:SetActiveEx(part, false) end
    if kind == "Switch" then
        self:switchRow(cell, row)
    elseif kind == "Slider" or kind == "Count" then
        self:sliderRow(cell, row)
    else
        self:choiceRow(cell, row)
    end
end

function Settings:explain(row)
    self:write("helptitle", self.text(row.NameKey))
    self:write("help", self.text(row.PlateNameKey))
end

-- Widgets are used again for other rows: each listens once and asks here which row it shows now.
function Settings:listen(cell, row, part, add, changed)
    local widget = cell:GetComm(part)
    cell:SetActiveEx(part, true)
    self.shownRows = self.shownRows or {}
    local known = self.shownRows[widget]
    self.shownRows[widget] = row
    if not known then
        add(widget, function(value)
            local shown = self.shownRows[widget]
            if self.filling then return end
            changed(shown, value)
            self:explain(shown)
        end)
    end
    return widget
end

function Settings:switchRow(cell, row)
    local switch = self:listen(cell, row, "switch", function(widget, f) Utils.ToggleAddlistener(widget, f, false) end, function(shown, on)
        store(shown, on and 1 or 0)
    end)
    self.filling = true
    switch.On = stored(row) == 1
    self.filling = false
end

function Settings:sliderRow(cell, row)
    cell:SetActiveEx("value", true)
    local slider = self:listen(cell, row, "slider", Utils.SliderAddlistener, function(shown, value)
        store(shown, math.floor(value))
        cell:SetText("value", tostring(math.floor(value)))
    end)
    self.filling = true
    slider.Low, slider.High, slider.Step = row.Min or 0, row.Max, 1
    slider.Value = stored(row)
    self.filling = false
    cell:SetText("value", tostring(stored(row)))
end

-- What can be chosen in a row: values with their texts, the chosen one, and what choosing does.
function Settings:options(row)
    local options, chosen = {}, stored(row)
    if row.ButtonType == "Language" then
        return { { value = "en-US", text = "English" } }, Localization.Instance.CurLanguage, function(code) Localization.Instance:SetCurLanguage(code) end
    elseif row.Id == FRAMES then
        for _, rate in ipairs(row.FPS) do options[#options + 1] = { value = rate, text = tostring(rate) } end
        if LocalCache.GetInt("setting_" .. FRAMES, 0) == 0 then chosen = row.FPS[row.State] end
    elseif row.Page == FIRE_PAGE then
        for _, mode in ipairs(Settings.rows(FIRE_PAGE)) do
            options[#options + 1] = { value = mode.Id, text = self.text(mode.NameKey) }
        end
        return options, InputSetting.Instance:GetFireMode(), Settings.chooseFire
    else
        for value, key in pairs(choices[row.Id] or {}) do options[#options + 1] = { value = value, text = self.text(key) } end
        table.sort(options, function(a, b) return a.value < b.value end)
    end
    return options, chosen, function(value) store(row, value) end
end

-- Of the fire modes exactly one is on.
function Settings.chooseFire(id)
    for _, mode in ipairs(Settings.rows(FIRE_PAGE)) do LocalCache.SetInt("setting_" .. mode.Id, mode.Id == id and 1 or 0) end
    LuaEventCenter.luaSendForNative(SystemEvent.ON_SETTING_UPDATE)
end

function Settings:choiceRow(cell, row)
    for _, part in ipairs { "less", "more", "choice" } do cell:SetActiveEx(part, true) end
    local function step(by)
        local options, chosen, choose = self:options(row)
        local at = 1
        for i, option in ipairs(options) do
            if option.value == chosen then at = i end
        end
        at = (at + by - 1) % #options + 1
        if by ~= 0 then
            choose(options[at].value)
            self:explain(row)
        end
        cell:SetText("choice", options[at].text)
    end
    cell:BindButton("less", function() step(-1) end)
    cell:BindButton("more", function() step(1) end)
    step(0)
end

-- Forgets what was chosen on this page.
function Settings:reset()
    if self.page == LANGUAGE then return end
    for _, row in ipairs(Settings.rows(self.page)) do
        LocalCache.RemovekeyValue("setting_" .. row.Id)
        LocalCache.RemovekeyValue("setting_pickup_" .. row.Id)
    end
    LuaEventCenter.luaSendForNative(SystemEvent.ON_SETTING_UPDATE)
    self:openPage(self.page)
end

function Settings:hidden() self.shownRows = nil end

function Settings:onBack()
    self:close()
end

return Settings
