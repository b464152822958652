local Attention = require "view/Attention"
local Base = require "view/Base"
local Choice = require "view/Choice"
local Row = require "view/settings/Row"
local pages = require "view/settings/Pages"

-- The player's settings, page by page, with help for the row that he looks at. They lie above the panels of a battle, which are there again afterwards.
local Settings = Base.new("Settings", "top")

local function dressPage(cell, page)
    cell:SetText("choose_text", page.name)
    cell:SetImagePath("choose_icon", "UI/Sign/" .. page.sign)
end

-- Lists fill row by row; these are read down one column, then the other.
local function inColumns(all)
    local half, columns = (#all + 1) // 2, {}
    for i = 1, half do
        columns[#columns + 1] = all[i]
        columns[#columns + 1] = all[i + half]
    end
    return columns
end

local function dressKey(_, cell, key)
    cell:SetText("label", key.does)
    cell:SetText("key_text", key.name)
end

-- Opens the page with this id, or the first.
function Settings:shown(id)
    self.rows = self.rows or {}
    self.attention = Attention.new(function(row)
        if row then self:explain(row) end
    end)
    self:press("back", Settings.close)
    self:press("done", Settings.close)
    self:press("standard", Settings.reset)
    local all = pages()
    self.pages = Choice.new(self:part("pages"), all, dressPage, function(page) self:turnTo(page) end):deal()
    self:turnTo(all[Lists.indexOf(Lists.map(all, function(page) return page.id end), id) or 1])
end

function Settings:_AddListener()
    self:on("LANGUAGE_CHANGED", function() self:shown(self.page.id) end)
    self:on("QUALITY_CHANGED", Settings.showValues)
end

function Settings:hidden() self.rows = nil end

function Settings:turnTo(page)
    self.page = page
    self.pages:mark(page)
    self.ui:SetImagePath("picture", "UI/Picture/" .. page.picture)
    self:fill("keys", inColumns(page.keys or {}), dressKey)
    self:part("view"):StartCreate(self, page.rows, function(_, rect, _, index) self:showRow(rect.Node, page.rows[index + 1]) end)
    local first = page.rows[1]
    self:part("standard").Interactable = first ~= nil and first.setting.reset ~= nil
    self:explain(first or page)
end

function Settings:showRow(node, row)
    self.rows[node] = self.rows[node] or Row.new(Base.partsOf(node), function() self:showValues() end)
    self.rows[node]:take(row)
    self.attention:watch(node, row)
end

-- One setting can change others: the quality decides which switches there are.
function Settings:showValues()
    for node, row in pairs(self.rows) do
        if node.Active then row:show() end
    end
end

function Settings:explain(subject)
    self:write("helptitle", subject.name)
    self:write("help", subject.help)
    self:show("lacking", subject.setting ~= nil and not Row.isOffered(subject))
    for _, row in pairs(self.rows) do row.cell:SetActiveEx("light", row.row == subject) end
end

function Settings:reset()
    for _, row in ipairs(self.page.rows) do row.setting.reset() end
    self:showValues()
    ViewHelper.showFlowMsg(tr("{0}: standard values are back", self.page.name))
end

function Settings:onKeys()
    self.attention:update()
    self.pages:turnByKeys()
    -- Its key changes this one behind the list's back.
    if self.fullScreen ~= App.FullScreen then
        self.fullScreen = App.FullScreen
        self:showValues()
    end
end

function Settings:onBack() self:close() end

return Settings
